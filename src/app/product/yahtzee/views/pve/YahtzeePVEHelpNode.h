#pragma once

#include "app/utils/views/common/PopUpBase.h"

namespace yahtzee {

class YahtzeePVEHelpNode : public PopUpBaseMask {
public:
    YahtzeePVEHelpNode() : PopUpBaseMask(kDark) {}

    void onBack() override { remove(); }

protected:
    void onEnter() override;

private:
    void addPage(const char* layout, const char* title, const char* heading, const char* text);
    void addArrow(bool forward);
    void turnTo(bool second, float seconds);

    Node* arrows_[2] = {};
};

} // namespace yahtzee
