#pragma once

#include "app/product/yahtzee/views/common/ItemPopup.h"

namespace yahtzee {

/// Tells about a thing in the backpack. The player uses it, or hears where to get it.
class YahtzeePackageInfoView : public ItemPopup {
public:
    YahtzeePackageInfoView(const ItemId& item, bool isOwned) : ItemPopup(item), isOwned_(isOwned) {}

    /// The player takes it along from now on.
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
