#pragma once

class ListView;

namespace yahtzee {

/// Fills a list with the challenges that both sides have played.
void showChallengeRecords(ListView& list);

} // namespace yahtzee
