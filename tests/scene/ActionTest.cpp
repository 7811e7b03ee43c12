#include "support/StageTest.h"

namespace {

class ActionTest : public StageTest {
protected:
    Node* node = scene->add<Node>();
    std::string log;
    Action note(char letter)
    {
        return call([=] { log += letter; });
    }
};

TEST_F(ActionTest, MovesOnOneNodeAddUp)
{
    node->setPosition(0, 100);
    node->run(moveTo(1, {200, 100}));
    node->run(forever(sequence(moveBy(0.25f, {0, 8}), moveBy(0.25f, {0, -8}))));
    advance(0.25f);
    EXPECT_NEAR(node->position().x, 50, 0.01);
    EXPECT_NEAR(node->position().y, 108, 0.01);
    advance(0.75f);
    EXPECT_NEAR(node->position().x, 200, 0.01);
    EXPECT_NEAR(node->position().y, 100, 0.01);
}

TEST_F(ActionTest, ASequenceSpendsExactlyItsTimeHoweverShortItsSteps)
{
    std::vector<Action> steps;
    for (int i = 0; i < 50; ++i) {
        steps.push_back(wait(0.0025f));
        steps.push_back(note('.'));
    }
    node->run(sequence(steps));
    advance(0.1f);
    EXPECT_EQ(log.size(), 40u);
    advance(0.03f);
    EXPECT_EQ(log.size(), 50u);
    EXPECT_EQ(node->actionCount(), 0u);
}

TEST_F(ActionTest, AnEaseMayDriveASequenceBackwardsWithoutCallingTwice)
{
    node->run(ease(Ease::BounceOut, sequence(moveBy(1, {0, -300}), note('a'), moveBy(1, {0, -300}), note('b'))));
    float highest = -600;
    for (int frame = 0; frame < 60; ++frame) {
        float before = node->position().y;
        stage.advance(1 / 30.0f);
        if (node->position().y > before)
            highest = std::max(highest, node->position().y);
    }
    EXPECT_GT(highest, -500) << "it bounces";
    EXPECT_NEAR(node->position().y, -600, 0.01);
    EXPECT_EQ(log, "ab");
}

TEST_F(ActionTest, OvershootIsNotCutOff)
{
    node->setScale(0);
    node->run(ease(Ease::BackOut, scaleTo(0.3f, 1)));
    float largest = 0;
    for (int frame = 0; frame < 10; ++frame) {
        stage.advance(1 / 30.0f);
        largest = std::max(largest, node->scale());
    }
    EXPECT_GT(largest, 1.05f);
    EXPECT_FLOAT_EQ(node->scale(), 1);
}

TEST_F(ActionTest, NothingFollowsTheRemovalOfTheNode)
{
    Ref<Node> doomed = node;
    node->run(sequence(note('a'), removeSelf(), note('b')));
    node->run(sequence(wait(0.1f), note('c')));
    advance(1);
    EXPECT_FALSE(doomed);
    EXPECT_EQ(log, "a");
}

TEST_F(ActionTest, TheLastStepOfAFlightMayChangeTheParentAndStartTheNextOne)
{
    Node* hand = scene->add<Node>();
    Node* table = scene->add<Node>();
    Node* card = hand->add<Node>();
    card->run(sequence(moveTo(0.2f, {10, 0}), call([=] {
                           card->moveTo(*table, 5);
                           card->run(moveBy(0.2f, {5, 0}));
                           log += 'd';
                       })));
    advance(0.5f);
    EXPECT_EQ(card->parent(), table);
    EXPECT_NEAR(card->position().x, 15, 0.01);
    EXPECT_EQ(log, "d");
}

TEST_F(ActionTest, RunsAreStoppedByHandleByTagAndAllAtOnceKeepingTheirValues)
{
    ActionRun run = node->run(rotateBy(1, 90).tagged(7));
    node->run(sequence(wait(0.6f), note('a')).tagged(999));
    node->run(sequence(wait(0.6f), note('b')).tagged(999));
    advance(0.5f);
    run.stop();
    node->stopActions(999);
    advance(1);
    EXPECT_NEAR(node->rotation(), 45, 0.1);
    EXPECT_EQ(log, "");
    EXPECT_FALSE(run.running());
    run.stop();
}

TEST_F(ActionTest, AnActionWaitsForItsNodeToComeOnStage)
{
    auto effect = std::make_unique<Node>();
    effect->run(sequence(wait(0.2f), note('x')));
    advance(1);
    scene->add(std::move(effect));
    advance(0.1f);
    EXPECT_EQ(log, "");
    advance(0.2f);
    EXPECT_EQ(log, "x");
}

TEST_F(ActionTest, WhatOneNodeStartsOnAnotherShowsInTheSameFrame)
{
    auto* other = scene->add<Node>();
    other->setVisible(false);
    node->run(call([other] { other->run(show()); }));
    stage.advance(0.1f);
    EXPECT_TRUE(other->visible());
}

TEST_F(ActionTest, RepeatsTakeOverTheTimeThatIsLeft)
{
    node->run(repeat(sequence(wait(0.05f), note('r')), 4));
    node->run(forever(sequence(wait(0.01f), note('f'))));
    stage.advance(0.1f);
    EXPECT_EQ(std::count(log.begin(), log.end(), 'r'), 2);
    EXPECT_EQ(std::count(log.begin(), log.end(), 'f'), 10);
    EXPECT_THROW(sequence(forever(wait(1)), note('!')), std::logic_error);
}

TEST_F(ActionTest, AfterAStandstillOnlyWhatRanBeforeIsOver)
{
    Timer late;
    node->run(sequence(wait(15), note('o'), call([&] { late = stage.scheduler().schedule([&] { log += 't'; }, 10); })));
    Timer news = stage.scheduler().schedule([&] { node->run(sequence(wait(5), note('n'))); }, 20);
    stage.advance(20);
    news.stop();
    EXPECT_EQ(log, "o");
    advance(5.1f);
    EXPECT_EQ(log, "on");
    advance(5);
    EXPECT_EQ(log, "ont");
    late.stop();
}

} // namespace
