#include "app/product/yahtzee/views/friendsPlay/YahtzeeFriendsPlayLayer.h"

#include "app/Call.h"
#include "app/MyApp.h"
#include "app/Platform.h"
#include "app/product/yahtzee/config/YahtzeeConfigHelp.h"
#include "app/product/yahtzee/model/Requests.h"
#include "app/product/yahtzee/views/common/EmptyList.h"
#include "app/utils/common/Avatars.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/JsonValues.h"
#include "app/utils/common/KW.h"
#include "app/utils/common/LanguageHandles.h"
#include "app/utils/common/Layout.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/models/UserData.h"
#include "app/utils/network/HttpRpcCode.h"
#include "app/utils/views/common/AlertView.h"
#include "app/utils/views/lobby/AnteStepper.h"
#include "app/utils/views/lobby/CodePopup.h"
#include "engine/io/Json.h"
#include "engine/nodes/Label.h"
#include "engine/nodes/Sprite.h"
#include "engine/ui/ScrollView.h"

#include <algorithm>

namespace yahtzee {

namespace {

/// What a player pays for a challenge, or to accept one, in gold.
constexpr long long kStake = 200;
constexpr int kFriendsZ = 4;

constexpr float kFace = 92, kSmallFace = 104; // kSmallFace looks smaller than kFace: its node is scaled down
constexpr float kFriendsTitleWidth = 330, kHeadingWidth = 420, kFeeWidth = 108, kButtonWidth = 150;

constexpr float kChallengerPitch = 195, kMargin = 20, kChallengerName = 150;
constexpr float kBubbleWidth = 268;

constexpr float kFriendPitch = 175, kRowWidth = 640, kRowMargin = 24, kFriendName = 260, kLevelWidth = 220;

void placeFriends(ScrollView& list, const std::vector<Node*>& rows)
{
    const float scale = std::min((list.size().width - kRowMargin) / kRowWidth, 1.0f), pitch = kFriendPitch * scale;
    const float height = kRowMargin / 2 + pitch * float(rows.size());
    list.setInnerSize({0, height});
    list.setTouchEnabled(height > list.size().height);
    float y = list.innerSize().height - (kRowMargin + pitch) / 2;
    for (Node* row : rows) {
        row->setSize({(list.size().width - kRowMargin) / scale, row->size().height});
        row->setScale(scale);
        row->setPosition(list.size().width / 2, y);
        y -= pitch;
    }
}

bool canPay(long long stake)
{
    if (app->userData->getGold() >= stake)
        return true;
    AppBase::getRunningScene()->onNotEnoughCoinsHandle();
    return false;
}

} // namespace

void YahtzeeFriendsPlayLayer::onEnter()
{
    open("layout/yahtzee/Layer_Yahtzee_FriendsPlay.csb", "btn_back");
    for (const char* group : {"top", "raft"})
        GlobalAutoSize(&part(group));
    showTexts();
    if (UserData::isArLanguage())
        mirror();
    addRoom();
    addChallengers(toList(fieldOf(people_, "challenge_list")));
    addFriends(toList(fieldOf(people_, "player_list")));
    showFaces(std::move(faces_));
}

void YahtzeeFriendsPlayLayer::showTexts() const
{
    say("title_ttf", "YA_HALL_FRIENDS", kFriendsTitleWidth);
    say("receive_ttf", "RECEIVE_THE_CHALLENGE", kHeadingWidth);
    say("room_ttf", "ROOM", kHeadingWidth);
    say("friends_ttf", "CHALLENGE_FRIENDS", kHeadingWidth);
    say("btn_center_add", "YA_FRIENDS_CREATAE", kButtonWidth);
    say("btn_center_join", "YA_FRIENDS_JOIN", kButtonWidth - 50);
    for (const char* fee : {"receive_fee", "friends_fee"}) {
        showText(part(fee), "fee_ttf", YahtzeeConfigHelp::getTip("YA_PVE_TICKET"), kFeeWidth);
        part(fee).find<Label>("fee_num")->setText(std::to_string(kStake));
    }
}

void YahtzeeFriendsPlayLayer::mirror() const
{
    GlobalViewFlippingPortion(&part("top"), {"receive_ttf", "receive_fee"});
    GlobalViewFlipping(&part("raft"));
    GlobalViewFlippingPortion(part("top").parent(), {"friends_ttf", "friends_fee"});
}

// ---- Who has challenged the player

void YahtzeeFriendsPlayLayer::addChallengers(const std::vector<json>& players)
{
    KW::remove(answer_);
    auto& list = part<ScrollView>("challenge_list");
    list.removeChildren();
    const float width = 2 * kMargin + kChallengerPitch * float(players.size());
    list.setInnerSize({width, 0});
    list.setTouchEnabled(width > list.size().width);
    list.onScroll = [this] { KW::remove(answer_); };
    float x = kMargin + kChallengerPitch / 2;
    for (const json& player : players) {
        addChallenger(player, x);
        x += kChallengerPitch;
    }
    if (UserData::isArLanguage())
        list.scrollToRight();
    if (players.empty())
        explainEmptyList(list, "YA_FRIENDS_NOFRICHAN");
}

/// Returns the challenger's player id. Looks it up among the friends, since the server may send only the account's id.
long long YahtzeeFriendsPlayLayer::playerIdOf(const json& challenger) const
{
    const long long aid = toInteger(challenger, "aid");
    for (const json& known : toList(fieldOf(people_, "player_list")))
        if (toInteger(known, "aid") == aid)
            return toInteger(known, "playerId");
    return hasField(challenger, "playerId") ? toInteger(challenger, "playerId") : aid;
}

void YahtzeeFriendsPlayLayer::addChallenger(const json& player, float x)
{
    auto& list = part<ScrollView>("challenge_list");
    Node* item = list.add(Layout::loadNode("layout/yahtzee/Node_Yahtzee_FriendsPlay_Challenge.csb"));
    item->setPosition(UserData::isArLanguage() ? list.innerSize().width - x : x, list.innerSize().height / 2);
    showFitting(*item->find<Label>("username"), toText(player, "username"), kChallengerName);
    faces_.push_back({item->find("head"), playerIdOf(player), toText(player, "icon"), kSmallFace});
    addClickEventListener(item, [this, item, challenge = toInteger(player, "id")] { offerAnswer(*item, challenge); });
}

void YahtzeeFriendsPlayLayer::offerAnswer(Node& challenger, long long challenge)
{
    KW::remove(answer_);
    Node& place = part("select");
    Node* bubble = place.add(Layout::loadNode("layout/yahtzee/Node_Yahtzee_Friends_Play_Select.csb"));
    answer_ = bubble;
    const Size head = challenger.size();
    const float right = place.toLocal(challenger.toScreen({head.width, 0})).x;
    if (right + kBubbleWidth <= place.parent()->size().width) {
        bubble->setPosition(right, 0);
    } else {
        bubble->setPosition(right - head.width, 0);
        bubble->setScale(-1, 1);
        for (Node* part : bubble->children())
            part->setScale(-part->scaleX(), part->scaleY());
    }
    showText(*bubble, "btn_start", YahtzeeConfigHelp::getTip("YA_FRIENDS_ACCEPT"), kButtonWidth);
    showText(*bubble, "btn_refuse", YahtzeeConfigHelp::getTip("YA_FRIENDS_REFUSE"), kButtonWidth);
    addClickEventListener(bubble->find("btn_start"), [this, challenge] { accept(challenge); });
    addClickEventListener(bubble->find("btn_refuse"), [this, challenge] { refuse(challenge); });
}

void YahtzeeFriendsPlayLayer::accept(long long challenge) const
{
    if (canPay(kStake))
        Requests::acceptChallenge(challenge);
}

void YahtzeeFriendsPlayLayer::refuse(long long challenge)
{
    Requests::refuseChallenge(challenge, whileAlive(this, [this](const json& left) {
                                  addChallengers(toList(fieldOf(left, "challenge_list")));
                                  showFaces(std::move(faces_));
                              }));
}

// ---- Friends

void YahtzeeFriendsPlayLayer::addFriends(const std::vector<json>& players)
{
    auto& list = part<ScrollView>("player_list");
    std::vector<Node*> rows;
    for (const json& player : players)
        rows.push_back(&addFriend(player));
    list.fitToScreen([&list, rows] { placeFriends(list, rows); });
    if (players.empty())
        explainEmptyList(list, "YA_FRIENDS_NOFRIENDS");
}

Node& YahtzeeFriendsPlayLayer::addFriend(const json& player)
{
    Node* row = part("player_list").add(Layout::loadNode("layout/yahtzee/Node_Yahtzee_Friends_Row.csb"));
    const long long playerId = toInteger(player, "playerId");
    showFitting(*row->find<Label>("username"), toText(player, "username"), kFriendName);
    GlobalLoadCountryHandle(row->find<Sprite>("country"), toText(player, "country_id"));
    showText(*row, "level_ttf", YahtzeeConfigHelp::getTip("CHENG_HAO" + toText(player, "lv")), kLevelWidth);
    faces_.push_back({row->find("head"), playerId, toText(player, "icon"), kFace});

    const bool isChallenged = toInteger(player, "ing") == 1;
    row->find("btn_play")->setVisible(!isChallenged);
    row->find("btn_sent")->setVisible(isChallenged);
    showText(*row, "btn_play", YahtzeeConfigHelp::getTip("YA_FRIENDS_START"), kButtonWidth);
    showText(*row->find("btn_sent"), "ttf", YahtzeeConfigHelp::getTip("YA_HAD_CHALLENGE"), kButtonWidth - 50);
    addClickEventListener(row->find("btn_play"), [playerId] { challenge(playerId); });
    return *row;
}

void YahtzeeFriendsPlayLayer::challenge(long long playerId)
{
    if (canPay(kStake))
        Requests::challenge(playerId);
}

// ---- A room of one's own

void YahtzeeFriendsPlayLayer::addRoom()
{
    stake_ = addStakes("raft", FriendsHall, 1);
    addClickEventListener(&part("btn_center_add"), [this] { createRoom(); });
    addClickEventListener(&part("btn_center_join"), [this] { askForCode(); });
}

void YahtzeeFriendsPlayLayer::createRoom() const
{
    if (stake_->ante() > 0 && canPay(stake_->ante()))
        Requests::playWithFriends(stake_->ante());
}

void YahtzeeFriendsPlayLayer::askForCode()
{
    code_ = add(std::make_unique<CodePopup>("YA_FRIENDS_ENTER", [this](const std::string& code) { joinRoom(code); }),
                kFriendsZ);
}

/// Joins a friend's room by its number, instead of any battle to which the player was called.
void YahtzeeFriendsPlayLayer::joinRoom(const std::string& code)
{
    if (code.empty()) {
        AlertView::toast(YahtzeeConfigHelp::getTip("CODE_CANNOT_BE_EMPTY"));
        return;
    }
    Call::endBattle();
    HttpRpcCode::rpcJoinOpenRoom(code, whileAlive(this, [this] {
                                     KW::remove(code_);
                                     AppBase::getRunningScene()->onNotEnoughCoinsHandle();
                                 }));
}

} // namespace yahtzee
