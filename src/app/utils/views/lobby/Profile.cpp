#include "app/utils/views/lobby/Profile.h"

#include "app/Game.h"
#include "app/MyApp.h"
#include "app/Platform.h"
#include "app/utils/common/Avatars.h"
#include "app/utils/common/Effects.h"
#include "app/utils/common/JsonValues.h"
#include "app/utils/common/KW.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/event/GameEvent.h"
#include "app/utils/models/BaseUser.h"
#include "app/utils/models/UserData.h"
#include "app/utils/network/HttpRpcCode.h"
#include "app/utils/views/common/AlertView.h"
#include "app/utils/views/common/Loading.h"
#include "app/utils/views/lobby/Face.h"
#include "engine/base/Errors.h"
#include "engine/io/Preferences.h"
#include "engine/nodes/Label.h"
#include "engine/nodes/Progress.h"

#include <algorithm>

namespace {

constexpr float kProfileFaceSize = 170;
constexpr float kProfileCaptionWidth = 170, kProfileButtonWidth = 150, kGiftWidth = 136;
constexpr float kFoot = 140; // height of the part with the buttons
constexpr float kProfilePale = 120;

struct Slot {
    const char* name;
    float width;
};
constexpr Slot kFacts[] = {{"level", 108}, {"title", 160}, {"league", 130}, {"player_id", 168}};
constexpr Slot kFigures[] = {{"gold", 180}, {"total_earning", 180}, {"win_streak", 180}, {"flower_num", 180}};
constexpr Slot kWins[] = {{"wins_2", 118}, {"wins_4", 118}, {"wins_team", 118}};

constexpr const char* kMedals[] = {"bronze_num", "silver_num", "gold_num", "diamond_num", "crystal_num", "titan_num"};

void showIcon(Sprite& icon, const std::string& picture)
{
    constexpr float kLargest = 72;
    icon.setPicture("#" + picture + ".png");
    icon.setScale(std::min(1.0f, kLargest / std::max({icon.size().width, icon.size().height, 1.0f})));
}

template <size_t N>
void fill(const Node& panel, const Slot (&slots)[N], const std::vector<ProfileStyle::Figure>& figures,
          const nlohmann::json& player)
{
    for (size_t i = 0; i < N; ++i) {
        Node& place = *panel.find(slots[i].name);
        place.setVisible(i < figures.size());
        if (!place.visible())
            continue;
        showText(place, "ttf", LobbyStyle::text(figures[i].caption), slots[i].width);
        showText(place, "value", figures[i].value(player), slots[i].width);
        if (!figures[i].picture.empty())
            showIcon(*place.find<Sprite>("icon"), figures[i].picture);
    }
}

/// The host app's answers to a request for friendship.
enum { kAsked = 1000, kFailed = 1002, kAreFriends = 1121 };
constexpr const char *kIsAsked = "YOU_MADE_IT", *kIsFriend = "HYSQ_YJSHY";

void toast(const std::string& key)
{
    AlertView::toast(LobbyStyle::text(key));
}

nlohmann::json ownRecord()
{
    const auto own = LobbyStyle::current().profile.own;
    return own ? own() : app->userData->getMyInfo();
}

} // namespace

/// Shows at once what the account holds. But the account is that of the game whose hall the player comes from: at a
/// friend's table of another game, the web server sends the profile.
Profile* Profile::open(Node& over, int z)
{
    if (&app->home() != &Game::current())
        return openOf(over, app->userData->playerId, nullptr, z);
    auto* card = over.add(std::make_unique<Profile>(ownRecord()), z);
    const auto refresh = [card] {
        card->player_ = ownRecord();
        card->showFigures();
    };
    GameEvent::addEventListener(GameEvent::EVENT_UPDATE_GOLD, *card, [refresh](const Event&) { refresh(); });
    HttpRpcCode::updatePlayerInfo(whileAlive(card, refresh));
    return card;
}

Profile* Profile::openOf(Node& over, long long playerId, std::function<void()> give, int z, json known)
{
    known["playerId"] = playerId;
    if (const BasePlayer* player = app->gameUser ? app->gameUser->getRoomPlayerInfo(playerId) : nullptr) {
        known["username"] = player->nickname;
        known["icon"] = player->getIcon();
    }
    auto* card = over.add(std::make_unique<Profile>(known, std::move(give), false), z);
    HttpRpcCode::rpcGetProfile(playerId, whileAlive(card, [card](const json& reply) { card->take(reply); }),
                               whileAlive(card, [card] { card->remove(); }));
    return card;
}

void Profile::take(const json& reply)
{
    const json& player = fieldOf(reply, "baseInfo");
    if (!player.is_object())
        return remove();
    const long long playerId = id();
    player_ = player;
    if (id() == 0)
        player_["playerId"] = playerId;
    if (isMine())
        player_["gold"] = ownRecord()["gold"]; // the reply may lack the gold
    isKnown_ = true;
    KW::remove(wait_);
    fillIn();
    offerFriendship();
}

// ---- What the profile shows

void Profile::onEnter()
{
    LobbyPopup::open(LobbyStyle::layout("Profile"), "bg", "btn_back", [this] {
        if (style_.closesBeside == ProfileStyle::Everybodys || (style_.closesBeside == ProfileStyle::Own && isMine()))
            node_bg = &panel();
        hasPoppedIn_ = true;
        offerFriendship();
    });
    closeGaps();
    nameAt_ = part("ttf_name").position();
    if (isKnown_)
        return fillIn();
    showPlayer();
    wait_ = WaitingSign::addTo(&panel());
    for (const Section& section : sections())
        part(section.name).setVisible(false);
    for (const char* unknown : {"btn_shield", "btn_gift", "btn_add_friend", "level_sign", "ttf_level", "league_sign"})
        part(unknown).setVisible(false);
}

void Profile::fillIn()
{
    showSections();
    showPlayer();
    fill(panel(), kFacts, style_.facts, player_);
    showFigures();
    showGames();
    showMedals();
    connectButtons();
}

void Profile::offerFriendship() const
{
    if (isKnown_ && hasPoppedIn_ && whyNoFriendship_.empty())
        notify(onOpened);
}

void Profile::showPlayer() const
{
    showName();
    showFace(part("node"), id(), toText(player_, "icon"), kProfileFaceSize);
    GlobalLoadCountryHandle(&part<Sprite>("contry_sign"), toText(player_, "country_id"));
    for (const char* name : {"level_sign", "ttf_level", "league_sign"})
        part(name).setVisible(style_.hasLeague);
    part<Label>("ttf_level").setText(std::to_string(toInteger(player_, "lv")));
    part("sex").setVisible(style_.hasSex && hasField(player_, "sex"));
    part<Sprite>("sex").setPicture(toInteger(player_, "sex") == 1 ? "#ludo_myinfo_man.png" : "#ludo_myinfo_woman.png");
    const long long league = std::clamp(toInteger(player_, "gold_ranking_index"), 0LL, 5LL);
    part<Sprite>("league_sign").setPicture("#lhi_level_" + std::to_string(league + 1) + ".png");
}

void Profile::showName() const
{
    constexpr float kRoom = 320, kInTheMiddle = 264;
    auto& name = part<Label>("ttf_name");
    showFitting(name, toText(player_, "username"), kRoom);
    const float further = std::max(name.size().width - kInTheMiddle, 0.0f) / 2;
    name.setPosition(nameAt_ + Vec2{UserData::isArLanguage() ? -further : further, 0});
}

void Profile::showGames() const
{
    constexpr float kInRing = 104;
    if (!style_.games)
        return;
    const ProfileStyle::Games games = style_.games(player_);
    say("ttf_games_won", style_.gamesWon, kProfileCaptionWidth);
    say("ttf_win_rate", style_.winRate, kInRing);
    showText(panel(), "games_won", ProfileStyle::wonOf(games), kProfileCaptionWidth);
    showText(panel(), "win_rate", ProfileStyle::rateOf(games));
    part<Progress>("rate_ring").setPercent(games.played > 0 ? 100 * float(games.won) / float(games.played) : 0);
    fill(panel(), kWins, style_.wins, player_);
    if (style_.treasures)
        style_.treasures(part("treasures"), player_);
    if (part("treasures").childCount() == 0 && style_.wins.empty())
        centreGames();
}

void Profile::showFigures() const
{
    const std::vector<ProfileStyle::Figure> all = figures();
    fill(panel(), kFigures, all, player_);
    if (all.size() % 2 == 0)
        return;
    Node& last = part(kFigures[all.size() - 1].name);
    last.setPosition(panel().size().width / 2, last.position().y);
}

std::vector<ProfileStyle::Figure> Profile::figures() const
{
    std::vector<ProfileStyle::Figure> all = style_.figures;
    if (isMine())
        all.insert(all.end(), style_.ownFigures.begin(), style_.ownFigures.end());
    return all;
}

void Profile::centreGames() const
{
    part("line").setVisible(false);
    for (const char* name : {"ttf_games_won", "games_won"})
        part(name).setPosition(part(name).position().x, part("rate_ring").position().y);
}

void Profile::showMedals() const
{
    for (size_t i = 0; i < std::size(kMedals); ++i) {
        const long long count = toInteger(player_, kMedals[i]);
        Node& medal = part("medal_" + std::to_string(i + 1));
        medal.find<Label>("ttf")->setText("x " + std::to_string(count));
        medal.setOpacity(count > 0 ? 255 : kProfilePale);
    }
}

std::vector<Profile::Section> Profile::sections() const
{
    const size_t rows = (figures().size() + 1) / 2;
    return {{"facts", 98, style_.facts.empty() ? 0.f : 98},
            {"games", 252, style_.games ? 252.f : 0},
            {"figures", 224, 112 * float(rows)},
            {"medals", 186, style_.hasLeague ? 186.f : 0}};
}

void Profile::showSections() const
{
    for (const Section& section : sections())
        part(section.name).setVisible(section.needed > 0);
}

void Profile::closeGaps() const
{
    float gap = 0;
    for (const Section& section : sections())
        gap += section.room - section.needed;
    Node& paper = part("paper");
    const Size size = panel().size(), sheet = paper.size();
    panel().setSize({size.width, size.height - gap - (isMine() ? kFoot : 0)});
    paper.setSize({sheet.width, sheet.height - gap});

    float rise = 0;
    for (const Section& section : sections()) {
        Node& place = part(section.name);
        place.setPosition(place.position() + Vec2{0, rise});
        rise += section.room - section.needed;
    }
}

// ---- What the player can do

long long Profile::id() const
{
    return toInteger(player_, "playerId");
}

bool Profile::isMine() const
{
    return id() == app->userData->playerId;
}

bool Profile::isFriend() const
{
    const std::vector<long long>& friends = app->userData->friends;
    return std::find(friends.begin(), friends.end(), id()) != friends.end();
}

void Profile::connectButtons()
{
    part("btn_shield").setVisible(!isMine() && canMute());
    part("btn_gift").setVisible(!isMine() && give_);
    part("btn_add_friend").setVisible(!isMine());
    part("btn_add_friend").setTag(style_.friendTag);
    if (isMine())
        return;
    centreButtons();
    refuseFriendship(isFriend() ? kIsFriend : "");
    click("btn_add_friend", [this] { befriend(); });
    showMute();
    click("btn_shield", [this] { toggleMute(); });
    showText(part("btn_gift"), "ttf", LobbyStyle::text(style_.gift), kGiftWidth);
    click("btn_gift", [this] {
        const auto give = give_;
        remove();
        give();
    });
}

void Profile::centreButtons() const
{
    constexpr float kOverlap = 12; // the buttons' pictures have margins
    std::vector<Node*> shown;
    float width = kOverlap;
    for (const char* name : {"btn_shield", "btn_gift", "btn_add_friend"})
        if (Node& button = part(name); button.visible()) {
            shown.push_back(&button);
            width += button.size().width - kOverlap;
        }
    if (UserData::isArLanguage())
        std::reverse(shown.begin(), shown.end());
    float left = (panel().size().width - width) / 2;
    for (Node* button : shown) {
        button->setPosition(left + button->size().width / 2, button->position().y);
        left += button->size().width - kOverlap;
    }
}

bool Profile::canMute() const
{
    return !Game::current().chat.muted.empty() && (give_ || style_.mutesAnywhere);
}

std::string Profile::muteKey() const
{
    return Game::current().chat.muted + std::to_string(id());
}

void Profile::showMute() const
{
    say("btn_shield", Preferences::flag(muteKey(), false) ? style_.unmute : style_.mute, kProfileButtonWidth);
}

void Profile::toggleMute() const
{
    if (Preferences::flag(muteKey(), false))
        Preferences::remove(muteKey());
    else
        Preferences::setFlag(muteKey(), true);
    showMute();
}

void Profile::refuseFriendship(const std::string& reason)
{
    whyNoFriendship_ = reason;
    darkNode(&part("btn_add_friend"), !reason.empty());
}

void Profile::befriend()
{
    if (!whyNoFriendship_.empty())
        return toast(whyNoFriendship_);
    notify(onFriendAsked);
    refuseFriendship(kIsAsked);
    long long aid = toInteger(player_, "aid");
    const BasePlayer* seated = app->gameUser ? app->gameUser->getPlayerInfo(id()) : nullptr;
    if (aid == 0 && seated)
        aid = seated->aid;
    Platform::makeFriends(aid, "", [card = Ref<Profile>(this)](const json& reply) {
        const long long code = toInteger(reply, "code");
        if (code == kAsked)
            toast(kIsAsked);
        else if (code == kFailed)
            toast("AN_UNKNOW_ERROR");
        else if (code == kAreFriends)
            toast(kIsFriend);
        if (card && code != kAsked)
            card->refuseFriendship(code == kAreFriends ? kIsFriend : "");
    });
}
