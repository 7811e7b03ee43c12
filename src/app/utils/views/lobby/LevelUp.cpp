#include "app/utils/views/lobby/LevelUp.h"

#include "app/Game.h"
#include "app/MyApp.h"
#include "app/utils/common/Formats.h"
#include "app/utils/common/Placeholders.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/models/UserData.h"
#include "engine/base/Errors.h"
#include "engine/nodes/Label.h"

namespace {

constexpr int kLevelZ = 200, kTag = 7200;
constexpr float kTurn = 6; // seconds for the rays to go round
constexpr float kTextWidth = 520, kCaptionWidth = 190;

} // namespace

LevelUp* LevelUp::open(Node& over, int before)
{
    over.removeChild(kTag);
    auto* view = over.add(std::make_unique<LevelUp>(before), kLevelZ, kTag);
    if (const auto celebrate = LobbyStyle::current().levelUp.celebrate)
        celebrate(*view);
    return view;
}

void LevelUp::onEnter()
{
    Game::current().sounds.play(style_.sound);
    LobbyPopup::open(LobbyStyle::layout("LevelUp"), "stage", "");
    part("node_light").run(forever(rotateBy(kTurn, 360)));
    const int level = app->userData->getLevel();
    part<Label>("ttf_title").setText(std::to_string(level));
    say("ttf_name", "LEVEL_UP", kTextWidth);
    say("ttf_done", "WELL_DONE", kTextWidth);
    showText(panel(), "ttf_well", fillMarkers(LobbyStyle::text(style_.reached), {{"VALUE", std::to_string(level)}}),
             kTextWidth);
    say("ttf_novice", "LUDO_NOVICE", kTextWidth);
    say("ttf_league", "CHENG_HAO" + std::to_string(level), kTextWidth);
    showReward();
    showText(part("btn_sure"), "ttf", LobbyStyle::text("OK"), kCaptionWidth);
    showText(part("btn_share"), "ttf", LobbyStyle::text("SHARE"), kCaptionWidth);
    click("btn_sure", [this] { onCross(); });
    click("btn_share", [this] { share_.share(std::make_unique<Node>(), part("btn_share")); });
}

void LevelUp::showReward()
{
    const int now = app->userData->getLevel();
    const int first = before_ > 0 && before_ < now ? before_ + 1 : now;
    int diamonds = 0;
    const auto levels = Game::ownOrLudos([](const Game& game) { return game.lobby.levelUp.levels; });
    for (const PlayerLevel& each : levels())
        if (each.level >= first && each.level <= now) {
            diamonds += each.diamonds;
            pet_ = each.pet ? each.pet : pet_;
        }
    Node& sum = part("pay_sign");
    sum.setVisible(diamonds > 0);
    showText(panel(), "ttf_const", timesText(diamonds));
    if (!pet_ || !style_.showPet)
        return;
    Node* place = sum.parent()->add<Node>();
    place->setPosition(sum.position());
    style_.showPet(*place, pet_);
    if (diamonds > 0) {
        constexpr float kBeside = 130, kSmaller = 0.8f;
        place->setPosition(place->position() - Vec2{kBeside, 0});
        sum.setPosition(sum.position() + Vec2{kBeside, 0});
        sum.setScale(kSmaller);
    }
}

void LevelUp::onCross()
{
    remove();
    if (pet_)
        notify(style_.givePet, pet_);
}
