#pragma once

#include "app/Call.h"
#include "app/GameIds.h"
#include "app/product/ludo/views/guide/Hints.h"
#include "app/utils/network/Http.h"
#include "app/utils/network/HttpRpcCode.h"
#include "app/utils/seats/Seats.h"
#include "app/utils/views/LoginReply.h"
#include "server/DevServer.h"
#include "server/tables/EchoTable.h"
#include "tests/support/AppTest.h"

#include <optional>

/// The application with the development server, which runs within the frames of the stage. Each game is played at an
/// EchoTable, which knows no rules, until useTable() gives the game its own kind of table.
class ServerTest : public AppTest {
protected:
    ServerTest()
    {
        config.SERVER_URL = dev->url();
        config.URL_HEAD_ICON_FILE = dev->url() + "icons/";
        // At a full hour, a tournament begins, and the client reads the account. No test meets that by chance.
        constexpr long long kHour = 3600;
        if (const long long left = kHour - dev->lobby.now() % kHour; left < 30)
            dev->lobby.advance(double(left));
        for (auto& [gameId, maker] : dev->lobby.makers)
            maker = server::Table::make<server::EchoTable>;
        loop_ =
            stage.scheduler().schedule([this] { dev->advance(stage.time() - std::exchange(time_, stage.time())); }, 0);
    }

    void cutLines()
    {
        dev->stop();
        dev->start();
    }
    void useTable(int gameId) { dev->lobby.makers[gameId] = server::Table::makers().at(gameId); }

    /// Sends a request. Returns the `responseData` of the reply, or null when the request fails.
    json ask(int protocolNo, const json& fields = nullptr)
    {
        auto result = std::make_shared<std::optional<json>>();
        Http::post(
            protocolNo, fields, [=](const json& reply) { *result = fieldOf(reply, "responseData"); },
            [=](bool) { *result = json(); }, false);
        wait([&] { return result->has_value(); });
        return result->value_or(json());
    }

    /// Logs in through the network, without a scene. The player needs no tutorial.
    void logInAs(const std::string& name, int gameId = GAME_LUDO_ID)
    {
        knowsAll(name, gameId);
        Platform::gameId = gameId;
        const json reply = ask(ACT_LOGIN_CODE, {{"accName", name}, {"password", "any"}, {"gameId", gameId}});
        LoginReply(reply, Call::prepareLogin()).takeAccount();
        app->userData->defaultName = name;
    }
    /// Prepares an account that has refused the tutorial, and has seen the hints in Ludo's hall.
    void knowsAll(const std::string& name, int gameId = GAME_LUDO_ID)
    {
        server::Account& account = *dev->lobby.logIn(name);
        account.guide.emplace(gameId, UserData::kRefusedGuide);
        account.hints[gameId] = {ludo::PlayHint};
    }
    /// Goes from the match to the hall without a farewell. After `seconds`, asks the web server where the player has a
    /// match, and returns to that match.
    void goAway(float seconds)
    {
        app->enterScene("Hall");
        app->gameUser.reset();
        advance(seconds);
        HttpRpcCode::rpcFindMatch(
            [](const json& reply) { app->seats->comeBack(Seats::placeOf(reply, app->userData->playerId)); });
    }
    server::Account& account() { return *dev->lobby.findSession(app->userData->sessionId); }

    std::optional<server::DevServer> dev{std::in_place};

private:
    OwnTimer loop_;
    double time_ = 0;
};
