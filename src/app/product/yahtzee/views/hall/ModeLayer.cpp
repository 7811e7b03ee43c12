#include "app/product/yahtzee/views/hall/ModeLayer.h"

#include "app/GameIds.h"
#include "app/MyApp.h"
#include "app/product/yahtzee/config/YahtzeeConfigHelp.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/KW.h"
#include "app/utils/common/Layout.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/models/UserData.h"
#include "app/utils/views/lobby/AnteStepper.h"
#include "engine/base/Errors.h"

#include <algorithm>

namespace yahtzee {

namespace {

constexpr float kSlide = 0.1f, kLook = 0.3f;

nlohmann::json stakesOf(Hall hall)
{
    for (const UserData::HallRow& row : app->userData->getHallData(GAME_YAHTZEE_ID))
        if (row.hid == hall)
            return row.ante_config;
    return nullptr;
}

} // namespace

void ModeLayer::open(const std::string& layout, const std::string& back)
{
    layout_ = add(Layout::loadLayer(layout));
    addClickEventListener(
        layout_->find(back), [this] { onBack(); }, "cancel-click");
}

void ModeLayer::onBack()
{
    if (!std::exchange(isLeaving_, true))
        run(sequence(moveBy(kSlide, {size().width, 0}), call([this] { notify(onClosed); }), removeSelf()));
}

void ModeLayer::slideIn()
{
    setPosition(size().width, 0);
    run(sequence(moveBy(kSlide, {-size().width, 0}), wait(kLook), call([this] { notify(onSeen); })));
}

void ModeLayer::say(const std::string& name, const std::string& key, float width) const
{
    showText(*layout_, name, YahtzeeConfigHelp::getTip(key), width);
}

void ModeLayer::stretch(const std::string& group) const
{
    const auto fit = [this, &page = part(group)] { page.setSize({page.size().width, size().height / page.scale()}); };
    GlobalAutoSize(&part(group));
    part(group).fitToScreen(fit);
}

void ModeLayer::spread(const std::string& group, float widest) const
{
    const auto fit = [this, &page = part(group), least = part(group).size().width, widest] {
        page.setScale(std::min(size().width / least, 1.0f));
        page.setSize({std::clamp(size().width, least, widest), page.size().height});
    };
    part(group).fitToScreen(fit);
}

AnteStepper* ModeLayer::addStakes(const std::string& panel, Hall hall, int step) const
{
    return part(panel).add<AnteStepper>(AnteStepper::antesOf(stakesOf(hall), app->userData->getLevel()), step);
}

} // namespace yahtzee
