#include "app/product/yahtzee/views/guide/YahtzeeGuide.h"
#include "app/Call.h"
#include "app/product/yahtzee/config/YahtzeeConfigHelp.h"
#include "app/product/yahtzee/views/guaguaka/Foil.h"
#include "app/product/yahtzee/views/hall/PetStage.h"
#include "app/product/yahtzee/views/openingAnimation/YahtzeeOpeningAnimation.h"
#include "app/utils/views/common/RotateChooseView.h"
#include "app/utils/views/lobby/LevelUp.h"
#include "engine/layout/LayoutFile.h"
#include "engine/render/PictureReader.h"
#include "engine/render/Pictures.h"
#include "engine/scene/TouchDispatcher.h"
#include "support/DiceHallTest.h"
#include "support/LessonTest.h"
#include "support/YahtzeeFinger.h"

namespace yahtzee {

namespace {

class YahtzeeGuideTest : public LessonTest<DiceHallTest> {
protected:
    static constexpr int kMegaTicket = 1002;

    void comeBackAfter(int points)
    {
        account().guide[GAME_YAHTZEE_ID] = points;
        logInAs("layla", GAME_YAHTZEE_ID);
        enterHall();
    }
    static int point() { return app->userData->getGuide(); }
    bool isShown(int step) const { return point() == step && wanted(); }
    /// Where the lesson wants a touch now. In the first match, a touch anywhere leads from one text to the next.
    std::optional<Vec2> wanted() const override
    {
        return isIn("YahtzeeGameScene") ? YahtzeeFinger::next(running()).value_or(Vec2{5, 5}) : LessonTest::wanted();
    }
    int reported() { return account().guide[GAME_YAHTZEE_ID]; }

    void follow(int step)
    {
        ASSERT_TRUE(wait([=] { return isShown(step); })) << step << " does not come after " << point();
        advance(1);
        ASSERT_NO_FATAL_FAILURE(disturb());
        advance(1);
        if (const std::optional<Vec2> place = wanted(); place && point() == step)
            tap(*place);
        stage.advance(0.7f); // one long frame, as on a slow device
    }
    void playFirstMatch()
    {
        ASSERT_TRUE(wait([] { return isIn("YahtzeeGameScene"); }));
        for (int step = 0; step < 6000 && !running().find("sp_confirm"); ++step) {
            if (step % 20 == 0)
                ASSERT_NO_FATAL_FAILURE(disturb());
            tap(wanted().value());
            stage.advance(0.1f);
        }
        ASSERT_TRUE(running().find("sp_confirm"));
        advance(4);
        EXPECT_TRUE(wait([this] { return reported() == YahtzeeGuide::FirstStage; }))
            << "the player need not play it again";
        press("sp_confirm");
    }
    void scratch()
    {
        ASSERT_TRUE(wait([this] { return isShown(YahtzeeGuide::Scratch); }));
        advance(1);
        ASSERT_NO_FATAL_FAILURE(disturb());
        constexpr float kRim = 15;
        const Node& area = *shown<Foil>();
        for (float height = 20; height < area.size().height; height += 40)
            drag(area.toScreen({-kRim, height}), area.toScreen({area.size().width + kRim, height}));
        ASSERT_TRUE(wait([] { return running().find("btn_confirm"); }));
        advance(1);
        press("btn_confirm");
    }
};

TEST_F(YahtzeeGuideTest, ANewPlayerIsLedFromTheStoryToTheFirstPet)
{
    using Guide = YahtzeeGuide;
    comeBackAfter(0);
    ASSERT_TRUE(shown<YahtzeeOpeningAnimation>());
    advance(13);
    for (int point : {Guide::Welcome, Guide::Campaign, Guide::Road, Guide::Gift, Guide::LeaveRoad, Guide::SeasonClock,
                      Guide::FirstRealm, Guide::FirstStage})
        ASSERT_NO_FATAL_FAILURE(follow(point));
    ASSERT_NO_FATAL_FAILURE(playFirstMatch());
    for (int point : {Guide::Cards, Guide::Friends, Guide::Battle, Guide::ToCards, Guide::MegaCard})
        ASSERT_NO_FATAL_FAILURE(follow(point));
    ASSERT_NO_FATAL_FAILURE(scratch());
    ASSERT_NO_FATAL_FAILURE(follow(Guide::NewPet));
    ASSERT_NO_FATAL_FAILURE(follow(Guide::TakePet));
    ASSERT_NO_FATAL_FAILURE(follow(Guide::Farewell));
    EXPECT_TRUE(wait([this] { return account().petId == PetStage::kPebble; }));
    EXPECT_TRUE(wait([] { return shown<LevelUp>(); })) << "the level reached on the way";
    EXPECT_EQ(reported(), Guide::Farewell - 1);
    EXPECT_GT(account().campaignScore, 200) << "the match has brought the player on";
    EXPECT_TRUE(shown<RotateChooseView>()->canTurn);
    logInAs("layla", GAME_YAHTZEE_ID);
    EXPECT_FALSE(app->userData->isGuide());
}

/// Once its pictures are there, a card turns to the player: it grows from a thin edge to its full width.
TEST_F(YahtzeeGuideTest, TheHintAtACardWaitsUntilTheCardHasTurnedUp)
{
    LayoutFile::releaseAll(); // drops what the test before has loaded
    Pictures::releaseAll();
    comeBackAfter(YahtzeeGuide::ToCards);
    ASSERT_TRUE(wait([this] { return isShown(YahtzeeGuide::ToCards); }));
    advance(1);
    PictureReader::pace = PictureReader::Pace::Told;
    tap(*wanted());
    advance(1);
    PictureReader::finishReading();
    PictureReader::pace = PictureReader::Pace::AtOnce;
    ASSERT_TRUE(wait([this] { return isShown(YahtzeeGuide::MegaCard); }));
    advance(1);
    const auto* hint = dynamic_cast<const GuideOverlay*>(GuideController::shown());
    ASSERT_TRUE(hint);
    EXPECT_GT(hint->hole().width, TouchDispatcher::kFinger);
}

TEST_F(YahtzeeGuideTest, WhoIsCalledToATableThatHasGoneIsTaughtInstead)
{
    for (const int room : {1, 0}) {
        Call::current.isBattle = true;
        Call::current.roomId = room;
        account().gold = 0; // too little for a battle, which would begin instead of the lesson
        comeBackAfter(1);
        EXPECT_TRUE(wait([this] {
            if (Cover* top = Cover::top(); top && !top->isHint())
                top->onBack(); // closes the messages about the table and the gold
            return isShown(YahtzeeGuide::Campaign);
        })) << room;
    }
}

/// After an early tap on PLAY, the player wins the first match before the lesson points to it.
TEST_F(YahtzeeGuideTest, TheFirstMatchIsWonOnce)
{
    comeBackAfter(1);
    app->userData->setGuide(YahtzeeGuide::FirstRealm);
    GameEntryArgs args;
    args.isGuide = true;
    app->open("yahtzee/views/YahtzeeGameScene", args);
    ASSERT_NO_FATAL_FAILURE(playFirstMatch());
    EXPECT_TRUE(wait([this] { return isShown(YahtzeeGuide::Cards); })) << point();
}

TEST_F(YahtzeeGuideTest, TheFirstMatchPointsAtTheDiceInAnotherWindow)
{
    GameEntryArgs args;
    args.isGuide = true;
    app->open("yahtzee/views/YahtzeeGameScene", args);
    advance(2);
    const Board& board = *shown<Board>();
    tap(&board.buttons().getRoll());
    advance(4);
    stage.setWindow({1536, 2048});
    advance(0.1f);
    std::set<long> arrows;
    for (const Node* child : running().find("hints")->children())
        if (dynamic_cast<const Sprite*>(child))
            arrows.insert(std::lround(child->position().x));
    std::set<long> dice;
    for (int fives : {0, 3})
        dice.insert(std::lround(middleOf(board.dice().getBox(fives)).x));
    EXPECT_EQ(arrows, dice);
}

TEST_F(YahtzeeGuideTest, WhoComesBackContinuesTheLesson)
{
    struct Case {
        int seen, shown, reported;
    };
    for (const Case& each : {Case{1, YahtzeeGuide::Campaign, 1},
                             {7, YahtzeeGuide::Campaign, 1},
                             {8, YahtzeeGuide::Cards, 10},
                             {12, YahtzeeGuide::Battle, 12},
                             {14, YahtzeeGuide::ToCards, 13}}) {
        comeBackAfter(each.seen);
        EXPECT_TRUE(isShown(each.shown)) << each.seen;
        EXPECT_TRUE(wait([&] { return reported() == each.reported; })) << each.seen;
    }
    for (int pet : {5002, 5003, 5004, 5005, 5007, 5008, PetStage::kPebble})
        account().give(pet, 1);
    comeBackAfter(16);
    ASSERT_NO_FATAL_FAILURE(follow(YahtzeeGuide::NewPet)) << "among so many";
    EXPECT_TRUE(isShown(YahtzeeGuide::TakePet));
}

/// When the server refuses what the lesson needs, the lesson must end, since it keeps parts of the game closed.
TEST_F(YahtzeeGuideTest, ALessonThatTheServerHasBrokenOffIsOverInTheHall)
{
    comeBackAfter(13);
    ASSERT_NO_FATAL_FAILURE(follow(YahtzeeGuide::ToCards));
    dev->trouble.answers = server::Trouble::Refused;
    ASSERT_NO_FATAL_FAILURE(follow(YahtzeeGuide::MegaCard));
    ASSERT_TRUE(wait([this] { return !messages().empty(); }));
    dev->trouble.answers = server::Trouble::Right;
    advance(1);
    press("btn_back");
    EXPECT_FALSE(app->userData->isGuide());
}

/// A lesson that points to something impossible must end, since it would let the player touch nothing else.
TEST_F(YahtzeeGuideTest, NobodyIsLedToWhatTheyCannotDo)
{
    const auto isOver = [this] {
        return !app->userData->isGuide() && !GuideController::shown() &&
               wait([this] { return reported() == YahtzeeGuide::Farewell; });
    };
    account().items.erase(kMegaTicket);
    comeBackAfter(12);
    follow(YahtzeeGuide::Battle);
    EXPECT_TRUE(isOver()) << "there is no card to scratch";
    comeBackAfter(16);
    EXPECT_TRUE(isOver()) << "the card has brought something else";
    account().realms.clear();
    comeBackAfter(1);
    EXPECT_TRUE(isOver()) << "the campaign is closed";
    account().setLevel(GAME_YAHTZEE_ID, 3);
    comeBackAfter(0);
    EXPECT_TRUE(isOver()) << "the player knows the game";
}

} // namespace

} // namespace yahtzee
