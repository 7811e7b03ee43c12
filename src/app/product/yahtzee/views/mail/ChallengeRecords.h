#pragma once

#include <functional>

class ListView;

namespace yahtzee {

/// Fills a list with the challenges that both sides have played. A dot marks those that a friend has answered since the
/// player last saw the list.
void showChallengeRecords(ListView& list);
/// Asks the web server for the challenges. Calls `found` if a friend has answered one since the player last saw the
/// list.
void findNewChallengeRecords(std::function<void()> found);

} // namespace yahtzee
