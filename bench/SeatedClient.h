#pragma once

#include "app/Call.h"
#include "app/MyApp.h"
#include "app/Platform.h"
#include "app/utils/models/UserData.h"
#include "app/utils/network/Http.h"
#include "app/utils/network/HttpRpcCode.h"
#include "app/utils/network/RoomReply.h"
#include "app/utils/views/LoginReply.h"
#include "bench/FrameCosts.h"
#include "config/Config.h"
#include "engine/platform/Headless.h"
#include "engine/scene/Stage.h"
#include "server/DevServer.h"
#include "tests/support/Eventually.h"
#include "tests/support/TemporaryFiles.h"

#include <GLES2/gl2.h>
#include <stdexcept>
#include <string>

/// The client in a game, and its server, which works between the frames.
class SeatedClient {
public:
    explicit SeatedClient(int gameId)
    {
        Platform::gameId = gameId;
        config.SHOW_FPS = false;
        config.SERVER_URL = server_.url();
        config.URL_HEAD_ICON_FILE = server_.url() + "icons/";
        stage.setWindow({kWidth, kHeight});
        app = std::make_unique<MyApp>();
    }
    ~SeatedClient() { app.reset(); }

    /// Plays a frame on the server and in the client, without drawing it. Returns the client's processor time in
    /// milliseconds.
    double frame(float seconds)
    {
        serve(seconds);
        return costOf([&] { stage.advance(seconds); });
    }
    void drawWhole(Headless& screen)
    {
        screen.draw(stage);
        glFinish();
    }

    // The size of the window. It is small, since drawing many pixels is slow without a graphics card. The main thread's
    // cost does not depend on the size.
    static constexpr int kWidth = 360, kHeight = 640;
    Stage stage;

protected:
    server::Lobby& lobby() { return server_.lobby; }
    void serve(float seconds) { server_.advance(seconds); }
    /// Logs the player in. `entersMatch`: for games without a hall, whose match begins with the login.
    void logIn(bool entersMatch = false)
    {
        const auto take = [entersMatch](const json& reply) {
            const json login = fieldOf(reply, "responseData");
            LoginReply(login, Call::prepareLogin()).takeAccount();
            if (entersMatch)
                gotoGameScene(login, true);
        };
        Http::post(ACT_LOGIN_CODE, {{"accName", "layla"}, {"password", "any"}, {"gameId", Platform::gameId}}, take);
        await([] { return app->userData != nullptr; });
    }
    template <class Condition> void await(Condition condition)
    {
        const bool came = eventually([&] {
            frame(1 / 60.0f);
            return condition();
        });
        if (!came)
            throw std::runtime_error("The server does not let the player in.");
    }

private:
    TemporaryFiles files_;
    server::DevServer server_;
};
