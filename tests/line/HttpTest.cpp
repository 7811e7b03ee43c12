#include "app/utils/network/Http.h"
#include "app/utils/views/common/Loading.h"
#include "support/AppTest.h"

namespace {

using Lines = std::vector<std::string>;

class HttpTest : public AppTest {
protected:
    void post(bool showLoading = true)
    {
        Http::post(
            1, nullptr, [this](const json&) { heard.push_back("reply"); },
            [this](bool unreachable) { heard.push_back(unreachable ? "unreachable" : "refused"); }, showLoading,
            [this](long long) { heard.push_back("over"); });
    }
    void hear(size_t requests = 1)
    {
        wait([&] { return server.requests().size() >= requests && !waiting(); });
    }
    bool waiting() const
    {
        return stage.scene()->search([](const Node& node) { return dynamic_cast<const Loading*>(&node); });
    }

    Lines heard;
};

TEST_F(HttpTest, RequestsTravelInOneEnvelope)
{
    config.GAME_VERSION = "1.2.3";
    Platform::gameId = 3;
    LANGUAGE = "ar";
    Http::post(1040, {{"language", "ar"}, {"name", "ليلى"}});
    json expected{{"protocolNo", 1040},
                  {"version", "1.2.3"},
                  {"platform", "windows"},
                  {"type", "win"},
                  {"l", "ar"},
                  {"gameId", 3},
                  {"requestData", {{"language", "ar"}, {"name", "ليلى"}}}};
    EXPECT_EQ(sent(), expected);

    logIn();
    config.LOGIN_PLATFORM = true;
    Http::post(1010);
    expected.erase("requestData");
    expected.erase("type");
    expected.update({{"protocolNo", 1010}, {"sessionId", "session"}, {"aid", 42}});
    EXPECT_EQ(sent(1), expected);
}

TEST_F(HttpTest, EachWayToFailIsToldApart)
{
    const std::string bomb = Deflate::pack(std::string(30 << 20, ' '));
    const std::string deep(100000, '[');
    const json refusal{{"code", 1000}, {"msg", "Closed"}}, quietRefusal{{"code", "705"}, {"msg", "Too late"}};
    const std::string relogin = "No login for a long time, or logined in another device";
    struct Case {
        const char* what;
        HttpServer::Answer answer;
        Lines heard, shown;
    };
    const Case cases[] = {
        {"success", answerOf({{"responseData", {{"code", 200}}}}), {"reply", "over"}, {}},
        {"a code for the caller", answerOf({{"responseData", {{"code", 500}, {"msg", "No"}}}}), {"reply", "over"}, {}},
        {"values of the wrong type", answerOf({{"status", {{"a", -3}}}, {"responseData", "x"}}), {"reply", "over"}, {}},
        {"blanks around the body", {200, " \r\n" + answerOf(json::object()).body + "\n "}, {"reply", "over"}, {}},
        {"no body", {204, ""}, {"refused", "over"}, {"Network error"}},
        {"another address", {302, "", "Location: /elsewhere\r\n"}, {"unreachable", "over"}, {}},
        {"another status", {207, answerOf(json::object()).body}, {"unreachable", "over"}, {}},
        {"a line that breaks", {200, "01234567890", "", 0, 60}, {"unreachable", "over"}, {}},
        {"plain text", {200, "<html>"}, {"refused", "over"}, {"Network error"}},
        {"a list", answerOf(json::array({1})), {"refused", "over"}, {"Network error"}},
        {"no JSON", {200, Deflate::pack("{\"a\":")}, {"refused", "over"}, {"Network error"}},
        {"a body that unpacks to far too much", {200, bomb}, {"refused", "over"}, {"Network error"}},
        {"a body that nests too deep", {200, Deflate::pack(deep)}, {"refused", "over"}, {"Network error"}},
        {"the session has ended", answerOf({{"status", "-3"}, {"responseData", {{"code", 200}}}}), {"over"}, {relogin}},
        {"a refusal", answerOf({{"responseData", refusal}}), {"refused", "over"}, {"Closed"}},
        {"a refusal without words", answerOf({{"responseData", {{"code", 1000}}}}), {"refused", "over"}, {}},
        {"another refusal", answerOf({{"responseData", quietRefusal}}), {"refused", "over"}, {"Too late"}},
        {"and without words", answerOf({{"responseData", {{"code", 705}, {"msg", ""}}}}), {"over"}, {}},
    };
    size_t requests = 0;
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        heard.clear();
        server.answer(kPath, {c.answer});
        post();
        hear(++requests);
        EXPECT_EQ(heard, c.heard);
        EXPECT_EQ(messages(), c.shown);
        AlertView::clear();
        advance(0);
    }
}

/// While the player logs in again, more replies may say that the old session has ended. They show a message only if the
/// player waits for them.
TEST_F(HttpTest, TheEndOfASessionIsToldOnce)
{
    logIn();
    server.answer(kPath, {answerOf({{"status", -3}})});
    size_t requests = 0;
    for (const auto& [showLoading, messagesShown] : {std::pair(false, 1u), {false, 0u}, {true, 1u}}) {
        post(showLoading);
        hear(++requests);
        EXPECT_TRUE(wait([&] { return heard.size() == requests; }));
        EXPECT_EQ(messages().size(), messagesShown) << requests;
        AlertView::clear();
        advance(0);
    }
}

TEST_F(HttpTest, AWebPageInPlaceOfEveryAnswerIsMentionedOnce)
{
    server.answer(kPath, {{200, "<html>Welcome to our hotel"}});
    for (size_t i = 1; i <= 3; ++i) {
        post();
        hear(i);
    }
    EXPECT_EQ(heard, (Lines{"refused", "over", "refused", "over", "refused", "over"}));
    EXPECT_EQ(messages(), Lines{"Network error"});
}

TEST_F(HttpTest, EveryReplySetsTheServersClock)
{
    server.answer(kPath, {answerOf({{"serverTtime", "1700000000.6"}}), answerOf(json::object()),
                          answerOf({{"serverTtime", 5}, {"status", -3}})});
    const long long expected[] = {1700000001, 1700000001, 5};
    for (size_t i = 0; i < 3; ++i) {
        post();
        hear(i + 1);
        EXPECT_EQ(SERVERTIME, expected[i]);
    }
}

TEST_F(HttpTest, OneWaitingViewServesAllRequestsAndStaysForTheLast)
{
    HttpServer::Answer late = answerOf(json::object());
    late.delay = 0.2;
    server.answer(kPath, {answerOf(json::object()), late, answerOf(json::object())});
    post(false);
    EXPECT_FALSE(waiting());
    post();
    post();
    EXPECT_EQ(stage.scene()->childCount(), 1u);
    ASSERT_TRUE(wait([&] { return heard.size() >= 2; }));
    EXPECT_TRUE(waiting()) << "another one is still under way";
    ASSERT_TRUE(wait([&] { return heard.size() == 6; }));
    EXPECT_FALSE(waiting());

    post();
    stage.show(std::make_unique<Scene>());
    stage.advance(0);
    post();
    EXPECT_TRUE(waiting()) << "the old view went with its scene";
}

TEST_F(HttpTest, AReplyToAnOldSessionLeavesTheNewOneAlone)
{
    for (const json& reply : {json{{"responseData", {{"code", 200}}}}, json{{"status", -3}}}) {
        logIn();
        server.answer(kPath, {answerOf(reply)});
        post();
        app->userData = std::make_unique<UserData>(7001, 42, "fresh");
        hear(server.requests().size() + 1);
    }
    EXPECT_EQ(heard, (Lines{"over", "over"}));
    EXPECT_EQ(messages(), Lines());
}

TEST_F(HttpTest, AnEndedSessionAsksForOneLogin)
{
    PLATFORM_LANGUAGE = "cn";
    server.answer(kPath, {answerOf({{"status", -3}})});
    app->enterScene("LoginSceneWin");
    advance(0);
    Scene* before = stage.scene();
    for (size_t i = 1; i <= 2; ++i) {
        post();
        hear(i);
    }
    EXPECT_EQ(messages(), (Lines{"您长时间未登录，或已在其他设备登录！"}));
    tap(stage.scene()->find("btn_sure"));
    advance(0.5f);
    EXPECT_NE(stage.scene(), before);
}

} // namespace
