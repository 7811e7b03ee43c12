#include "app/StartUp.h"
#include "app/CommandLine.h"
#include "app/ErrorReporter.h"
#include "engine/io/Hash.h"
#include "engine/ui/Button.h"
#include "packages/mvc/Views.h"
#include "server/lobby/Halls.h"
#include "tests/support/AppTest.h"
#include "tests/support/StandInHost.h"
#include "update/Manifest.h"

namespace {

class StartUpTest : public AppTest {
protected:
    // Begins without an application, so that a test can tell whether and when startUp() makes one.
    StartUpTest() { app.reset(); }
};

TEST_F(StartUpTest, ANumberOrPathThatIsTakenStopsTheStart)
{
    EXPECT_THROW(Game::add({GAME_LUDO_ID, "toy"}), std::logic_error);
    // This game brings a number of its own but takes Spy's place for its button, so the place is
    // what clashes. The hall and the view path below repeat taken values in the same way.
    Game game{900, "toy"};
    game.button.place = Game::find(GAME_SPY_ID)->button.place;
    EXPECT_THROW(Game::add(game), std::logic_error);
    EXPECT_THROW(server::addHalls(GAME_SPY_ID, {{server::kLudoTeamHall, 500}}), std::logic_error);
    EXPECT_THROW(Views::add(Views::paths().front(), nullptr), std::logic_error);
}

// Runs its tests once for each kind of phone, which the parameter hands to the StandInHost.
class StartOnAPhone : public StartUpTest, public testing::WithParamInterface<StandInHost::Phone> {};

TEST_P(StartOnAPhone, TheHostSaysWhatToOpen)
{
    struct Case {
        json start;
        int gameId;
        std::string language;
        json activity;
        Size design;
    };
    const Size portrait{720, 1280}, landscape{1280, 720};
    // The cases vary form as well as content: a number may come as text, and params and activity
    // as objects or as JSON text. A missing language becomes "en", a missing activity an empty
    // text. Orientation 2 gives the landscape design; 1, or none at all, gives portrait.
    const Case cases[] = {
        {{{"gameId", 3}, {"language", "ar"}, {"activity", ""}}, 3, "ar", "", portrait},
        {{{"gameId", "2"}, {"language", "cn"}, {"activity", "{\"id\":7}"}, {"params", ""}},
         2,
         "cn",
         {{"id", 7}},
         portrait},
        {{{"gameId", 5}, {"params", {{"orientation", "2"}}}, {"activity", {{"id", 8}}}},
         5,
         "en",
         {{"id", 8}},
         landscape},
        {{{"gameId", 1}, {"params", "{\"orientation\":1}"}}, 1, "en", "", portrait},
    };
    for (const Case& expected : cases) {
        SCOPED_TRACE(expected.start.dump());
        // Without this, the second case would leave its "cn" behind for the third, which names no
        // language and expects "en".
        resetGlobals();
        StandInHost host(GetParam());
        // A window of the same proportions as the design lets the stage take exactly that size;
        // other proportions would change its height.
        stage.setWindow(expected.design);
        startUp();
        // Searching backwards from position 0 can match only at the start, so this asks whether
        // the call begins with "gameStart".
        EXPECT_EQ(host.lastCall.rfind("gameStart", 0), 0u) << host.lastCall;
        host.answer(expected.start);
        EXPECT_EQ(cur_gameId, expected.gameId);
        EXPECT_EQ(PLATFORM_LANGUAGE, expected.language);
        EXPECT_EQ(platform_activity, expected.activity);
        EXPECT_EQ(stage.size(), expected.design);
        app.reset();
    }
}

INSTANTIATE_TEST_SUITE_P(, StartOnAPhone, testing::Values(StandInHost::Android, StandInHost::Ios),
                         [](const auto& phone) { return phone.param == StandInHost::Android ? "Android" : "Ios"; });

TEST_F(StartUpTest, AHostThatAnswersTwiceStartsOneClient)
{
    StandInHost host(StandInHost::Ios);
    startUp();
    // Holds the reply back, so that the test can give the same answer twice. The second must leave
    // the first client in place.
    const HostReply start = host.later();
    start({{"gameId", 2}});
    const MyApp* first = app.get();
    start({{"gameId", 2}});
    EXPECT_EQ(app.get(), first);
}

TEST_F(StartUpTest, QuestionsAndMistakesAreAnsweredAtOnce)
{
    // The code is what the program should end with: 0 after a question, 2 after a mistake, and
    // none when the start should go on.
    const std::pair<std::vector<std::string>, std::optional<int>> cases[] = {
        {{}, std::nullopt},
        {{"--server", "--help"}, 2}, // "--server" needs a number
        {{"--server", "1", "--help"}, 0},
        {{"--sever", "1"}, 2},
        {{"--server"}, 2},
    };
    for (auto [words, code] : cases) {
        // The first entry stands where the program's own name would be, so the words count from
        // index 1. They are copies because argv needs writable characters, and they must outlive
        // the reading.
        std::vector<char*> arguments{nullptr};
        for (std::string& word : words)
            arguments.push_back(word.data());
        CommandLine line;
        EXPECT_EQ(line.read(int(arguments.size()), arguments.data()), code) << Json::encode(words);
        // The only case with three words is also the only one that gives the server a number.
        EXPECT_EQ(line.server, words.size() == 3);
    }
}

TEST_F(StartUpTest, ScreensThatAreNearlySquareShowTheWholeWidth)
{
    // The width stays at 1280 and the height follows the window: 1340 by 1000 has the ratio 1.34,
    // so 1280 / 1.34 makes about 955 instead of 720.
    for (auto [width, height, visible] : {std::tuple{1600.0f, 900.0f, Size{1280, 720}},
                                          {1340.0f, 1000.0f, Size{1280, 1280 / 1.34f}},
                                          {1024.0f, 768.0f, Size{1280, 960}}}) {
        stage.setWindow({width, height});
        chooseDesign(2);
        EXPECT_NEAR(stage.size().width, visible.width, 0.01);
        EXPECT_NEAR(stage.size().height, visible.height, 0.01);
    }
}

TEST_F(StartUpTest, TheDesktopOpensTheUpdateOrTheLoginAtOnce)
{
    startUp();
    advance(0.1f);
    ASSERT_TRUE(app);
    EXPECT_EQ(AppBase::getRunningScene()->sceneName, "LoginSceneWin");

    // The second start runs in product mode, where the update comes first: its scene is open and
    // there is no application yet.
    app.reset();
    config.PRODUCT_MODE = true;
    startUp();
    advance(0.1f);
    EXPECT_FALSE(app);
    EXPECT_EQ(stage.scene()->name(), "update");
}

TEST_F(StartUpTest, TheApplicationFindsWhatTheLastUpdateHasBrought)
{
    const std::string text = "a newer hint";
    Files::write("res/project.manifest", Manifest{"own"}.text());
    // An updated file is stored under the hash of its content. The manifest written next maps its
    // real name to that hash and its size.
    Files::write("update/files/" + sha256(text), text);
    Files::write("update/project.manifest",
                 Manifest{"9", "", {{"hint.txt", {sha256(text), text.size()}}}, "own"}.text());
    EXPECT_FALSE(Files::exists("hint.txt"));
    startApplication();
    EXPECT_EQ(Files::read("res/hint.txt"), text);
    // The stored content is still there, but without the manifest nothing leads from hint.txt to
    // it, so the next start no longer finds the file.
    Files::remove("update/project.manifest");
    startApplication();
    EXPECT_FALSE(Files::exists("hint.txt"));
}

TEST_F(StartUpTest, FacesOfEarlierRunsAreGone)
{
    // Only a picture named by a bare number counts as a face. The other two names each differ in
    // one respect, the letters in front or the ending, and must stay.
    for (const char* name : {"7001.png", "share7.png", "7001.json"})
        Files::write(name, "kept");
    startApplication();
    EXPECT_FALSE(Files::exists("7001.png"));
    EXPECT_TRUE(Files::exists("share7.png") && Files::exists("7001.json"));
}

class ErrorReporterTest : public AppTest {
protected:
    // Makes a button that throws when tapped; the lambda keeps its own copy of the message. Each
    // trap sits at the same spot, so a test removes the old one before it taps the next.
    Button* trap(const std::string& message)
    {
        auto* button = scene->add<Button>();
        button->setSize({100, 100});
        button->setPosition(100, 100);
        button->onClick = [=] { throw std::runtime_error(message); };
        return button;
    }
    // Lets a moment pass before counting, so that a report still on its way is included.
    size_t reports()
    {
        advance(0.1f);
        return server.requests().size();
    }
};

TEST_F(ErrorReporterTest, APhoneReportsEachErrorOnceAndTheClientGoesOn)
{
    StandInHost host(StandInHost::Android);
    installErrorReporter();
    Button* first = trap("the board is upside down");
    tap(first);
    // The same error again must send nothing. The count of two at the end, after a different
    // error, proves it.
    tap(first);
    const json report = sent();
    EXPECT_EQ(report["protocolNo"], 2000);
    const std::string text = report["requestData"]["msg"];
    // The message comes first on a line of its own, followed by a trace that names the touch
    // handling the exception passed through.
    EXPECT_EQ(text.rfind("the board is upside down\n", 0), 0u) << text;
    EXPECT_NE(text.find("TouchDispatcher::ended"), std::string::npos) << text;
    first->remove();
    tap(trap("another one"));
    ASSERT_TRUE(wait([&] { return server.requests().size() >= 2; }));
    EXPECT_EQ(reports(), 2u);
}

TEST_F(ErrorReporterTest, TheDesktopWritesItsErrorLogWhenThereIsOne)
{
    installErrorReporter();
    // A log left by an earlier run would count as permission to write. The reporter fills an
    // existing file but does not create one.
    Files::remove("ErrorLog.xml");
    tap(trap("unseen"));
    EXPECT_FALSE(Files::exists("ErrorLog.xml"));
    Files::write("ErrorLog.xml", "");
    scene->removeChildren();
    tap(trap("seen"));
    EXPECT_NE(Files::read("ErrorLog.xml").value_or("").find("seen\n"), std::string::npos);
    EXPECT_EQ(reports(), 0u);
    Files::remove("ErrorLog.xml");
}

} // namespace
