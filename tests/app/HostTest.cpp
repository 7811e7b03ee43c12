#include "app/HostNews.h"
#include "app/Platform.h"
#include "app/host/DesktopExchange.h"
#include "app/utils/config/ClientTexts.h"
#include "app/utils/event/GameEvent.h"
#include "support/AppTest.h"
#include "support/StandInHost.h"

#include <chrono>
#include <thread>

namespace {

using Lines = std::vector<std::string>;

/// Writes out Java's type String in a signature. The tests shorten it to "S".
std::string spelledOut(std::string call)
{
    const size_t signature = call.rfind('(');
    for (size_t at = call.find('S', signature); at != std::string::npos; at = call.find('S', at + 18))
        call.replace(at, 1, "Ljava/lang/String;");
    return call;
}

const Platform::Share share{3, "[\"/a.png\"]", HostText("105"), {}, "", R"({"hid":2})"};

TEST(HostCalls, ReachBothPhonesInTheirOwnWay)
{
    auto reply = [](auto&&...) {};
    struct Case {
        std::function<void()> call;
        const char* android;
        const char* ios;
    };
    const Case cases[] = {
        {[] { Platform::sendMsg(ChatMessage::Text, "[5,6]", 77, "hi%20you"); },
         R"(sendMessage [1,"77","[5,6]","hi%20you","",""] (ISSSSS)V)",
         R"(sendMessage {"content":"hi%20you","extend":"","members":"[5,6]","roomId":77,"type":1,"url":""})"},
        {[=] { Platform::startRecordAudio(77, "[5]", reply); }, R"(startRecordAudio ["77","[5]",1] (SSI)V)",
         R"(startRecordAudio {"members":"[5]","roomId":77} scriptHandler)"},
        {[] { Platform::stopRecord(); }, "stopRecordAudio [] ()V", "stopRecordAudio {}"},
        {[] { Platform::startPlayAudio("m1"); }, R"(startPlayAudio ["m1",0] (SI)V)",
         R"(startPlayAudio {"taskId":"m1"})"},
        {[=] { Platform::getMessageList(77, 50, 1, reply); }, R"(getMessageList ["77",50,1,1] (SIII)V)",
         R"(getMessageList {"count":50,"desc":1,"roomId":77} scriptHandler)"},
        {[=] { Platform::joinVoiceChannel(77, reply); }, R"(joinVoiceChannel ["77",1] (SI)V)",
         R"(joinVoiceChannel {"channelId":77} scriptHandler)"},
        {[=] { Platform::enableVoiceChannel(true, reply); }, "enableVoiceChannel [1,1] (II)V",
         R"(enableVoiceChannel {"enable":1} scriptHandler)"},
        {[] {
             Platform::joinVoiceChannel(77);
             Platform::leaveVoiceChannel();
         },
         "leaveVoiceChannel [] ()V", "leaveVoiceChannel {}"},
        {[] { Platform::setVoiceChannelVolume(40); }, "setVoiceChannelVolume [40,0] (II)V",
         R"(setVoiceChannelVolume {"volume":40})"},
        {[=] { Platform::shareChats(share, 9, reply); },
         R"(shareToChat [3,"[\"/a.png\"]","[{\"0\":\"105\"}]","","","{\"hid\":2}",9,1] (ISSSSSII)V)",
         R"(shareToChat {"description":"","extend":"{\"hid\":2}","img":"[\"/a.png\"]","link":"","roomId":9,)"
         R"("title":"[{\"0\":\"105\"}]","type":3} scriptHandler)"},
        {[=] { Platform::shareToMoments(share, reply); },
         R"(shareToMoments [3,"[\"/a.png\"]","[{\"0\":\"105\"}]","","","{\"hid\":2}",1] (ISSSSSI)V)",
         R"(shareToMoments {"description":"","extend":"{\"hid\":2}","img":"[\"/a.png\"]","link":"",)"
         R"("title":"[{\"0\":\"105\"}]","type":3} scriptHandler)"},
        {[=] {
             Platform::sendGauntlet(9, HostText("110").insert("115").value(500), {}, {{"roomId", 77}}, reply);
         },
         R"(sendGauntlet [9,"[{\"0\":\"110\"},{\"1\":\"115\"},{\"2\":500}]","","{\"roomId\":77}",1] (ISSSI)V)",
         R"(sendGauntlet {"content":"","extra":"{\"roomId\":77}","roomId":9,)"
         R"("title":"[{\"0\":\"110\"},{\"1\":\"115\"},{\"2\":500}]"} scriptHandler)"},
        {[=] { Platform::makeFriends(8, "", reply); }, R"(makeFriends [8,"",1,1] (ISII)V)",
         R"(makeFriends {"content":"","follow":1,"uid":8} scriptHandler)"},
        {[=] { Platform::getUserMailList(0, reply); }, "getUserMailList [0,1] (II)V",
         R"(getUserMailList {"start":0} scriptHandler)"},
        {[=] { Platform::clearUserMailList(reply); }, "clearUserMailList [1] (I)V",
         "clearUserMailList {} scriptHandler"},
        {[] { Platform::updateUserMail(Platform::SetMail, 2, 0, 31); }, "updateUserMail [1,2,0,31,0] (IIIII)V",
         R"(updateUserMail {"cmd":1,"flag":0,"mailId":31,"state":2})"},
        {[] { Platform::clearMailMessage(); }, "clearMailMessage [] ()V", "clearMailMessage {}"},
        {[=] { Platform::startPay(7, reply); }, "startPay [7,1] (II)V", R"(startPay {"product_id":7} callback)"},
        {[=] { Platform::startPay("7", reply); }, "startPay [7,1] (II)V", R"(startPay {"product_id":"7"} callback)"},
        {[=] { Platform::sendPlayerGift(8, 3, 2, reply); }, "giveUserItem [8,3,2,1] (IIII)V",
         R"(giveUserItem {"aid":8,"giftId":3,"giftNum":2} scriptHandler)"},
        {[] {
             Platform::sendNotification({3, HostText("101"), HostText("102"), 300});
         },
         R"(sendNotification ["3","[{\"0\":\"101\"}]","[{\"0\":\"102\"}]","300","1",0,0,1] (SSSSSIII)V)",
         R"(sendNotification {"body":"[{\"0\":\"102\"}]","delay":300,"duration":0,"extra":"{}","id":3,"launch":1,)"
         R"("repeatNum":1,"title":"[{\"0\":\"101\"}]"})"},
        {[] { Platform::openAdvertising(); }, "openAdvertising [] ()V", "openAdvertising {}"},
        {[] { Platform::openBrowser("Help", "http://a"); }, R"(openBrowser ["Help","http://a"] (SS)V)",
         R"(openBrowser {"title":"Help","url":"http://a"})"},
        {[] { Platform::vibrator(600); }, "vibrate [600] (I)V", "vibrate {}"},
        {[=] { Platform::saveToAlbum("/a.png", reply); }, R"(saveToAlbum ["/a.png","",1,1] (SSII)V)",
         R"(saveToAlbum {"sourcePath":"/a.png"} scriptHandler)"},
        {[=] { Platform::getipv6host("1.2.3.4", 80, reply); }, "",
         R"(getIPV6 {"host":"1.2.3.4","port":80} scriptHandler)"},
        {[=] { Platform::getUUID(reply); }, "", "getUUID {} scriptHandler"},
        {[=] { Platform::showInput("", reply); }, R"(showInput ["",1] (SI)V)",
         R"(showInput {"params":""} scriptHandler)"},
        {[] { Platform::hideInput(); }, "hideInput [] ()V", "hideInput {}"},
        {[] { Platform::log("tag", "text", 0); }, R"(log ["tag",1,"text"] (SIS)V)", ""},
    };
    for (const Case& c : cases) {
        StandInHost android(StandInHost::Android);
        c.call();
        EXPECT_EQ(android.lastCall, spelledOut(c.android));
        StandInHost ios(StandInHost::Ios);
        c.call();
        EXPECT_EQ(ios.lastCall, c.ios);
    }
}

class HostAnswers : public AppTest, public testing::WithParamInterface<StandInHost::Phone> {
protected:
    StandInHost host{GetParam()};
    Lines heard;
};
INSTANTIATE_TEST_SUITE_P(OnEachPhone, HostAnswers, testing::Values(StandInHost::Android, StandInHost::Ios));

TEST_P(HostAnswers, OnlyAPaymentIsCredited)
{
    logIn();
    struct Case {
        int product;
        json reply;
        bool paid;
    };
    const Case cases[] = {
        {7, {{"result", 1}}, true},  {7, {{"result", "1"}}, true},    {14, {{"result", true}}, true},
        {7, {{"result", 0}}, false}, {7, {{"result", false}}, false}, {7, "", false},
        {7, "no JSON", false},
    };
    answer({{{"code", 200}}});
    for (const Case& c : cases) {
        std::vector<bool> answers;
        Platform::startPay(c.product, [&](bool paid) { answers.push_back(paid); });
        host.answer(c.reply, "callback");
        EXPECT_EQ(answers, std::vector<bool>{c.paid}) << c.product << " " << c.reply;
    }
    host.reachable = false;
    std::vector<bool> answers;
    Platform::startPay(7, [&](bool paid) { answers.push_back(paid); });
    EXPECT_EQ(answers, std::vector<bool>{false}) << "nobody waits for a host that is not there";
    std::multiset<int> credits;
    for (size_t i : {0, 1, 2})
        credits.insert(sent(i)["protocolNo"].get<int>());
    EXPECT_EQ(credits, (std::multiset<int>{1048, 1048, 1060}));
    advance(0.1f);
    EXPECT_EQ(server.requests().size(), 3u);
}

TEST_P(HostAnswers, AnErrorInACallOfTheHostIsReportedLikeAnyOther)
{
    Platform::getUserMailList(0, [](const json&) { throw std::runtime_error("no such mail"); });
    host.answer("{}");
    ASSERT_EQ(errors.size(), 1u);
    EXPECT_EQ(errors[0].message, "no such mail");
    errors.clear();
}

TEST_P(HostAnswers, OnlyAPaidGiftIsGiven)
{
    logIn();
    const std::pair<json, std::string> cases[] = {
        {{{"params", R"({"result":0,"gold":1,"diamond":1})"}}, "0 0"},
        {{{"params", "broken"}}, "0 0"},
        {json::object(), "0 0"},
        {"broken", "0 0"},
        {{{"params", R"({"result":1,"gold":900,"diamond":40})"}}, "900 40 given"},
        {{{"params", R"({"result":1})"}}, "900 40 given"},
        {{{"params", R"({"result":true,"gold":800})"}}, "800 40 given"},
    };
    for (const auto& [reply, expected] : cases) {
        std::string given;
        bool isRefused = false;
        Platform::sendPlayerGift(
            1, 2, 3, [&] { given += " given"; }, [&] { isRefused = true; });
        host.answer(reply);
        EXPECT_EQ(isRefused, reply == cases[0].first);
        if (!given.empty())
            host.answer({{"params", R"({"result":1,"gold":5})"}}); // some host apps answer twice
        const UserData& account = *app->userData;
        EXPECT_EQ(std::to_string(account.getGold()) + " " + std::to_string(account.getDiamonds()) + given, expected)
            << reply;
        EXPECT_EQ(!messages().empty(), reply == cases[0].first) << "only a refusal says that nothing was given";
        AlertView::clear();
    }
}

TEST_P(HostAnswers, SharesAndInputsTellTheirResult)
{
    Platform::shareChats(share, 9, [this](bool shared) { heard.push_back(shared ? "shared" : "not shared"); });
    host.answer({{"result", 1}});
    host.answer({{"result", 0}});
    host.answer(json::object());
    Platform::shareToMoments(share, [this](int result) { heard.push_back(std::to_string(result)); });
    host.answer({{"result", 1}});
    host.answer({{"result", 1}}); // some host apps answer twice
    Platform::showInput("", [this](const std::string& text) { heard.push_back(text); });
    host.answer({{"text", "a cat"}});
    host.answer(json::object());
    Platform::makeFriends(8, "", [this](const json& reply) { heard.push_back(reply.dump()); });
    host.answer({{"code", 1121}});
    EXPECT_EQ(heard, (Lines{"shared", "not shared", "1", "a cat", R"({"code":1121})"}));
}

TEST_P(HostAnswers, WhatAPlayerHasTappedForDoesNotFailWithoutAWord)
{
    host.reachable = false;
    const std::function<void()> wishes[] = {
        [] { Platform::openAdvertising(); },
        [] { Platform::openBrowser("", "http://help"); },
        [this] { Platform::shareChats(share, 9); },
        [this] { Platform::shareToMoments(share, [this](int result) { heard.push_back(std::to_string(result)); }); },
        [this] { Platform::makeFriends(8, "", [this](const json& reply) { heard.push_back(reply.dump()); }); },
        [this] { Platform::getUserMailList(0, [this](const json& reply) { heard.push_back(reply.dump()); }); },
        [] { Platform::startPay(7, nullptr); },
        [] { Platform::startRecordAudio(77, "[5]", nullptr); },
        [] { Platform::startPlayAudio("m1"); },
        [] { Platform::showInput("", nullptr); },
    };
    for (const auto& wish : wishes) {
        wish();
        EXPECT_EQ(messages(), Lines{clientTexts.get("AN_UNKNOW_ERROR")});
        AlertView::clear();
    }
    EXPECT_EQ(heard, (Lines{"0", "null", "null"})) << "nobody waits for an answer";
}

TEST_P(HostAnswers, AGameServerIsReachedAtTheAddressThatTheHostMaps)
{
    auto hear = [this](const std::string& address) { heard.push_back(address); };
    Platform::getipv6host("1.2.3.4", 80, hear);
    if (GetParam() == StandInHost::Ios) {
        host.answer({{"isipv6", 0}, {"host", "::1"}});
        EXPECT_FALSE(config.ISIPV6);
        host.answer({{"isipv6", 1}, {"host", "::1"}});
        EXPECT_TRUE(config.ISIPV6);
        host.reachable = false;
        Platform::getipv6host("1.2.3.4", 80, hear);
        EXPECT_EQ(heard, (Lines{"1.2.3.4", "::1", "1.2.3.4"}));
    } else {
        EXPECT_EQ(heard, Lines{"1.2.3.4"});
    }
}

TEST_P(HostAnswers, TheClientEndsUnlessTheHostOfAnIphoneRefuses)
{
    host.reachable = false;
    stage.setPaused(true);
    Platform::finishGame();
    const bool refused = GetParam() == StandInHost::Ios;
    EXPECT_EQ(stage.ended(), !refused);
    EXPECT_EQ(stage.paused(), !refused);
    host.reachable = true;
    Platform::finishGame();
    EXPECT_TRUE(stage.ended());
}

/// The client must leave its voice room before it ends, since the host app may ignore any later call.
TEST_F(AppTest, WhoEndsTheClientHasLeftItsVoiceRoomBefore)
{
    StandInHost host(StandInHost::Ios);
    Lines calls;
    host.serve = [&](const std::string& method, const json&) {
        calls.push_back(method);
        return json();
    };
    Platform::joinVoiceChannel(77);
    Platform::finishGame();
    Platform::leaveVoiceChannel();
    EXPECT_EQ(calls, (Lines{"joinVoiceChannel", "leaveVoiceChannel", "finishGame"}));
}

using Desktop = AppTest;

TEST_F(Desktop, AnswersAFewCallsByItself)
{
    Lines heard;
    Platform::startRecordAudio(1, "[]", [&](const json& reply) { heard.push_back(reply.dump()); });
    Preferences::setText("aa", R"(["{}"])");
    Platform::getMessageList(1, 50, 1, [&](const json& reply) { heard.push_back(reply.dump()); });
    Platform::getUserMailList(0, [&](const json& reply) { heard.push_back(reply.dump()); });
    Platform::sendPlayerGift(1, 2, 3, [&] { heard.push_back("given"); });
    Platform::startPay(1, [&](bool) { heard.push_back("paid"); });
    EXPECT_EQ(heard, (Lines{R"({"code":1})", R"(["{}"])", "null", "given"}));
}

TEST_F(Desktop, AsksAServerThatKnowsNoOtherPlayersOnlyOnce)
{
    const DesktopExchange exchange;
    logIn();
    EXPECT_TRUE(wait([] { return !DesktopExchange::current(); }));
    advance(5);
    EXPECT_EQ(server.requests().size(), 1u);
}

class Listening : public ViewBase {
public:
    static inline Lines heard;
    static inline bool needsServer = true;

    void qelGlobalfunctionOnPause() override { heard.push_back("pause"); }
    void qelGlobalfunctionOnResume() override { heard.push_back("resume"); }
    bool isOnline() const override { return needsServer; }
    void qelGlobalOnNetworkStateChanged(int state) override { heard.push_back("network " + std::to_string(state)); }
    void qelGlobalOnSpyVoiceVolume(const std::map<std::string, int>& volumes) override
    {
        if (volumes.empty())
            heard.push_back("silence");
        for (const auto& [account, volume] : volumes)
            heard.push_back(account + ":" + std::to_string(volume));
    }
};

class HostNewsTest : public AppTest {
protected:
    HostNewsTest()
    {
        Views::replace("app.product.Listening", [](const GameEntryArgs&) { return std::make_unique<Listening>(); });
        app->enterScene("Listening");
        advance(0);
        Listening::heard.clear();
    }
};

TEST_F(HostNewsTest, ReachesTheRunningScene)
{
    StandInHost host(StandInHost::Android);
    const std::pair<std::string, std::pair<std::string, Lines>> cases[] = {
        {"qelGlobalOnNetworkStateChanged", {R"({"state":0})", {"network 0"}}},
        {"qelGlobalOnNetworkStateChanged", {R"({"state":"1"})", {"network 1"}}},
        {"qelGlobalOnNetworkStateChanged", {"{}", {}}},
        {"qelGlobalOnNetworkStateChanged", {"broken", {}}},
        {"qelGlobalOnVoiceVolume", {R"({"12":10,"7":"3"})", {"12:10", "7:3"}}},
        {"qelGlobalOnVoiceVolume", {"[1]", {}}},
    };
    for (const auto& [name, notice] : cases) {
        Listening::heard.clear();
        EXPECT_TRUE(HostNews::call(name, notice.first));
        EXPECT_EQ(Listening::heard, notice.second) << name << notice.first;
    }
    EXPECT_FALSE(HostNews::call("no such thing"));
}

TEST_F(HostNewsTest, IosHandsTheVolumesOverInARecord)
{
    StandInHost host(StandInHost::Ios);
    Platform::init([] {});
    EXPECT_EQ(host.lastCall,
              "getClientInfo {} AdvertisingEnd IMHandler NetworkStateChanged VoiceVolume newMailHandler scriptHandler");
    host.answer({{"volume", R"({"12":12})"}}, "VoiceVolume");
    host.answer(R"({"volume":{"7":1}})", "VoiceVolume");
    host.answer(json::object(), "VoiceVolume");
    EXPECT_EQ(Listening::heard, (Lines{"12:12", "7:1", "silence"}));
}

TEST_F(HostNewsTest, ATripToTheBackgroundStopsTheStageAndTellsTheSceneWhenItIsBack)
{
    StandInHost host(StandInHost::Ios);
    Platform::init([] {});
    stage.events().dispatch({kEnteredBackground});
    EXPECT_TRUE(stage.paused());
    stage.events().dispatch({kEnteredForeground});
    EXPECT_FALSE(stage.paused());
    advance(0.2f);
    EXPECT_EQ(Listening::heard, Lines{"pause"});
    advance(0.2f);
    EXPECT_EQ(Listening::heard, (Lines{"pause", "resume"}));

    qelGlobalfunctionOnResume();
    app->enterScene("Listening");
    advance(1);
    EXPECT_EQ(Listening::heard.size(), 2u) << "the call lapses with the scene that it was for";
}

TEST_F(HostNewsTest, WithoutASessionOnlyWhatIsPlayedOnOneDeviceGoesOn)
{
    for (const bool needsServer : {false, true}) {
        Listening::needsServer = needsServer;
        Listening::heard.clear();
        qelGlobalOnSessionExpired();
        advance(0.2f);
        EXPECT_TRUE(Listening::heard.empty());
        advance(0.2f);
        EXPECT_EQ(Listening::heard, Lines{"pause"});
        EXPECT_EQ(messages().size(), needsServer);
        EXPECT_FALSE(stage.paused());
    }
    AlertView::clear();
    qelGlobalOnSessionExpired();
    app->enterScene("Listening");
    advance(1);
    EXPECT_EQ(messages().size(), 1u) << "also when the scene changes meanwhile";
    AlertView::clear();
    qelGlobalOnSessionExpired();
    app->userData = std::make_unique<UserData>(7001, 42, "anew");
    advance(1);
    EXPECT_TRUE(messages().empty()) << "the player has logged in since";
}

TEST_F(HostNewsTest, TheServersClockGoesOnWhileThePlayerIsAway)
{
    const auto comeBack = [] {
        std::this_thread::sleep_for(std::chrono::milliseconds(600));
        qelGlobalfunctionOnResume();
        return SERVERTIME;
    };
    qelGlobalfunctionOnPause();
    EXPECT_EQ(comeBack(), 0) << "nobody has told it yet";
    SERVERTIME = 1000;
    qelGlobalfunctionOnPause();
    EXPECT_EQ(comeBack(), 1001);
    qelGlobalfunctionOnPause();
    SERVERTIME = 1200; // a reply of the web server has brought the time
    EXPECT_EQ(comeBack(), 1200);
    stage.advance(600); // as after the system has frozen the program
    EXPECT_EQ(SERVERTIME, 1200) << "those seconds have been counted";
}

TEST_F(HostNewsTest, WhatAnAdvertBringsShowsAlsoWhenTheFirstAnswerIsLost)
{
    HostNews::call("qelGlobalOnAdvertisingEnd"); // the player has not logged in yet
    logIn();
    server.answer(kPath, {{500, ""}, answerOf({{"responseData", {{"code", 200}, {"account", {{"gold", 700}}}}}})});
    HostNews::call("qelGlobalOnAdvertisingEnd");
    EXPECT_TRUE(wait([] { return app->userData->getGold() == 700; }));
}

TEST_F(HostNewsTest, MailIsCountedOnTheAccount)
{
    HostNews::call("qelGlobalOnReceiveNewMail", R"({"mailCount":5})"); // the player has not logged in yet
    logIn();
    const std::pair<std::string, int> cases[] = {{R"({"mailCount":3})", 3}, {"{}", 3}, {R"({"mailCount":0})", 0}};
    int events = 0;
    GameEvent::addEventListener(GameEvent::EVENT_NEW_MAIL, *stage.scene(), [&](const Event&) { ++events; });
    for (const auto& [notice, count] : cases) {
        HostNews::call("qelGlobalOnReceiveNewMail", notice);
        EXPECT_EQ(app->userData->getNewMailSign(), count);
    }
    EXPECT_EQ(events, 2);
}

} // namespace
