#include "app/utils/views/lobby/HallHeader.h"

#include "app/MyApp.h"
#include "app/utils/common/Avatars.h"
#include "app/utils/common/Placeholders.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/event/GameEvent.h"
#include "app/utils/models/UserData.h"
#include "app/utils/views/lobby/Balance.h"
#include "engine/nodes/Label.h"
#include "engine/nodes/Progress.h"
#include "engine/nodes/Sprite.h"

namespace {

constexpr float kBeforeFlag = 34;
constexpr Color kAsleep{127, 127, 127};

} // namespace

void HallHeader::onEnter()
{
    setZ(1); // what flies into the balances flies over the hall
    layout_ = parent();
    const auto follow = [this](const char* event, void (HallHeader::*show)() const) {
        (this->*show)();
        GameEvent::addEventListener(event, *this, [this, show](const Event&) { (this->*show)(); });
    };
    showFace();
    follow(GameEvent::EVENT_CHANGE_LANGUAGE, &HallHeader::showPlayer);
    follow(GameEvent::ludo_player_level, &HallHeader::showLevel);
    follow(GameEvent::ludo_player_exp, &HallHeader::showExp);
    follow(GameEvent::EVENT_UPDATE_BUFFTIME, &HallHeader::showBooster);
    add<Balance>(part(style_.gold), GameEvent::EVENT_UPDATE_GOLD, &UserData::getGold);
    add<Balance>(part(style_.diamonds), GameEvent::EVENT_UPDATE_DIAMONDS, &UserData::getDiamonds);
}

void HallHeader::showPlayer() const
{
    auto& name = part<Label>(style_.name);
    showFitting(name, app->userData->nickname, style_.nameWidth);
    if (auto* flag = layout_->find<Sprite>("contry_sign")) {
        GlobalLoadCountryHandle(flag, app->userData->country_id);
        const float distance = name.size().width + kBeforeFlag;
        flag->setPosition(name.position().x + (UserData::isArLanguage() ? -distance : distance), flag->position().y);
    }
}

void HallHeader::showFace() const
{
    GlobalLoadHeadHandle(&part(style_.face), app->userData->playerId, app->userData->getAccountIcon(), style_.faceSize);
}

void HallHeader::showLevel() const
{
    const std::string level = std::to_string(app->userData->getLevel());
    part<Label>("ttf_level")
        .setText(style_.levelText.empty() ? level
                                          : fillMarkers(LobbyStyle::text(style_.levelText), {{"count", level}}));
}

void HallHeader::showExp() const
{
    if (!style_.progress)
        return;
    const bool isLast = app->userData->getLevel() >= kLastLevel;
    const LevelExp exp = style_.progress(int(app->userData->getExp()));
    part<Label>("ttf_xing").setText(isLast ? "--/--" : std::to_string(exp.gained) + "/" + std::to_string(exp.span));
    part<Progress>(style_.expBar).setPercent(isLast || exp.span <= 0 ? 100 : 100 * float(exp.gained) / float(exp.span));
}

void HallHeader::showBooster() const
{
    if (Node* sign = layout_->find("sign_fly"))
        sign->setColor(app->userData->getLeftBuffTime() > 0 ? Color::white() : kAsleep);
}
