#include "app/Game.h"
#include "app/GameIds.h"
#include "app/HostNews.h"
#include "app/utils/common/ExitFlow.h"
#include "app/utils/common/KW.h"
#include "app/utils/common/ScreenLog.h"
#include "app/utils/common/TalkButton.h"
#include "app/utils/views/chat/ChatGameSoundView.h"
#include "app/utils/views/common/AutoScrollView.h"
#include "app/utils/views/common/Loading.h"
#include "app/utils/views/common/Toast.h"
#include "app/utils/views/gift/GiftStyle.h"
#include "support/AppTest.h"
#include "support/StandInHost.h"
#include "support/TemporaryFiles.h"

namespace {

using Lines = std::vector<std::string>;

class CommonViewsTest : public AppTest {
protected:
    std::function<void()> note(const std::string& text)
    {
        return [=] { heard.push_back(text); };
    }
    template <class T> T* shown() const
    {
        return dynamic_cast<T*>(
            stage.scene()->search([](const Node& node) { return dynamic_cast<const T*>(&node) != nullptr; }));
    }
    void press(const char* name) { tap(stage.scene()->find(name)); }

    Lines heard;
};

// ---- Alerts, and the waiting view

TEST_F(CommonViewsTest, AnAlertIsAnsweredByItsButtonsAndByNothingElse)
{
    struct Case {
        int gameId;
        AlertView::Type type;
        const char* button;
        Lines heard;
    };
    const Case cases[] = {
        {GAME_LUDO_ID, AlertView::Message, "btn_sure", {"agreed"}},
        {GAME_BALOOT_ID, AlertView::Question, "btn_sure", {"agreed"}},
        {GAME_SPY_ID, AlertView::Question, "btn_cancel", {"refused"}},
        {0, AlertView::LeaveGame, "btn_cancel", {}},
    };
    for (const Case& c : cases) {
        heard.clear();
        Platform::gameId = c.gameId;
        AlertView::show({"Title", "Content", note("agreed"), note("refused")}, c.type);
        advance(0.5f);
        tap({5, 5});
        tap({360, 640});
        EXPECT_TRUE(shown<AlertView>());
        EXPECT_EQ(heard, Lines());
        EXPECT_FALSE(stage.scene()->find<Button>(c.button)->title().text().empty());
        press(c.button);
        EXPECT_FALSE(shown<AlertView>());
        EXPECT_EQ(heard, c.heard);
    }
}

TEST_F(CommonViewsTest, AToastGoesByItselfAndTakesNoTouch)
{
    Node* below = scene->add<Node>();
    below->setSize({720, 1280});
    TouchListener listener;
    listener.began = [&](const Touch&) {
        heard.push_back("below");
        return false;
    };
    below->listenTouch(std::move(listener));
    AlertView::show({"", std::string(200, 'a'), note("gone")}, AlertView::Toast);
    for (float seconds : {0.5f, 0.5f, 0.3f}) {
        advance(seconds);
        tap({360, 640});
    }
    EXPECT_EQ(heard, (Lines{"below", "below", "below"}));
    advance(0.2f);
    EXPECT_EQ(heard.back(), "gone");
    EXPECT_FALSE(shown<Toast>());

    for (int times = 0; times < 2; ++times)
        AlertView::toast(std::string(60, 'a'));
    EXPECT_EQ(messages(), Lines{std::string(60, 'a')});
    advance(3);
    EXPECT_TRUE(shown<Toast>()) << "nobody waits for it, and it can be read";
    advance(2);
    EXPECT_FALSE(shown<Toast>());
}

TEST_F(CommonViewsTest, AToastStaysForWhatThereIsToRead)
{
    const auto stays = [&](const char* letter, int count) {
        std::string text;
        while (count-- > 0)
            text += letter;
        AlertView::toast(text);
        int tenths = 0;
        for (; shown<Toast>() && tenths < 100; ++tenths)
            advance(0.1f);
        return tenths;
    };
    const int latin = stays("a", 30);
    EXPECT_NEAR(stays("م", 30), latin, 1);
    EXPECT_NEAR(stays("中", 10), latin, 1);
}

TEST_F(CommonViewsTest, EachToastMakesRoomForTheNext)
{
    const std::string line(30, 'a');
    std::vector<const Node*> panels;
    for (const std::string& text : {line + "\n1\n2\n3\n4", line, line + "\n1\n2"})
        panels.push_back(AlertView::toast(text)->find("bg"));
    advance(0.5f);
    for (size_t i = 1; i < panels.size(); ++i) {
        const auto edge = [](const Node& panel, float y) { return panel.toScreen({0, y}).y; };
        EXPECT_GT(edge(*panels[i - 1], 0), edge(*panels[i], panels[i]->size().height)) << i;
    }
    const float stands = panels[1]->position().y;
    advance(1.9f);
    EXPECT_LT(panels[1]->opacity(), 250);
    EXPECT_EQ(panels[1]->position().y, stands);
}

TEST_F(CommonViewsTest, MessagesInARowCanBeReadFast)
{
    int read = 0;
    const std::function<void()> next = [&] {
        if (++read < 3)
            AlertView::show({"", "more", next}, AlertView::Message);
    };
    AlertView::show({"", "first", next}, AlertView::Message);
    for (int taps = 0; taps < 4; ++taps) {
        advance(0.5f);
        if (Node* ok = stage.scene()->find("btn_sure"))
            tap(ok);
    }
    EXPECT_EQ(read, 3);
}

TEST_F(CommonViewsTest, ButtonsSideBySideAreWrittenAlike)
{
    const auto isLoud = [](const std::string& text) {
        return std::none_of(text.begin(), text.end(), [](char c) { return c >= 'a' && c <= 'z'; });
    };
    for (const char* language : {"en", "in"})
        for (const auto& [id, game] : Game::all()) {
            Platform::gameId = id;
            LANGUAGE = language;
            const GiftStyle& gifts = GiftStyle::current();
            for (const auto& [yes, no] : {std::pair(game.text(game.alerts.leave), game.text(game.alerts.stay)),
                                          {gifts.text("CONFIRM"), gifts.text(gifts.cancel)}})
                EXPECT_EQ(isLoud(yes), isLoud(no)) << game.name << ", " << language << ": " << yes << ", " << no;
        }
}

TEST_F(CommonViewsTest, AllAlertsOfASceneCanBeCleared)
{
    for (auto type : {AlertView::Message, AlertView::Toast, AlertView::Question})
        AlertView::show({}, type);
    AlertView::clear();
    EXPECT_FALSE(shown<AlertView>() || shown<Toast>());
}

TEST_F(CommonViewsTest, ALongTextScrollsFromItsBeginning)
{
    auto* view = scene->add<AutoScrollView>(Size{300, 200}, 20.0f);
    view->setString("short");
    EXPECT_EQ(view->innerSize().height, 200);
    std::string text;
    for (int line = 0; line < 50; ++line)
        text += "line\n";
    view->setString(text);
    EXPECT_GT(view->innerSize().height, 800);
    EXPECT_EQ(view->percent().y, 0);
}

TEST_F(CommonViewsTest, TheBarOfALongMessageStandsBesideItsText)
{
    constexpr float kBarAndGap = 12;
    std::string text;
    for (int word = 0; word < 300; ++word)
        text += "word ";
    Platform::gameId = GAME_LUDO_ID;
    AlertView::show({"", text}, AlertView::Message);
    auto* view = shown<AutoScrollView>();
    ASSERT_TRUE(view);
    EXPECT_LE(view->getTTF().size().width, view->size().width - 2 * kBarAndGap);
}

TEST_F(CommonViewsTest, TheWaitingViewBlocksUntilItIsRemoved)
{
    Node* below = scene->add<Node>();
    below->setSize({720, 1280});
    TouchListener listener;
    listener.began = [&](const Touch&) {
        heard.push_back("below");
        return true;
    };
    below->listenTouch(std::move(listener));
    Ref<Loading> loading = Loading::show();
    advance(6);
    tap({360, 640});
    EXPECT_EQ(heard, Lines());
    KW::remove(loading);
    KW::remove(loading);
    advance(0.5f); // otherwise, the next tap would be ignored as a double tap
    tap({360, 640});
    EXPECT_EQ(heard, Lines{"below"});
}

TEST_F(CommonViewsTest, EveryGameHasAToyThatPlaysMeanwhile)
{
    for (const auto& [id, game] : Game::all()) {
        Platform::gameId = id;
        Loading* loading = Loading::show("Connection lost");
        const auto* toy = loading->find("toy");
        EXPECT_GT(toy->childCount(), 2u) << game.name;
        const Node* call = toy->find("near");
        ASSERT_TRUE(call) << game.name;
        advance(0.5f);
        EXPECT_EQ(call->opacity(), 0) << game.name << ": nothing is wrong yet";
        loading->callOut();
        advance(0.5f);
        EXPECT_EQ(call->opacity(), 255) << game.name;
        loading->remove();
    }
}

// ---- Leaving

/// A scene that may decide by itself what happens when the player leaves.
class SomeScene : public ViewBase {
public:
    bool decides = false;

    bool onEndToQelFunc() override { return decides; }
};

class ExitFlowTest : public CommonViewsTest {
protected:
    SomeScene& open()
    {
        Views::replace("app.product.Some", [](const GameEntryArgs&) { return std::make_unique<SomeScene>(); });
        auto* scene = app->enterScene("Some");
        advance(0);
        return dynamic_cast<SomeScene&>(*scene);
    }
    bool asked() const { return shown<AlertView>() != nullptr; }
};

TEST_F(ExitFlowTest, TheBackKeyAsksAndClosesTheQuestion)
{
    struct Case {
        std::string name;
        bool decides, question;
    };
    const Case cases[] = {{"hall", false, true}, {"match", true, false}};
    for (const Case& c : cases) {
        SomeScene& scene = open();
        scene.decides = c.decides;
        for (bool open : {true, false, true}) {
            stage.keyReleased(Key::Back);
            advance(0);
            EXPECT_EQ(asked(), open && c.question) << c.name;
        }
    }
}

TEST_F(ExitFlowTest, YesLeavesTheClient)
{
    open();
    NOT_ALERT_EXIT = 1;
    stage.keyReleased(Key::Back);
    EXPECT_FALSE(asked());
    endToQelHallHandle();
    EXPECT_FALSE(stage.ended());
    NOT_ALERT_EXIT = 0;
    stage.keyReleased(Key::Back);
    advance(0.5f);
    press("btn_sure");
    advance(0.1f);
    EXPECT_TRUE(stage.ended());
}

// ---- Logs

TEST_F(ExitFlowTest, ErrorsAreWrittenOnlyIntoAFileThatIsThere)
{
    TemporaryFiles files;
    addSystemErrorLog("first");
    addSystemLogLudo();
    EXPECT_FALSE(Files::exists("ErrorLog.xml"));
    EXPECT_FALSE(Files::exists("zlog/baloot/SystemLog_0.xml"));
    files.write("ErrorLog.xml", "");
    files.write("zlog/baloot/x", "");
    {
        StandInHost phone(StandInHost::Android);
        addSystemErrorLog("on a phone");
    }
    addSystemErrorLog("second");
    const std::string log = Files::read("ErrorLog.xml").value_or("");
    EXPECT_EQ(log.substr(std::min<size_t>(19, log.size())), "\nsecond\n");
    logIn();
    addSystemLogLudo();
    EXPECT_TRUE(Files::exists("zlog/baloot/SystemLog_7001.xml"));
}

TEST_F(ExitFlowTest, TheLogOnTheScreenKeepsTheLastLines)
{
    SomeScene& scene = open();
    EXPECT_FALSE(ScreenLog::add("off"));
    ScreenLog::isOn = true;
    Preferences::setFlag("isQuillon", true);
    for (int line = 1; line <= 59; ++line)
        EXPECT_TRUE(ScreenLog::add(std::to_string(line)));
    EXPECT_FALSE(scene.autoScroll);
    Preferences::remove("isQuillon");
    ScreenLog::add("60");
    ASSERT_TRUE(scene.autoScroll);
    EXPECT_EQ(scene.autoScroll->getTTF().text().substr(0, 6), "60\n59\n");
    EXPECT_EQ(ScreenLog::lines.size(), 51u);
    EXPECT_EQ(ScreenLog::lines.front(), "10");
    ScreenLog::isOn = false;
    ScreenLog::lines.clear();
}

// ---- The talk button

class TalkButtonTest : public ExitFlowTest {
protected:
    TalkButtonTest() { app->gameUser = std::make_shared<BaseUser>(1, 2, "session"); }

    void hold(float seconds)
    {
        GlobalSoundClickHandle(TouchPhase::Press);
        advance(seconds);
    }
    bool recording() const { return shown<ChatGameSoundView>() != nullptr; }
};

TEST_F(TalkButtonTest, HoldingRecordsAndATapDoesNot)
{
    SomeScene& scene = open();
    hold(0.1f);
    GlobalSoundClickHandle(TouchPhase::Release);
    EXPECT_EQ(messages(), std::vector<std::string>{"Hold to talk"});
    advance(1);
    EXPECT_FALSE(recording());

    hold(12.3f);
    GlobalSoundClickHandle(TouchPhase::Move);
    ASSERT_TRUE(recording());
    EXPECT_TRUE(shown<ChatGameSoundView>()->search([](const Node& node) {
        auto* label = dynamic_cast<const Label*>(&node);
        return label && label->text() == "12\"";
    }));
    GlobalSoundClickHandle(TouchPhase::Cancel);
    EXPECT_FALSE(recording());

    hold(0.5f);
    EXPECT_FALSE(recording()) << "too soon after the last one";
    GlobalSoundClickHandle(TouchPhase::Release);
    scene.soundTime -= 1;
    hold(0.5f);
    EXPECT_TRUE(recording());
}

TEST_F(TalkButtonTest, TheEndOfTheSceneCountsAsLettingGo)
{
    StandInHost phone(StandInHost::Ios);
    open();
    hold(0.3f);
    phone.answer({{"code", 1}});
    open();
    advance(0);
    EXPECT_EQ(phone.lastCall, "stopRecordAudio {}");
}

TEST_F(TalkButtonTest, ATripToTheBackgroundCountsAsLettingGo)
{
    StandInHost phone(StandInHost::Ios);
    open();
    hold(0.3f);
    phone.answer({{"code", 1}});
    ASSERT_TRUE(recording());
    qelGlobalfunctionOnPause();
    EXPECT_FALSE(recording());
    EXPECT_EQ(phone.lastCall, "stopRecordAudio {}");
    qelGlobalfunctionOnResume();
    phone.lastCall.clear();
    qelGlobalfunctionOnPause();
    EXPECT_EQ(phone.lastCall, "") << "nothing is held";
    qelGlobalfunctionOnResume();
}

TEST_F(TalkButtonTest, AnAnswerAfterTheReleaseShowsNothing)
{
    StandInHost phone(StandInHost::Ios);
    open();
    hold(0.3f);
    EXPECT_EQ(phone.lastCall, R"(startRecordAudio {"members":"[]","roomId":0} scriptHandler)");
    phone.answer({{"code", 0}});
    EXPECT_FALSE(recording());
    phone.answer({{"code", 1}});
    EXPECT_TRUE(recording());
    advance(61);
    EXPECT_EQ(phone.lastCall, "stopRecordAudio {}") << "a minute is the most";
    GlobalSoundClickHandle(TouchPhase::Release);

    dynamic_cast<SomeScene*>(app->getRunningScene())->soundTime = 0;
    hold(0.3f);
    const HostReply late = phone.later();
    GlobalSoundClickHandle(TouchPhase::Release);
    late({{"code", 1}});
    EXPECT_FALSE(recording());
}

} // namespace
