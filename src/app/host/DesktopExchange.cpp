#include "app/host/DesktopExchange.h"

#include "app/Game.h"
#include "app/HostNews.h"
#include "app/MyApp.h"
#include "app/Platform.h"
#include "app/utils/common/Numbers.h"
#include "app/utils/models/UserData.h"
#include "app/utils/network/HttpRpcCode.h"
#include "app/utils/views/common/AlertView.h"
#include "config/Config.h"
#include "engine/io/HttpClient.h"
#include "engine/io/Json.h"
#include "engine/scene/Stage.h"

using nlohmann::json;

namespace {

constexpr float kBetweenQuestions = 1;

/// The host would start the client for the team.
void joinTeam(int gameId, long long teamId)
{
    Platform::gameId = gameId;
    GameEntryArgs args;
    args.etype = "ludo_join_team_room";
    args.teamId = teamId;
    app->enterHall(args);
}

void joinTable(int gameId, long long roomId)
{
    const Game* game = Game::find(gameId);
    if (game && game->kind() == Game::OpenGame)
        HttpRpcCode::rpcYahtzeeJoinRoom(roomId, app->userData->playerId);
    else
        HttpRpcCode::rpcJoinPrivateRoom(roomId);
}

void showInvitation(const json& invitation)
{
    const json& room = fieldOf(invitation, "room");
    const long long teamId = toInteger(room, "teamId"), roomId = toInteger(room, "roomId");
    const std::string question =
        toText(invitation, "name") + " invites you to a " + (teamId ? "team" : "table") + ". Do you want to go there?";
    const auto accept = [=, gameId = int(toInteger(invitation, "gameId"))] {
        if (teamId)
            joinTeam(gameId, teamId);
        else
            joinTable(gameId, roomId);
    };
    AlertView::show({"", question, accept}, AlertView::Question);
}

} // namespace

DesktopExchange::DesktopExchange()
{
    current_ = this;
    asking_ = Stage::get().scheduler().schedule([this] { post(json::object()); }, kBetweenQuestions);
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

void DesktopExchange::send(const std::string& news, const json& record, const json& to)
{
    post({{"news", news}, {"record", record}, {"to", to}});
}

void DesktopExchange::pay(long long productId, std::function<void()> done)
{
    post({{"paid", productId}}, std::move(done));
}

void DesktopExchange::post(json call, std::function<void()> done)
{
    if (!app || !app->userData)
        return;
    call["aid"] = app->userData->aid;
    HttpClient::post(config.SERVER_URL + "host/", Json::encode(call), [done = std::move(done)](const HttpReply& reply) {
        constexpr int kNotFound = 404;
        if (current_ && reply.ok())
            current_->receive(decodedJson(reply.body));
        else if (current_ && reply.status == kNotFound)
            current_->end();
        if (done)
            done();
    });
}

void DesktopExchange::receive(const json& news)
{
    for (const json& item : toList(news)) {
        if (toText(item, "news") == "invitation")
            showInvitation(fieldOf(item, "record"));
        else
            HostNews::call(toText(item, "news"), fieldOf(item, "record"));
    }
}
