#include "app/product/spy/common/Paragraph.h"

#include "engine/nodes/Label.h"

namespace spy {

void fitParagraph(Label& label, float height, std::initializer_list<float> sizes)
{
    label.setBox({label.box().width, 0});
    for (const float size : sizes) {
        label.setTextSize(size);
        if (label.size().height <= height && !label.breaksWord())
            return;
    }
}

} // namespace spy
