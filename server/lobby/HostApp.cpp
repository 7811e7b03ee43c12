#include "server/lobby/HostApp.h"

#include "app/GameIds.h"
#include "app/product/ludo/config/LudoConfigHelp.h"
#include "app/product/yahtzee/config/YahtzeeConfigHelp.h"
#include "app/utils/common/JsonValues.h"
#include "app/utils/models/ChatMessage.h"
#include "engine/base/Random.h"

#include <algorithm>

namespace server {

using nlohmann::json;

namespace {

constexpr size_t kMostNews = 50;
/// The gold for an advert: enough for a match in each game.
constexpr long long kAdvert = 500;

/// Finds a gift, which has the same number and price in all games. Ludo and the dice game together have all gifts.
const GiftItem* findGift(int id)
{
    const GiftItem* gift = LudoConfigHelp::getCartoonConfig(id);
    return gift ? gift : YahtzeeConfigHelp::getGiftById(id);
}

std::shared_ptr<Table> tableOf(const Lobby& lobby, const json& invitation)
{
    const json& room = fieldOf(invitation, "room");
    const long long team = toInteger(room, "teamId");
    return lobby.findTable(team ? team : toInteger(room, "roomId"));
}

/// Whether somebody who follows the invitation now finds the inviter there, waiting.
bool isOpen(const Lobby& lobby, const json& invitation)
{
    const long long inviter = toInteger(invitation, "aid");
    const std::shared_ptr<Table> table = tableOf(lobby, invitation);
    return table && !table->hasBegun() && table->hasRoom() &&
           std::any_of(table->players().begin(), table->players().end(),
                       [=](const Table::Player& player) { return player.account.aid == inviter; });
}

bool delaysOthers(const Table& table, const json& invitation)
{
    const long long inviter = toInteger(invitation, "aid");
    return !table.waitsForOwner() &&
           std::any_of(table.players().begin(), table.players().end(),
                       [=](const Table::Player& player) { return !player.robot() && player.account.aid != inviter; });
}

} // namespace

json HostApp::exchange(const json& request)
{
    const long long aid = toInteger(request, "aid");
    if (hasField(request, "news"))
        deliver(request);
    json news = json::array();
    for (Account& person : lobby_.accounts())
        if (person.aid == aid) {
            if (hasField(request, "gift"))
                return give(person, request["gift"]);
            person.lastSeen = lobby_.now();
            if (hasField(request, "friend"))
                befriend(person, toInteger(request, "friend"));
            if (hasField(request, "paid"))
                person.paidProducts.push_back(toText(request, "paid"));
            if (hasField(request, "watched"))
                person.gold += kAdvert;
            for (long long mailId : person.claimedMails)
                news.push_back({{"news", "claimed"}, {"record", {{"mailId", mailId}}}});
            if (toInteger(request, "gameId") == GAME_YAHTZEE_ID && std::exchange(person.hasNewMail, false))
                news.push_back({{"news", "qelGlobalOnReceiveNewMail"}, {"record", {{"mailCount", 1}}}});
            addSpeakers(person, news);
            const json& invitation = fieldOf(request, "promised");
            const std::shared_ptr<Table> promised = tableOf(lobby_, invitation);
            if (promised && promised->terms.isPrivate && !delaysOthers(*promised, invitation))
                promised->expect(person);
        }
    if (hasField(request, "invitations"))
        noteQuestions(aid, request);
    for (const json& invitation : toList(fieldOf(request, "invitations")))
        if (const std::shared_ptr<Table> table = tableOf(lobby_, invitation); !table || !table->hasRoom()) {
            news.push_back({{"news", "tooLate"}, {"record", invitation}});
            passOn(aid, toInteger(invitation, "aid"));
        }
    std::vector<News>& waiting = waiting_[aid];
    const auto isDue = [&](const News& item) { return item.due <= lobby_.now(); };
    for (const News& item : waiting)
        if (isDue(item))
            news.push_back(item.text);
    waiting.erase(std::remove_if(waiting.begin(), waiting.end(), isDue), waiting.end());
    return news;
}

void HostApp::deliver(const json& request)
{
    const long long sender = toInteger(request, "aid");
    const json& to = fieldOf(request, "to");
    const json& news = request["news"];
    json record = fieldOf(request, "record");
    if (news == "qelGlobalOnVoiceVolume")
        tellTable(sender);
    const std::shared_ptr<Table> table = news == "invitation" ? tableOf(lobby_, record) : nullptr;
    if (table && table->terms.isPrivate) // the party games, which have no such tables, take no entry fee
        record["ante"] = table->terms.ante;
    const Account* robot = nullptr;
    std::vector<long long> people{sender};
    for (const Account& person : lobby_.accounts()) {
        const bool isMeant = to.is_array() ? std::find(to.begin(), to.end(), person.aid) != to.end() : true;
        if (!isMeant || person.aid == sender)
            continue;
        if (table)
            table->expect(person);
        if (person.sessionId.empty()) {
            robot = robot ? robot : &person;
            continue;
        }
        people.push_back(person.aid);
        const bool isHeldBack = table && holdBack(sender, person.aid, record);
        const bool isReplaced = news == "refusal" && passOn(sender, person.aid);
        if (!isHeldBack && !isReplaced)
            tell(person.aid, news, record);
    }
    if (robot && to.is_array())
        answer(*robot, people);
}

void HostApp::tell(long long aid, const json& news, const json& record)
{
    if (waiting_[aid].size() >= kMostNews)
        return;
    waiting_[aid].push_back({lobby_.now(), {{"news", news}, {"record", record}}});
    if (news == "invitation")
        questions_[aid].push_back(record);
}

/// Notes which invitations the player has yet to answer: those that the client names, except the promised one, and
/// those that it is about to get.
void HostApp::noteQuestions(long long aid, const json& request)
{
    std::vector<json>& questions = questions_[aid];
    questions = toList(request["invitations"]);
    const auto promised = std::find(questions.begin(), questions.end(), fieldOf(request, "promised"));
    if (promised != questions.end())
        questions.erase(promised);
    for (const News& item : waiting_[aid])
        if (item.text["news"] == "invitation")
            questions.push_back(item.text["record"]);
}

/// Holds an invitation back if the inviter has yet to answer one of this very player: after two YES, each would sit at
/// the other's table. The inviter is asked again, since they may have put the question off.
bool HostApp::holdBack(long long inviter, long long aid, const json& invitation)
{
    const std::vector<json>& questions = questions_[inviter];
    const auto question = std::find_if(questions.begin(), questions.end(), [&](const json& question) {
        return toInteger(question, "aid") == aid && isOpen(lobby_, question);
    });
    if (question == questions.end())
        return false;
    heldBack_[{inviter, aid}] = invitation;
    tell(inviter, "invitation", json(*question));
    return true;
}

/// Notes that the inviter can't or won't come to this player. If they had invited the player meanwhile, passes that on.
/// Returns false if there is no such invitation, or if nobody can follow it any more.
bool HostApp::passOn(long long inviter, long long aid)
{
    std::vector<json>& questions = questions_[inviter];
    const auto isOver = [=](const json& question) { return toInteger(question, "aid") == aid; };
    questions.erase(std::remove_if(questions.begin(), questions.end(), isOver), questions.end());
    const json invitation = std::exchange(heldBack_[{inviter, aid}], nullptr);
    const bool isStillOpen = isOpen(lobby_, invitation);
    if (isStillOpen)
        tell(aid, "invitation", invitation);
    return isStillOpen;
}

json HostApp::give(Account& giver, const json& gift)
{
    const GiftItem* item = findGift(int(toInteger(gift, "giftId")));
    Account* receiver = lobby_.findAtHost(toInteger(gift, "aid"));
    const bool isGiven = item && receiver && giver.sendGift(*receiver, *item, int(toInteger(gift, "giftNum")));
    return {{"params", {{"result", int(isGiven)}, {"gold", giver.gold}, {"diamond", giver.diamonds}}}};
}

void HostApp::befriend(Account& person, long long aid)
{
    Account* other = lobby_.findAtHost(aid);
    if (!other || other == &person || std::count(person.friends.begin(), person.friends.end(), other->playerId))
        return;
    person.friends.push_back(other->playerId);
    befriend(*other, person.aid);
}

/// Tells the player's table that the player speaks, and so is not idle.
void HostApp::tellTable(long long aid)
{
    for (const Account& person : lobby_.accounts())
        if (const std::shared_ptr<Table> table = person.aid == aid ? person.table.lock() : nullptr)
            if (const Table::Player* player = table->find(person.playerId))
                table->onVoice(*player);
}

void HostApp::addSpeakers(const Account& person, json& news)
{
    constexpr int kLoud = 50;
    const std::shared_ptr<Table> table = person.table.lock();
    const std::vector<long long> voices = table ? table->voices() : std::vector<long long>();
    if (std::exchange(speakers_[person.aid], voices) == voices)
        return;
    json volumes = json::object();
    for (long long aid : voices)
        volumes[std::to_string(aid)] = kLoud;
    news.push_back({{"news", "qelGlobalOnVoiceVolume"}, {"record", volumes}});
}

void HostApp::answer(const Account& robot, const std::vector<long long>& people)
{
    constexpr int kDelay = 2, kFaces = 7;
    const json face{{"contentType", ChatMessage::Emotion},
                    {"from", robot.aid},
                    {"content", std::to_string(Random::whole(1, kFaces))}};
    for (long long aid : people)
        waiting_[aid].push_back({lobby_.now() + kDelay, {{"news", "IMonMsg"}, {"record", face}}});
}

} // namespace server
