#include "app/product/ludo/views/hall/LudoCreateLayer.h"

#include "app/Call.h"
#include "app/MyApp.h"
#include "app/product/ludo/config/LudoConfigHelp.h"
#include "app/product/ludo/model/Requests.h"
#include "app/product/ludo/views/guide/GuideAnchorTags.h"
#include "app/product/ludo/views/guide/Hints.h"
#include "app/product/ludo/views/hall/Festival.h"
#include "app/product/ludo/views/hall/TeamLobby.h"
#include "app/product/ludo/views/hall/TeamPage.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/Effects.h"
#include "app/utils/common/JsonValues.h"
#include "app/utils/common/KW.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/common/SoundType.h"
#include "app/utils/common/TextTools.h"
#include "app/utils/network/HttpRpcCode.h"
#include "app/utils/views/guide/GuideController.h"
#include "app/utils/views/lobby/AnteStepper.h"
#include "app/utils/views/lobby/CodePopup.h"
#include "engine/base/Log.h"
#include "engine/io/Preferences.h"
#include "engine/nodes/Sprite.h"
#include "engine/scene/Stage.h"
#include "engine/ui/CheckBox.h"

#include <algorithm>

namespace ludo {

namespace {

constexpr int kPopUpZ = 100;
constexpr float kPlayLock = 1, kSlide = 0.2f;
constexpr float kJoinWidth = 130, kCaptionWidth = 560;

} // namespace

LudoCreateLayer::LudoCreateLayer(const UserData::HallRow& hall) : SetupPopup(RoomKind(hall.hid), {}), hall_(hall) {}

void LudoCreateLayer::onEnter()
{
    open([this] {
        if (part("btn_play").isClickable && canPay())
            GuideController::offerStage(ModesHint);
    });
    if (kind_ == TwoPlayers)
        part<Sprite>("sign_circle").setPicture("#ludo_c_one_bg.png");
    say("ttf_select", "SELECT_VARIATION", kCaptionWidth);
    say("ttf_choose_bet", "CHOOSE_BET", kCaptionWidth);
    recall();
    tagForGuide();
    if (kind_ == TeamUp || kind_ == PrivateRoom)
        showJoining();
    if (kind_ == PrivateRoom) {
        say("ttf_desition", "PLAY_IN_TEAMS");
        part<CheckBox>("btn_team_check").onChange = [](bool) { SoundType::LUDO_EFFECT(LudoSound::Checkbox); };
        sayPlay("CREATE_TABLE");
    }
}

void LudoCreateLayer::tagForGuide() const
{
    part("modes").setTag(GuideAnchorTags::Modes);
    part("btn_bg_").setTag(GuideAnchorTags::Ante);
    part("btn_play").setTag(GuideAnchorTags::Play);
}

// ---- Choosing mode and stake, and playing

void LudoCreateLayer::recall()
{
    const std::vector<std::string> last = strSplit(Preferences::text("ludo_create_mp_" + std::to_string(kind_)), "_");
    const long long mode = last.size() == 2 ? toInteger(last[0]) : 1;
    const int step = last.size() == 2 ? int(toInteger(last[1])) : 1;
    const int level = app->userData->getLevel();
    const std::vector<long long> antes = AnteStepper::antesOf(hall_.ante_config, level);
    if (antes.empty())
        logLine("Ludo's rooms of kind %d have no stake for level %d (see ante_config)", kind_, level);
    ante_ = part("btn_bg_").add<AnteStepper>(antes, step);
    allowClick(part("btn_play"), !antes.empty()); // the first stake may open only at a higher level
    choose(mode >= Classic && mode <= Quick ? Mode(mode) : Classic);
}

void LudoCreateLayer::remember() const
{
    Preferences::setText("ludo_create_mp_" + std::to_string(kind_),
                         std::to_string(mode_) + "_" + std::to_string(ante_->step()));
}

bool LudoCreateLayer::canPay() const
{
    return ante_->ante() <= app->userData->getGold();
}

void LudoCreateLayer::play()
{
    GuideController::removeGuideLayer();
    remember();
    const long long ante = ante_->ante();
    if (!canPay())
        return AppBase::getRunningScene()->onNotEnoughCoinsHandle();
    Node& button = part("btn_play");
    button.isClickable = false;
    delayCallBack(&button, kPlayLock, [&button] { button.isClickable = true; });
    const auto* team = panel().find<CheckBox>("btn_team_check");
    if (kind_ == TeamUp)
        Requests::createTeam(ante, mode_, whileAlive(this, [this](const GameEntryArgs& args) { waitInTeam(args); }));
    else
        HttpRpcCode::rpcJoinRoom(kind_, ante, mode_, team ? std::optional(team->ticked()) : std::nullopt);
}

// ---- Joining a friend's table or team

void LudoCreateLayer::showJoining()
{
    const auto& tip = LudoConfigHelp::getTip;
    say("ttf_join_room", kind_ == TeamUp ? "HAS_TEAM_MATE_CODE" : "HAS_PRIVATE_TABLE_CODE");
    showText(part("btn_join"), "ttf_join_room", tip("JOIN"), kJoinWidth);
    click("btn_join", [this] { enterCode(); });
    if (kind_ == TeamUp)
        click("btn_help", [this] { openRules(kTeamRules); });
}

void LudoCreateLayer::enterCode()
{
    codePopup_ =
        add(std::make_unique<CodePopup>(kind_ == TeamUp ? "ENTER_TEAMMATE_INVITE_CODE" : "ENTER_GAME_JOIN_CODE",
                                        [this](const std::string& code) { joinByCode(toInteger(code)); }),
            kPopUpZ);
}

/// Joins the table or team with this code. If the player has too little gold, closes the popup for the code. After any
/// other refusal they read why, and can type another code.
void LudoCreateLayer::joinByCode(long long code)
{
    const auto shortage = whileAlive(this, [this] {
        KW::remove(codePopup_);
        AppBase::getRunningScene()->onNotEnoughCoinsHandle();
    });
    if (kind_ == TeamUp)
        return TeamLobby::join(code, nullptr, shortage);
    Call::endBattle();
    HttpRpcCode::rpcJoinPrivateRoom(code, shortage);
}

// ---- The player's own team

void LudoCreateLayer::waitInTeam(GameEntryArgs args)
{
    args.ante = ante_->ante();
    args.playModel = mode_;
    TeamLobby::wait(args, showTeam(args));
}

TeamPage& LudoCreateLayer::showTeam(const GameEntryArgs& team)
{
    const Vec2 way = panel().toLocal({0, 0}) - panel().toLocal({Stage::get().size().width, 0});
    if (app->userData->getIsCorban())
        decorateTeam(panel());
    part("main").run(sequence(moveBy(kSlide, way), hide())); // hides what has slid out, or a wider window would show it
    team_ = panel().add<TeamPage>(*this, team);
    team_->setPosition(team_->position() - way);
    team_->run(moveBy(kSlide, way));
    return *team_;
}

void LudoCreateLayer::onCross()
{
    Call::giveUpBattle();
    team_ ? team_->leave() : remove();
}

} // namespace ludo
