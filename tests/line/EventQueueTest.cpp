#include "app/utils/models/EventQueue.h"
#include "support/StageTest.h"

namespace {

class EventQueueTest : public StageTest {
protected:
    /// Adds a step that lasts until the test calls its entry in `ends`.
    void push(char name)
    {
        queue->push([this, name](const EventQueue::Done& done) {
            played += name;
            ends.push_back(done);
        });
    }

    std::unique_ptr<EventQueue> queue = std::make_unique<EventQueue>();
    std::string played;
    std::vector<EventQueue::Done> ends;
};

TEST_F(EventQueueTest, PlaysOneStepAfterTheOther)
{
    for (char step : {'a', 'b', 'c'})
        push(step);
    EXPECT_EQ(played, "a");
    ends[0]();
    ends[0](); // a second call changes nothing
    EXPECT_EQ(played, "ab");

    queue->restart();
    push('d');
    push('e');
    ends[1](); // ends a step that has been dropped
    EXPECT_EQ(played, "abd");
    ends[2]();
    EXPECT_EQ(played, "abde");
}

TEST_F(EventQueueTest, WhoHurriesWaitsForNobody)
{
    for (char step : {'a', 'b', 'c'})
        push(step);
    queue->hurry();
    EXPECT_EQ(played, "abc");
    push('d');
    EXPECT_EQ(played, "abcd");
    push('e');
    EXPECT_EQ(played, "abcd") << "the hurry is over";
}

TEST_F(EventQueueTest, NoStepHoldsUpTheMatchForEver)
{
    queue->push([this](const EventQueue::Done&) { push('a'); });
    EXPECT_EQ(played, "a") << "nobody had kept the step before";
    push('b');
    ends.clear(); // as when the view that plays the step is removed
    EXPECT_EQ(played, "a") << "not in the middle of its going";
    advance(0.1f);
    EXPECT_EQ(played, "ab");

    queue->push([](const EventQueue::Done&) { throw std::runtime_error("a fault in a view"); });
    push('c');
    ends[0]();
    EXPECT_EQ(played, "abc");
    EXPECT_EQ(errors.size(), 1u);
    push('d');
    stage.advance(EventQueue::kLongest + 1);
    EXPECT_EQ(played, "abc") << "the program has stood still";
    advance(EventQueue::kLongest + 1);
    EXPECT_EQ(played, "abcd");
    EXPECT_EQ(errors.size(), 2u);
    errors.clear();
}

TEST_F(EventQueueTest, AStepMayLeadOutOfTheRoom)
{
    queue->push([this](const EventQueue::Done& done) {
        push('a');
        queue.reset();
        done();
    });
    EXPECT_EQ(played, "");
}

/// Only steps that take time hold up the match.
TEST_F(EventQueueTest, TellsOnceThatTooMuchIsWaiting)
{
    constexpr int kRoom = 2, kMove = 5;
    int backlogs = 0;
    queue->mostWaiting = 10;
    queue->onBacklog = [&] { ++backlogs; };
    queue->expectTime(kMove);
    const auto pushSome = [&](int count, int message) {
        for (; count > 0; --count)
            queue->push([this](const EventQueue::Done& done) { ends.push_back(done); }, message);
    };
    pushSome(11, kMove);
    pushSome(100, kRoom);
    EXPECT_EQ(backlogs, 0);
    pushSome(5, kMove);
    EXPECT_EQ(backlogs, 1);
    queue->restart();
    pushSome(12, kMove);
    EXPECT_EQ(backlogs, 2);
}

} // namespace
