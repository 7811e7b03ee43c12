#pragma once

#include "app/product/ludo/views/hall/SetupPopup.h"

class TextField;

namespace ludo {

class LudoCreateOfflineLayer : public SetupPopup {
public:
    LudoCreateOfflineLayer() : SetupPopup(PassAndPlay, {"item_1", "item_3", "item_2", "shade"}) {}

protected:
    void onEnter() override;
    void play() override;

private:
    void seat(int persons);
    void setActive(int row, bool active) const;
    TextField& nameField(int row) const;

    int persons_ = 2;
    bool team_ = false;
};

} // namespace ludo
