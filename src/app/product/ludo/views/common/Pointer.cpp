#include "app/product/ludo/views/common/Pointer.h"

namespace ludo {

void bob(Node& pointer, float height)
{
    pointer.run(forever(sequence(moveBy(0.6f, {0, height}), moveBy(0.4f, {0, -height}))));
}

} // namespace ludo
