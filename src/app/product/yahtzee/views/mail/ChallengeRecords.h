#pragma once

#include <functional>

class ListView;

namespace yahtzee {

/// Fills a list with the challenges that both sides have played. A dot marks those that a friend has answered since the
/// player last saw the list.
void showChallengeRecords(ListView& list);
/// Calls back if there are such challenges.
void findNewChallengeRecords(std::function<void()> found);

} // namespace yahtzee
