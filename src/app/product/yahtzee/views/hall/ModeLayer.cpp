#include "app/product/yahtzee/views/hall/ModeLayer.h"

#include "app/GlobalFun.h"
#include "app/product/yahtzee/config/YahtzeeConfigHelp.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/Layout.h"
#include "app/utils/common/ShowText.h"

namespace yahtzee {

namespace {

constexpr float kSlide = 0.1f;

} // namespace

void ModeLayer::open(const std::string& layout, const std::string& back)
{
    GlobalFun::load(sheet_);
    layout_ = add(Layout::loadLayer(layout));
    addClickEventListener(
        layout_->find(back),
        [this] {
            run(sequence(moveBy(kSlide, {size().width, 0}), removeSelf()));
        },
        "cancel-click");
}

void ModeLayer::onExit()
{
    PopUpBase::onExit();
    GlobalFun::release(sheet_);
}

void ModeLayer::slideIn()
{
    setPosition(size().width, 0);
    run(moveBy(kSlide, {-size().width, 0}));
}

void ModeLayer::say(const std::string& name, const std::string& key, float width) const
{
    showText(*layout_, name, YahtzeeConfigHelp::getTip(key), width);
}

} // namespace yahtzee
