/*
 * Plays animation files on puppets, moves the time of the stage by known amounts and checks where
 * the parts stand and what the handler is told. The fixture writes the file of one puppet, which
 * the tests share unless they write their own. Its tracks work on the pose the file gives:
 * positions and angles are added to it, scales multiply it. Handler calls are kept as text with
 * the time in tenths of a second, so one comparison covers their order, number and moment.
 */
#include "engine/layout/Puppet.h"
#include "engine/nodes/Sprite.h"
#include "support/Eventually.h"
#include "support/StageTest.h"
#include "support/TemporaryFiles.h"

namespace {

using Lines = std::vector<std::string>;

class PuppetTest : public StageTest {
protected:
    PuppetTest()
    {
        files.write("animate/game/pet.xml", R"(
            <Animation width="200" height="100">
                <Sprite name="body" x="50%" y="10" scale="2" rotation="5">
                    <Sprite name="eye" x="3"/>
                </Sprite>
                <Sprite name="eye" x="7"/>
                <Movement name="idle" seconds="1" loop="true">
                    <Track part="body" y="0:0 0.5:20 1:0" scaleY="0:1 0.5:1.5" rotation="0:0 1:90"/>
                </Movement>
                <Movement name="win" seconds="0.5">
                    <Track part="eye" x="0:0 0.5:10" opacity="0:0 0.5:200"/>
                    <Track part="body" color="0:#000000 0.5:#ffffff"/>
                </Movement>
                <Movement><Track part="body" x="0:0 0.25:8"/></Movement>
            </Animation>)");
    }
    ~PuppetTest() override { Puppet::unload("pet"); }

    void writeSheet(const std::string& name, const std::string& frame)
    {
        files.write(name + ".json", R"({"frames": {")" + frame + R"(": {"area": [0, 0, 4, 4]}}})");
        Image(4, 4).savePng(name + ".png");
    }

    Puppet* show() { return scene->add<Puppet>("game_sd/animate/pet/pet.ExportJson"); }

    void listenTo(Puppet* puppet)
    {
        puppet->setHandler([this](Puppet&, Puppet::Moment moment, const std::string& movement) {
            const char* names[] = {"start ", "end ", "turn "};
            // The names above stand in the order of Puppet::Moment, which serves as their index.
            // The 0.01 keeps a time summed from frames, such as 0.49999, from being cut to 4
            // instead of 5.
            int tenths = int(stage.time() * 10 + 0.01);
            heard.push_back(names[int(moment)] + movement + " " + std::to_string(tenths));
        });
    }

    TemporaryFiles files;
    Lines heard;
};

TEST_F(PuppetTest, StandsAsItsFileSaysUntilItPlays)
{
    Puppet* pet = show();
    Node* body = pet->child("body");
    advance(1);
    EXPECT_EQ(pet->size(), (Size{200, 100}));
    EXPECT_EQ(pet->anchor(), (Vec2{0.5f, 0.5f}));
    EXPECT_EQ(body->position(), (Vec2{100, 10}));
    EXPECT_EQ(body->scaleX(), 2);

    pet->play("idle");
    advance(0.5f);
    // Half way through idle the track adds 20 to the y of 10, multiplies the scale of 2 by 1.5 and
    // adds 45 to the rotation of 5.
    EXPECT_NEAR(body->position().y, 30, 1e-3);
    EXPECT_NEAR(body->scaleY(), 3, 1e-3);
    EXPECT_NEAR(body->rotation(), 50, 1e-3);
    advance(0.25f);
    EXPECT_NEAR(body->position().y, 20, 1e-3);
    advance(1);
    EXPECT_NEAR(body->position().y, 20, 1e-3) << "the second turn";
}

TEST_F(PuppetTest, MovementsReplaceEachOtherOnATrackAndAddUpOnSeveral)
{
    Puppet* pet = show();
    Node *body = pet->child("body"), *eye = body->child("eye"), *other = pet->child("eye");
    pet->play("idle");
    // Track 1 runs beside the default one. After 0.25 s idle has added 10 to y, while win has
    // moved both eyes by half of its 10: from 3 to 8 and from 7 to 12.
    pet->play("win", Puppet::Loop::AsWritten, 1);
    advance(0.25f);
    EXPECT_NEAR(body->position().y, 20, 1e-3);
    EXPECT_NEAR(body->color().r, 128, 1);
    EXPECT_NEAR(eye->position().x, 8, 1e-3);
    EXPECT_NEAR(other->position().x, 12, 1e-3) << "all parts of this name move";
    EXPECT_NEAR(other->opacity(), 100, 1e-3);
    advance(1);
    EXPECT_NEAR(other->position().x, 17, 1e-3) << "the last pose stays";

    pet->play(3, Puppet::Loop::Once, 1);
    // Whatever replaces win on its track takes back its changes at once, before any time passes.
    EXPECT_NEAR(other->position().x, 7, 1e-3);
    EXPECT_EQ(other->opacity(), 255);
    pet->play("win");
    EXPECT_NEAR(body->position().y, 10, 1e-3);
}

TEST_F(PuppetTest, TellsOfStartsEndsAndTurnsOnce)
{
    Puppet* pet = show();
    pet->play("win");
    listenTo(pet); // comes too late to hear of the start
    advance(1);
    EXPECT_EQ(heard, (Lines{"end win 5"}));
    heard.clear();

    pet->setSpeed(2);
    pet->play("idle");
    // At double speed a turn of idle takes 0.5 s. Further down, Once overrules the loop in the
    // file and brings an end at 2.5 s, and Forever makes win turn every 0.5 s although the file
    // lets it end.
    advance(1);
    pet->play("idle", Puppet::Loop::Once);
    advance(1);
    pet->setSpeed(1);
    pet->play("win", Puppet::Loop::Forever);
    advance(1);
    EXPECT_EQ(heard, (Lines{"start idle 10", "turn idle 15", "turn idle 20", "start idle 20", "end idle 25",
                            "start win 30", "turn win 35", "turn win 40"}));
}

TEST_F(PuppetTest, IsNotStartedBeforeItComesOnStage)
{
    auto pet = std::make_unique<Puppet>("animate/game/pet");
    pet->play("win");
    advance(3);
    listenTo(pet.get());
    scene->add(std::move(pet));
    advance(1);
    // The 3 s off stage do not count, so win ends 0.5 s after the puppet is added. No start is
    // heard, as that belonged to the call of play, before there was a handler.
    EXPECT_EQ(heard, (Lines{"end win 35"}));
}

TEST_F(PuppetTest, MissingMovementsAndFilesAreOverAtOnce)
{
    testing::internal::CaptureStderr();
    for (Puppet* puppet : {show(), scene->add<Puppet>("animate/game/nobody.skel")}) {
        // The end comes with the next step and not within play, so a handler set afterwards still
        // hears it. Forever does not keep a missing movement going.
        puppet->play("dance", Puppet::Loop::Forever);
        listenTo(puppet);
        advance(1);
    }
    EXPECT_EQ(heard, (Lines{"end dance 0", "end dance 10"}));
    std::string log = testing::internal::GetCapturedStderr();
    EXPECT_NE(log.find("animate/game/pet.xml has no movement \"dance\""), std::string::npos) << log;
    EXPECT_NE(log.find("animate/game/nobody.xml: there is no such file"), std::string::npos) << log;
}

TEST_F(PuppetTest, TheHandlerMayPlayOnReplaceItselfAndRemoveThePuppet)
{
    Puppet* pet = show();
    int calls = 0;
    pet->setHandler([&](Puppet& self, Puppet::Moment, const std::string&) {
        ++calls;
        self.play("win"); // this start is not reported to the handler
    });
    // The handler is called once for this start and once for each end, at 0.5, 1.0 and 1.5 s. If
    // it also heard of the starts it makes itself, it would call itself without end.
    pet->play("win");
    advance(1.6f);
    EXPECT_EQ(calls, 4);

    std::string kept(100, 'x');
    // The handler drops itself and its puppet and then reads a string from its own closure. The
    // closure must therefore live until the call returns.
    pet->setHandler([&, kept](Puppet& self, Puppet::Moment, const std::string&) {
        self.setHandler(nullptr);
        self.remove();
        calls = int(kept.size());
    });
    advance(1);
    EXPECT_EQ(calls, 100);
    EXPECT_EQ(scene->childCount(), 0u);
}

TEST_F(PuppetTest, ColourAndOpacityReachTheParts)
{
    Puppet* pet = show();
    Node *body = pet->child("body"), *eye = body->child("eye");
    pet->setColor({180, 100, 0});
    EXPECT_EQ(eye->color(), Color(180, 100, 0));
    pet->play("win");
    EXPECT_EQ(body->color(), Color::black());
    advance(1);
    // The track ends in white, and white times the colour of the puppet is that colour. Its black
    // at the start had hidden it.
    EXPECT_EQ(body->color(), Color(180, 100, 0));
    EXPECT_TRUE(pet->cascadesOpacity());
}

TEST_F(PuppetTest, AnAnimationCanTakeOverTheMovementsOfAnother)
{
    files.write("animate/game/bird.xml", R"(
        <Use animation="game/pet" width="50">
            <Sprite name="beak"/>
            <Movement name="win"><Track part="beak" y="0:0 1:5"/></Movement>
        </Use>)");
    Puppet* bird = scene->add<Puppet>("animate/game/bird");
    EXPECT_EQ(bird->size(), (Size{50, 100}));
    bird->play("idle");
    bird->play("win", Puppet::Loop::AsWritten, 1);
    advance(0.5f);
    EXPECT_NEAR(bird->child("body")->position().y, 30, 1e-3);
    EXPECT_NEAR(bird->child("beak")->position().y, 2.5f, 1e-3);
    // The win of pet would have moved this eye to 17 by now. The movement of the same name in bird
    // takes its place.
    EXPECT_EQ(bird->child("eye")->position().x, 7) << "the other file's win";
    Puppet::unload("bird");
}

TEST_F(PuppetTest, APuppetKeepsItsSheetWhenTheFileHasGone)
{
    writeSheet("game/stars", "star.png");
    files.write("animate/game/star.xml", R"(<Animation sheet="game/stars"><Sprite name="star" picture="#star.png"/>
        <Movement name="go"><Track part="star" x="0:0 1:10"/></Movement></Animation>)");
    Puppet* star = scene->add<Puppet>("animate/game/star/star.skel");
    star->play("go");
    EXPECT_NE(star->find<Sprite>("star")->frame(), nullptr);
    Puppet::unload("animate/game/star/star.skel");
    // Unloading gives up the animation, but the puppet on stage still holds the sheet it draws
    // from and plays on.
    EXPECT_TRUE(Pictures::sheetLoaded("game/stars"));
    advance(1);
    EXPECT_EQ(star->child("star")->position().x, 10);
}

TEST_F(PuppetTest, LoadingInTheBackgroundEndsOnStageAlsoWhenThereIsNothingToLoad)
{
    writeSheet("game/stars", "star.png");
    files.write("animate/game/star.xml", R"(<Animation sheet="game/stars"/>)");
    testing::internal::CaptureStderr();
    for (auto [name, loads] : {std::pair("star", true), std::pair("star", true), std::pair("nobody", false)}) {
        std::optional<bool> loaded;
        // The answer comes in a later step of the stage, also when the animation is already loaded
        // or missing. An empty optional means no answer yet, which differs from false. The
        // callback writes to this local variable, so the round must wait for it.
        Puppet::loadInBackground(std::string("animate/game/") + name, [&](bool success) { loaded = success; });
        EXPECT_FALSE(loaded) << "calls back within the call";
        EXPECT_TRUE(eventually([&] {
            advance(0);
            return loaded.has_value();
        }));
        EXPECT_EQ(loaded, loads);
        EXPECT_EQ(Pictures::sheetLoaded("game/stars"), true);
    }
    testing::internal::GetCapturedStderr();
    Puppet::unload("star");
}

} // namespace
