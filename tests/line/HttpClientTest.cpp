#include "engine/io/HttpClient.h"
#include "engine/io/Files.h"
#include "support/Eventually.h"
#include "support/HttpServer.h"
#include "support/StageTest.h"

#include <filesystem>

namespace {

class HttpClientTest : public StageTest {
protected:
    HttpClient::Callback keep(std::vector<HttpReply>& replies)
    {
        return [&replies](const HttpReply& reply) { replies.push_back(reply); };
    }
    bool arrive(const std::vector<HttpReply>& replies, size_t count = 1)
    {
        return eventually([&] {
            stage.advance(0);
            return replies.size() >= count;
        });
    }
    HttpReply get(const std::string& url, HttpLimits limits = {})
    {
        std::vector<HttpReply> replies;
        HttpClient::get(url, keep(replies), limits);
        EXPECT_TRUE(replies.empty()) << "called back before the call returned";
        return arrive(replies) ? replies[0] : HttpReply{0, "", "no callback"};
    }

    HttpServer server;
};

const std::string kBytes("\0\r\n\r\n\xFF\x78", 7);

TEST_F(HttpClientTest, PostsBytesAndBringsBytesBackWhileTheStageIsPaused)
{
    server.answer("/index.php", {{200, kBytes}});
    stage.setPaused(true);
    std::vector<HttpReply> replies;
    std::string body = kBytes + std::string(1200000, 'x');
    HttpClient::post(server.url("/index.php"), body, keep(replies));
    ASSERT_TRUE(arrive(replies));
    EXPECT_TRUE(replies[0].ok()) << replies[0].error;
    EXPECT_EQ(replies[0].body, kBytes);
    ASSERT_EQ(server.requests().size(), 1u);
    EXPECT_EQ(server.requests()[0].method, "POST");
    EXPECT_TRUE(server.requests()[0].body == body);
    EXPECT_EQ(stage.time(), 0);
}

TEST_F(HttpClientTest, WhatIsPostedGoesToNobodyElse)
{
    server.answer("/moved", {{307, "", "Location: /elsewhere\r\n"}});
    std::vector<HttpReply> replies;
    HttpClient::post(server.url("/moved"), "secret", keep(replies));
    ASSERT_TRUE(arrive(replies));
    EXPECT_EQ(replies[0].status, 307);
    EXPECT_FALSE(replies[0].ok());
    EXPECT_EQ(server.requests().size(), 1u);
}

TEST_F(HttpClientTest, WhatIsPostedGoesOutOnceAlsoWhenItsAnswerIsLost)
{
    HttpServer::Answer kept{200, "first"}, lost{200, "second"};
    kept.keepsLine = true;
    lost.cutAfter = 0;
    server.answer("/buy", {kept, lost, kept});
    std::vector<HttpReply> replies;
    for (size_t count : {1, 2}) {
        HttpClient::post(server.url("/buy"), "a ticket", keep(replies));
        ASSERT_TRUE(arrive(replies, count));
    }
    EXPECT_EQ(replies[0].body, "first");
    EXPECT_FALSE(replies[1].ok());
    EXPECT_EQ(server.requests().size(), 2u);
}

TEST_F(HttpClientTest, TellsAStatusFromAFailureOfTheLine)
{
    server.answer("/empty", {{204, ""}});
    server.answer("/other", {{207, "x"}});
    server.answer("/cut-early", {{200, "0123456789", "", 0, 12}});
    server.answer("/cut-late", {{200, "0123456789", "", 0, 70}});
    server.answer("/moved", {{302, "", "Location: /empty\r\n"}});
    server.answer("/round", {{302, "", "Location: /round\r\n"}});
    server.answer("/to-a-file", {{302, "", "Location: file:///etc/passwd\r\n"}});
    server.answer("/longest", {{200, std::string(1000, 'x')}});
    server.answer("/too-long", {{200, std::string(1001, 'x')}});
    HttpLimits tight;
    tight.bytes = 1000;

    struct Case {
        std::string url;
        bool arrived, ok;
        int status;
    };
    const Case cases[] = {
        {server.url("/empty"), true, true, 204},
        {server.url("/other"), true, false, 207},
        {server.url("/nothing"), true, false, 404},
        {server.url("/moved"), true, true, 204},
        {server.url("/longest"), true, true, 200},
        {server.url("/cut-early"), false, false, 0},
        {server.url("/cut-late"), false, false, 200},
        {server.url("/round"), false, false, 302},
        {server.url("/to-a-file"), false, false, 302},
        {server.url("/too-long"), false, false, 200},
        {"file:///etc/passwd", false, false, 0},
        {"http://127.0.0.1:1/", false, false, 0},
        {"no address", false, false, 0},
    };
    for (const Case& expected : cases) {
        HttpReply reply = get(expected.url, tight);
        EXPECT_EQ(reply.ok(), expected.ok) << expected.url;
        EXPECT_EQ(reply.status, expected.status) << expected.url;
        EXPECT_EQ(reply.error.empty(), expected.arrived) << expected.url << ": " << reply.error;
        EXPECT_LE(reply.body.size(), tight.bytes) << expected.url;
    }
}

TEST_F(HttpClientTest, GivesUpAServerThatDoesNotAnswer)
{
    server.answer("/", {{200, "late", "", 30}});
    HttpLimits silence, total;
    total.silence = 60;
    total.total = 20;
    for (const HttpLimits& limits : {silence, total}) {
        std::vector<HttpReply> replies;
        HttpClient::get(server.url("/"), keep(replies), limits);
        advance(19);
        EXPECT_TRUE(replies.empty());
        advance(2);
        ASSERT_TRUE(arrive(replies));
        EXPECT_NE(replies[0].error, "");
    }
}

TEST_F(HttpClientTest, WhoWasAwayFindsTheAnswer)
{
    server.answer("/", {{200, "here"}});
    std::vector<HttpReply> replies;
    HttpClient::get(server.url("/"), keep(replies));
    ASSERT_TRUE(eventually([&] {
        if (server.requests().empty())
            stage.advance(0);
        return !server.requests().empty();
    }));
    stage.advance(600);
    ASSERT_TRUE(arrive(replies));
    EXPECT_EQ(replies[0].body, "here");
}

TEST_F(HttpClientTest, RequestsRunSideBySideAndSurviveTheirOwners)
{
    server.answer("/slow", {{200, "slow", "", 0.6}});
    server.answer("/fast", {{200, "fast"}});
    std::vector<std::string> order;
    auto note = [&](const HttpReply& reply) { order.push_back(reply.body); };
    Node* owner = scene->add(std::make_unique<Node>());
    HttpClient::get(server.url("/slow"), note);
    HttpClient::get(server.url("/fast"), whileAlive(owner, note));
    HttpClient::get(server.url("/fast"), [&](const HttpReply& reply) {
        note(reply);
        HttpClient::get(server.url("/fast"), note);
        throw std::runtime_error("a bad callback");
    });
    HttpClient::get(server.url("/fast"), nullptr);
    owner->remove();
    EXPECT_TRUE(eventually([&] {
        stage.advance(0);
        return order.size() == 3;
    }));
    EXPECT_EQ(order, (std::vector<std::string>{"fast", "fast", "slow"}));
    EXPECT_EQ(errors.size(), 1u);
    errors.clear();
}

TEST_F(HttpClientTest, TheServerMayComeBack)
{
    server.answer("/", {{200, "here"}});
    EXPECT_EQ(get(server.url("/")).body, "here");
    server.stop();
    EXPECT_NE(get(server.url("/")).error, "");
    server.start();
    EXPECT_EQ(get(server.url("/")).body, "here");
}

TEST(HttpClientEndTest, WhatIsUnderWayEndsWithTheStage)
{
    HttpServer server;
    server.answer("/", {{200, "late", "", 5}});
    auto held = std::make_shared<int>();
    for (int run = 0; run < 2; ++run) {
        Stage stage;
        HttpClient::get(server.url("/"), [held](const HttpReply&) { FAIL() << "the stage is gone"; });
        EXPECT_TRUE(eventually([&] {
            stage.advance(0);
            return server.requests().size() > size_t(run);
        }));
    }
    EXPECT_EQ(held.use_count(), 1);
}

} // namespace
