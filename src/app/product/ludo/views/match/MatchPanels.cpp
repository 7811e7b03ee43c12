#include "app/product/ludo/views/match/MatchPanels.h"

#include "app/Platform.h"
#include "app/product/ludo/config/LudoConfigHelp.h"
#include "app/product/ludo/views/common/BoardPicture.h"
#include "app/product/ludo/views/guide/GuideAnchorTags.h"
#include "app/product/ludo/views/guide/Hints.h"
#include "app/product/ludo/views/panel/LudoGameAutoTip.h"
#include "app/product/ludo/views/panel/LudoGameInfo.h"
#include "app/product/ludo/views/panel/LudoGameMenu.h"
#include "app/product/ludo/views/panel/LudoGameWinRank.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/Effects.h"
#include "app/utils/common/JsonValues.h"
#include "app/utils/common/KW.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/common/TalkButton.h"
#include "app/utils/views/chat/ChatPanel.h"
#include "app/utils/views/common/Pastimes.h"
#include "app/utils/views/guide/GuideController.h"
#include "engine/base/Errors.h"
#include "engine/io/Json.h"
#include "engine/io/Preferences.h"
#include "engine/scene/Stage.h"

#include <algorithm>
#include <cmath>

namespace ludo {

namespace {

constexpr int kZ = 101, kTipZ = 99;
constexpr float kCaptionWidth = 104, kTeamWidth = 30;
constexpr const char* kClose = "X";
constexpr int kHistory = 50, kNewestFirst = 1;

} // namespace

MatchPanels::MatchPanels(ViewBase& scene, GameUser& room, const Node& layout)
    : scene_(scene),
      room_(room),
      layout_(layout),
      infoGap_(std::abs(button("btn_info").position().x - button("btn_win").position().x)),
      infoSize_(button("btn_info").size())
{
    addClickEventListener(&button("btn_menu"), [this] { openMenu(); });
    addClickEventListener(&button("btn_win"), [this] { openPrizes(); });
    addClickEventListener(&button("btn_chat"), [this] { toggleChat(); });
    addClickEventListener(&button("btn_emoji"), [this] { toggleFaces(); });
    dynamic_cast<Button&>(button("btn_sound")).onPhase = [](TouchPhase phase) {
        if (phase == TouchPhase::Press)
            GuideController::endStage(VoiceHint);
        GlobalSoundClickHandle(phase);
    };
    button("btn_sound").setTag(GuideAnchorTags::Voice);
    button("btn_emoji").setTag(GuideAnchorTags::Faces);
    button("btn_info").setTag(GuideAnchorTags::Info);
    allowTalk(false);
    button("btn_info").whenScreenChanges([this] { refreshInfoButton(); });
}

Node& MatchPanels::button(const char* name) const
{
    return *layout_.find(name);
}

void MatchPanels::setCaption(const char* name, const std::string& text) const
{
    showText(button(name), "ttf", text, kCaptionWidth);
}

void MatchPanels::changeLanguage()
{
    const auto& tip = LudoConfigHelp::getTip;
    setCaption("btn_win", tip("WIN"));
    refreshInfoButton();
    setCaption("btn_chat", chat_ ? kClose : tip("CHAT"));
    setCaption("btn_emoji", faces_ ? kClose : tip("TAUNT"));
    if (auto* menu = dynamic_cast<LudoGameMenu*>(above_.get()))
        menu->changeLanguage();
}

/// Places the info button beside the button for the prizes, or where that button would be if it is hidden. In an online
/// team match, the info button reads "TEAM UP", and is wider if the menu's button leaves room.
void MatchPanels::refreshInfoButton()
{
    // Until the server has sent the room, its kind alone tells that the match is one of teams.
    const bool wide = (room_.isTeam || room_.room_type == TeamUp) && !room_.isOffline();
    const Node& prizes = button("btn_win");
    const Node& menu = button("btn_menu");
    Node& info = button("btn_info");
    const float towardsMenu = std::copysign(1.0f, menu.position().x - prizes.position().x);
    const Vec2 place = prizes.position() + Vec2{prizes.visible() ? towardsMenu * infoGap_ : 0, 0};
    const float room = std::abs(menu.position().x - place.x) - (menu.size().width + infoSize_.width) / 2;
    const float more = wide ? std::clamp(room, 0.0f, kTeamWidth) : 0;
    info.setSize({infoSize_.width + more, infoSize_.height});
    info.setPosition(place + Vec2{towardsMenu * more / 2, 0});
    showText(info, "ttf", LudoConfigHelp::getTip(wide ? "TEAM_UP" : "INFO_S"), info.size().width - 20);
}

// ---- Panels above the board

void MatchPanels::openMenu()
{
    KW::remove(above_);
    above_ = scene_.add(std::make_unique<LudoGameMenu>(
                            button("btn_menu"), [this](const std::string& item) { scene_.onMenuItemClick(item); }),
                        kZ);
}

void MatchPanels::openPrizes()
{
    KW::remove(above_);
    above_ = scene_.add(std::make_unique<LudoGameWinRank>(button("btn_win"), room_.getPrizes()), kZ);
}

void MatchPanels::announcePrizes()
{
    openPrizes();
    dynamic_cast<PopUpBase&>(*above_).letTouchesThrough(&button("btn_win"));
}

void MatchPanels::showPrizeButton(bool shown)
{
    button("btn_win").setVisible(shown);
    refreshInfoButton();
}

void MatchPanels::openInfo()
{
    GuideController::endStage(InfoHint);
    KW::remove(above_);
    const Mode mode = room_.getMode();
    const int page = mode >= Classic && mode <= Quick ? int(mode) : room_.isTeam ? 4 : 1;
    auto openRules = [this, page] { notify(onRules, page); };
    auto* info = scene_.add(std::make_unique<LudoGameInfo>(button("btn_info"), room_.isTeam, openRules), kZ);
    info->showMode(mode);
    if (room_.isTeam) {
        const PlayerInfo* me = room_.getMyInfo();
        info->showColours(colours());
        info->nameTeams(!me || me->getLetter() == std::string("A"));
    }
    above_ = info;
}

std::vector<std::string> MatchPanels::colours() const
{
    std::vector<std::string> list;
    const std::map<int, PlayerInfo*> players = room_.getRoomPlayers();
    for (int viewSeat : {1, 3, 2, 4}) {
        auto player = players.find(viewSeat);
        list.push_back(player == players.end() ? "" : BoardPicture::getArt(player->second->seatId).colour);
    }
    return list;
}

// ---- Chat, faces, and the tip about auto-play

void MatchPanels::allowTalk(bool enabled)
{
    for (const char* name : {"btn_chat", "btn_emoji", "btn_sound"})
        allowClick(button(name), enabled);
}

void MatchPanels::closeChat()
{
    KW::remove(chat_);
}

void MatchPanels::closeChatSoon()
{
    constexpr float kToChoose = 5;
    for (const Ref<ChatPanel>& panel : {chat_, faces_})
        delayCallBack(panel, kToChoose, [this, panel] {
            if (!panel->isPastime())
                return;
            panel->remove();
            catchLateFinger(scene_);
        });
}

void MatchPanels::toggleChat()
{
    const bool wasOpen = bool(chat_);
    KW::remove(chat_);
    KW::remove(faces_);
    if (wasOpen)
        return;
    openChat();
    if (room_.asksForHistory())
        Platform::getMessageList(room_.room_id, kHistory, kNewestFirst,
                                 whileAlive(&scene_, [this](const json& reply) { takeHistory(reply); }));
}

void MatchPanels::takeHistory(const json& reply)
{
    room_.takeHistory(toList(decodedJson(reply)));
    if (chat_)
        chat_->refreshChat();
}

void MatchPanels::openChat()
{
    KW::remove(chat_);
    KW::remove(faces_);
    chat_ = scene_.add(std::make_unique<ChatPanel>(button("btn_chat"), "layout/ludo/Layer_Ludo_Chat.csb",
                                                   [this] { setCaption("btn_chat", LudoConfigHelp::getTip("CHAT")); }),
                       kZ);
    setCaption("btn_chat", kClose);
}

void MatchPanels::toggleFaces()
{
    const bool wasOpen = bool(faces_);
    KW::remove(chat_);
    KW::remove(faces_);
    if (wasOpen)
        return;
    GuideController::endStage(FacesHint);
    faces_ =
        scene_.add(std::make_unique<ChatPanel>(button("btn_emoji"), "layout/ludo/Layer_Ludo_Chat_Emoji.csb",
                                               [this] { setCaption("btn_emoji", LudoConfigHelp::getTip("TAUNT")); }),
                   kZ);
    setCaption("btn_emoji", kClose);
}

void MatchPanels::explainAutoPlay()
{
    const std::string shown = "autoTip" + std::to_string(room_.room_type) + std::to_string(room_.playerId);
    if (room_.room_type == PassAndPlay || Preferences::flag(shown, false))
        return;
    Preferences::setFlag(shown, true);
    constexpr float kBelowButtons = 148;
    const Size screen = Stage::get().size();
    scene_.add(std::make_unique<LudoGameAutoTip>(), kTipZ)
        ->setPosition(screen.width / 2, screen.height - kBelowButtons);
}

} // namespace ludo
