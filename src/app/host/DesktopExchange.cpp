#include "app/host/DesktopExchange.h"

#include "app/Call.h"
#include "app/HostNews.h"
#include "app/MyApp.h"
#include "app/host/DesktopMail.h"
#include "app/utils/common/Formats.h"
#include "app/utils/common/JsonValues.h"
#include "app/utils/common/KW.h"
#include "app/utils/common/Placeholders.h"
#include "app/utils/config/ClientTexts.h"
#include "app/utils/models/UserData.h"
#include "app/utils/network/HttpRequest.h"
#include "app/utils/seats/Seats.h"
#include "app/utils/views/common/AlertView.h"
#include "app/utils/views/match/InvitationStrip.h"
#include "app/utils/views/match/MatchScene.h"
#include "config/Config.h"
#include "engine/io/HttpClient.h"
#include "engine/io/Json.h"
#include "engine/scene/Stage.h"

#include <algorithm>

using nlohmann::json;

namespace {

constexpr float kBetweenQuestions = 1; // seconds between requests for news

const BaseUser* openRoom()
{
    const auto* match = dynamic_cast<const MatchScene*>(AppBase::getRunningScene());
    return match && !match->room().isOver() ? &match->room() : nullptr;
}

/// Whether the player is in the dice game's lesson. The lessons of other games run in a MatchScene.
bool isInLesson()
{
    const ViewBase* scene = AppBase::getRunningScene();
    return scene && scene->isMatch() && !dynamic_cast<const MatchScene*>(scene);
}

/// Whether the player is in a match or a lesson, or a match is about to open. Waiting for others does not count, since
/// the player can leave at once.
bool isInMatch()
{
    const BaseUser* room = openRoom();
    return isInLesson() || app->seats->isMatchOpening() || (room && room->getProgress() != BaseUser::Progress::Waiting);
}

bool isThere(const json& invitation)
{
    const json& room = fieldOf(invitation, "room");
    const auto* match = dynamic_cast<const MatchScene*>(AppBase::getRunningScene());
    const long long id = match ? match->room().room_id : app->seats->isSeated() ? app->gameUser->getKey().number : 0;
    return id && (id == toInteger(room, "roomId") || id == toInteger(room, "teamId"));
}

Call callTo(const json& invitation)
{
    const json& room = fieldOf(invitation, "room");
    return {int(toInteger(invitation, "gameId")), toInteger(room, "teamId"), toInteger(room, "roomId")};
}

std::string textOf(const std::string& key, const json& invitation)
{
    return fillMarkers(clientTexts.get(key), {{"name", ownWay(toText(invitation, "name"))}});
}

} // namespace

void DesktopExchange::accept(const json& invitation)
{
    Call call = callTo(invitation);
    call.playerId = app->userData->playerId;
    call.isPostponed = openRoom() || isInMatch(); // postponed in a waiting room, too: the client has to leave it first
    promised_ = call.isPostponed ? invitation : json();
    tooLate_.clear();
    if (isInMatch())
        reply("promise", invitation);
    else if (auto* match = dynamic_cast<MatchScene*>(AppBase::getRunningScene()))
        match->closeResult();
    if (call.isPostponed)
        Call::current = call;
    else
        Call::follow(call);
}

void DesktopExchange::reply(const std::string& news, const json& invitation)
{
    send(news, {{"name", app->userData->nickname}}, json::array({toInteger(invitation, "aid")}));
}

DesktopExchange::DesktopExchange()
{
    current_ = this;
    asking_ = Stage::get().scheduler().schedule(
        [this] {
            forgetOthers();
            ask();
            tellTooLate();
            showInvitation();
        },
        kBetweenQuestions);
}

DesktopExchange::~DesktopExchange()
{
    end();
}

void DesktopExchange::end()
{
    current_ = nullptr;
    asking_.stop();
}

/// Drops the invitations of the account that was logged in before.
void DesktopExchange::forgetOthers()
{
    const long long aid = app && app->userData ? app->userData->aid : 0;
    if (std::exchange(aid_, aid) == aid)
        return;
    KW::remove(question_);
    invitations_.clear();
    promised_ = nullptr;
    tooLate_.clear();
}

/// Asks the server for news. `underWay_` expires when the request ends.
void DesktopExchange::ask()
{
    constexpr double kPatience = 1.9;
    const double now = Stage::get().time();
    if (!underWay_.expired() && now - askedAt_ < kPatience)
        return;
    askedAt_ = now;
    const auto question = std::make_shared<bool>();
    underWay_ = question;
    json call{{"invitations", invitations_}};
    if (isPromised(promised_)) {
        call["invitations"].push_back(promised_);
        call["promised"] = promised_;
    }
    post(call, [question](const json&) {});
}

void DesktopExchange::send(const std::string& news, const json& record, const json& to)
{
    post({{"news", news}, {"record", record}, {"to", to}});
}

void DesktopExchange::pay(long long productId, std::function<void()> done)
{
    post({{"paid", productId}}, [done = std::move(done)](const json&) { done(); });
}

void DesktopExchange::watch(std::function<void()> done)
{
    post({{"watched", true}}, [done = std::move(done)](const json&) { done(); });
}

void DesktopExchange::give(const json& gift, HostReply answered)
{
    post({{"gift", gift}}, std::move(answered));
}

void DesktopExchange::befriend(long long aid)
{
    post({{"friend", aid}});
}

void DesktopExchange::post(json call, HostReply done)
{
    if (!app || !app->userData)
        return;
    const long long aid = app->userData->aid;
    call["aid"] = aid;
    call["gameId"] = app->userData->gameId;
    HttpClient::post(config.SERVER_URL + "host/", Json::encode(call),
                     [aid, done = std::move(done)](const HttpReply& reply) {
                         constexpr int kNotFound = 404;
                         const json answer = decodedJson(reply.body);
                         // False if somebody else has logged in meanwhile.
                         const bool isForPlayer = app && app->userData && app->userData->aid == aid;
                         if (current_ && isForPlayer && answer.is_array())
                             current_->receive(answer);
                         else if (current_ && reply.status == kNotFound)
                             current_->end();
                         if (done)
                             done(answer);
                     });
}

void DesktopExchange::receive(const json& news)
{
    for (const json& item : toList(news)) {
        if (toText(item, "news") == "invitation")
            takeInvitation(fieldOf(item, "record"));
        else if (toText(item, "news") == "tooLate")
            takeBack(fieldOf(item, "record"));
        else if (toText(item, "news") == "promise")
            AlertView::tell("", textOf("COMES_LATER", fieldOf(item, "record")));
        else if (toText(item, "news") == "refusal")
            AlertView::tell("", textOf("CANNOT_COME", fieldOf(item, "record")));
        else if (toText(item, "news") == "claimed")
            DesktopMail::takeOut(toInteger(fieldOf(item, "record"), "mailId"));
        else
            HostNews::call(toText(item, "news"), fieldOf(item, "record"));
    }
}

void DesktopExchange::takeInvitation(const json& invitation)
{
    const auto before = std::find_if(invitations_.begin(), invitations_.end(), [&](const json& other) {
        return toText(other, "name") == toText(invitation, "name");
    });
    passed_.erase(std::remove(passed_.begin(), passed_.end(), invitation), passed_.end());
    if (before == invitations_.end())
        return invitations_.push_back(invitation);
    if (before == invitations_.begin() && *before != invitation)
        KW::remove(question_);
    *before = invitation;
}

bool DesktopExchange::isPromised(const json& invitation) const
{
    const Call &call = Call::current, promised = callTo(promised_);
    return invitation == promised_ && call.isPostponed && promised.involvesFriends() &&
           call.gameId == promised.gameId && call.teamId == promised.teamId && call.roomId == promised.roomId;
}

/// Removes an invitation to a table that is gone. Tells only a player who wants to go there, or is being asked.
void DesktopExchange::takeBack(const json& invitation)
{
    const auto found = std::find(invitations_.begin(), invitations_.end(), invitation);
    const bool isOpen = found != invitations_.end(), isAwaited = isPromised(invitation);
    const bool isAsked = isOpen && found == invitations_.begin() && question_;
    if ((isAwaited || isAsked) && !isThere(invitation))
        tooLate_ = textOf("TABLE_TOO_LATE", invitation);
    if (isAwaited)
        Call::current = {};
    if (isAsked)
        KW::remove(question_);
    if (isOpen)
        invitations_.erase(found);
}

void DesktopExchange::tellTooLate()
{
    const ViewBase* scene = AppBase::getRunningScene();
    if (!tooLate_.empty() && scene && !scene->isMatch())
        AlertView::tell("", std::exchange(tooLate_, ""));
}

void DesktopExchange::showInvitation()
{
    if (invitations_.empty())
        return;
    const BaseUser* room = openRoom();
    const bool isKnown = !room || room->getProgress() != BaseUser::Progress::Unknown;
    if (isKnown && isInMatch() != asksForLater_) {
        KW::remove(question_); // it comes again, with the right words
        if (asksForLater_)
            passed_.clear(); // the match is over, so the player can go there now
    }
    if (isThere(invitations_.front()))
        KW::remove(question_);
    invitations_.erase(std::remove_if(invitations_.begin(), invitations_.end(), isThere), invitations_.end());
    const ViewBase* scene = AppBase::getRunningScene();
    if (askedIn_.get() != scene)
        passed_.clear();
    const auto* match = dynamic_cast<const MatchScene*>(scene);
    if (!scene || scene->isAsked() || (match && match->isResultNew()) || question_ || HttpRequest::isJoining())
        return;
    const auto next = std::find_if(invitations_.begin(), invitations_.end(), [this](const json& invitation) {
        return std::find(passed_.begin(), passed_.end(), invitation) == passed_.end();
    });
    if (next == invitations_.end())
        return;
    std::rotate(invitations_.begin(), next, next + 1);
    askAbout(invitations_.front());
}

void DesktopExchange::askAbout(const json& invitation)
{
    const long long ante = toInteger(invitation, "ante");
    ViewBase& scene = *AppBase::getRunningScene();
    askedIn_ = &scene;
    asksForLater_ = isInMatch();
    if (asksForLater_) {
        const auto answered = [this](std::optional<bool> isAccepted) { isAccepted ? answer(*isAccepted) : letPass(); };
        question_ = scene.add(std::make_unique<InvitationStrip>(toText(invitation, "name"),
                                                                int(toInteger(invitation, "gameId")), ante, answered),
                              InvitationStrip::kZ);
        return;
    }
    const char* place = toInteger(fieldOf(invitation, "room"), "teamId") ? "INVITED_TO_TEAM" : "INVITED_TO_TABLE";
    const std::string fee = ante ? "\n" + entryFee(ante) : "";
    AlertView::Args question{"", textOf(place, invitation) + fee + "\n" + clientTexts.get("GO_THERE"),
                             [this] { answer(true); }, [this] { answer(false); }};
    question.onBack = [this] {
        KW::remove(question_);
        letPass();
    };
    question_ = AlertView::show(std::move(question), AlertView::Question);
}

/// Takes the answer to the question about the first invitation.
void DesktopExchange::answer(bool isAccepted)
{
    const json answered = invitations_.front();
    invitations_.pop_front();
    if (isAccepted)
        return accept(answered);
    reply("refusal", answered);
    if (isPromised(answered))
        Call::current = {};
}

void DesktopExchange::letPass()
{
    passed_.push_back(invitations_.front());
}
