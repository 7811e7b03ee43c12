/*
 * Checks that a queue starts a step only when the one before has reported its end, and that it
 * warns once when too many pile up. The tests keep the Done callbacks and call them late, twice or
 * after a restart.
 */
#include "app/utils/views/match/EventQueue.h"

#include <gtest/gtest.h>

#include <string>
#include <vector>

namespace {

TEST(EventQueueTest, PlaysOneStepAfterTheOther)
{
    EventQueue queue;
    std::string played;
    std::vector<EventQueue::Done> ends;
    const auto push = [&](char name) {
        queue.push([&, name](EventQueue::Done done) {
            played += name;
            ends.push_back(done);
        });
    };
    push('a');
    push('b');
    push('c');
    EXPECT_EQ(played, "a");
    ends[0]();
    // A second call for "a" must not end "b", which is playing by now.
    ends[0](); // once is enough
    EXPECT_EQ(played, "ab");

    queue.restart();
    push('d');
    push('e');
    // The restart dropped "b" and "c", and "d" began at once. The late end of "b" must not start
    // "e".
    ends[1](); // of a step that has been dropped
    EXPECT_EQ(played, "abd");
    ends[2]();
    EXPECT_EQ(played, "abde");
}

TEST(EventQueueTest, TellsOnceThatTooMuchIsWaiting)
{
    int backlogs = 0;
    EventQueue queue([&] { ++backlogs; });
    const auto push = [&](int count) {
        for (; count > 0; --count)
            queue.push([](EventQueue::Done) {});
    };
    // One step plays and ten wait, which is still allowed. Five more bring a single warning, and
    // after a restart the twelfth step brings the next.
    push(11);
    EXPECT_EQ(backlogs, 0);
    push(5);
    EXPECT_EQ(backlogs, 1);
    queue.restart();
    push(12);
    EXPECT_EQ(backlogs, 2);
}

} // namespace
