#include "app/product/guess/common/Fit.h"

#include "engine/nodes/Label.h"

namespace guess {

void fitInTwoLines(Label& label, float width, TextSizes sizes)
{
    label.setBox({});
    label.setTextSize(sizes.full);
    if (label.size().width * sizes.inTwoLines <= width * sizes.full)
        return label.fit(width);
    label.setTextSize(sizes.inTwoLines);
    label.setAlign(HAlign::Centre);
    label.setBox({width, 0});
}

} // namespace guess
