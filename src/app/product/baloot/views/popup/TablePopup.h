#pragma once

#include "app/utils/views/common/PopUpBase.h"

namespace baloot {

/// The base of Baloot's popups. It takes all touches, and goes with its own buttons only.
class TablePopup : public PopUpBase {
public:
    /// How dark the table below becomes: for great moments it is darker.
    enum Veil { Light, Dark };

    explicit TablePopup(Veil veil = Light) : PopUpBase(true, {veil == Dark ? 0.8f : 0.5f, false, true}) {}
};

} // namespace baloot
