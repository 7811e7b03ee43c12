#pragma once

#include "app/product/yahtzee/views/common/ItemPopup.h"

namespace yahtzee {

/// Describes a thing in the backpack. The player can use it, or learns where to get it.
class YahtzeePackageInfoView : public ItemPopup {
public:
    YahtzeePackageInfoView(const ItemId& item, bool isOwned) : ItemPopup(item), isOwned_(isOwned) {}

    /// Called when the player has chosen this pet, or these dice, for the next matches.
    std::function<void()> onUsed;

protected:
    void onEnter() override;

private:
    void showSkill(const SkillConfig& skill) const;
    void showButton();
    void offerUse();
    void showCurrent() const;
    void use();
    void showUsed() const;
    void lookForIt();

    bool isOwned_;
};

} // namespace yahtzee
