#pragma once

#include "app/Game.h"
#include "app/Globals.h"
#include "app/MyApp.h"
#include "app/Platform.h"
#include "app/utils/common/JsonValues.h"
#include "app/utils/models/BaseUser.h"
#include "app/utils/models/UserData.h"
#include "app/utils/views/common/AlertView.h"
#include "app/utils/views/common/Toast.h"
#include "config/Config.h"
#include "engine/io/Deflate.h"
#include "engine/io/Files.h"
#include "engine/io/Json.h"
#include "engine/io/Preferences.h"
#include "engine/nodes/Label.h"
#include "engine/ui/Button.h"
#include "tests/support/Eventually.h"
#include "tests/support/HttpServer.h"
#include "tests/support/StageTest.h"

/// The application as it runs on the desktop, and a web server for its requests that answers as the test tells it.
class AppTest : public StageTest {
protected:
    AppTest()
    {
        resetGlobals();
        Platform::reset();
        config = Config();
        config.SHOW_FPS = getenv("TRAFFIC"); // the variable TRAFFIC brings each message to a room into the log
        config.SERVER_URL = server.url("/");
        config.URL_HEAD_ICON_FILE = "http://pictures/";
        Files::setRoots({"res"});
        Preferences::remove("seats"); // the player has no seat to come back to
        app = std::make_unique<MyApp>();
    }
    ~AppTest() override
    {
        app.reset();
        for (const auto& [id, game] : games_)
            Game::replace(game);
    }

    void logIn() { app->userData = std::make_unique<UserData>(7001, 42, "session"); }

    static HttpServer::Answer answerOf(const json& reply) { return {200, Deflate::pack(Json::encode(reply))}; }
    /// Sets the `responseData` of the next replies. The last one also answers all later requests.
    void answer(const std::vector<json>& results)
    {
        std::vector<HttpServer::Answer> answers;
        for (const json& result : results)
            answers.push_back(answerOf({{"responseData", result}}));
        server.answer(kPath, answers);
    }

    template <class Condition> bool wait(Condition condition)
    {
        return eventually([&] {
            stage.advance(1 / 30.0f);
            return condition();
        });
    }
    /// Waits for the request with this index. Returns its `parameter`, with `requestData` decoded.
    json sent(size_t index = 0)
    {
        if (!wait([&] { return server.requests().size() > index; }))
            return nullptr;
        json parameter = fieldOf(unpacked(server.requests()[index].body), "parameter");
        if (hasField(parameter, "requestData"))
            parameter["requestData"] = decodedJson(parameter["requestData"]);
        return parameter;
    }

    /// Returns the texts of the alerts and toasts on the screen, without those of their buttons.
    std::vector<std::string> messages() const
    {
        std::vector<std::string> texts;
        for (Node* node : stage.scene()->children())
            if (dynamic_cast<AlertView*>(node) || dynamic_cast<Toast*>(node))
                collectTexts(*node, texts);
        return texts;
    }

    static constexpr const char* kPath = "/public/index.php";
    HttpServer server;

private:
    const std::map<int, Game> games_ = Game::all();

    static json unpacked(const std::string& body)
    {
        return Json::decode(Deflate::unpack(body).value_or("")).value_or(json());
    }
    static void collectTexts(const Node& node, std::vector<std::string>& texts)
    {
        for (Node* child : node.children()) {
            auto* label = dynamic_cast<Label*>(child);
            if (label && !label->text().empty())
                texts.push_back(label->text());
            if (!dynamic_cast<Button*>(child))
                collectTexts(*child, texts);
        }
    }
};
