#pragma once

class ListView;

namespace yahtzee {

/// Fills a list with the challenges that both sides have played. A tap on one shows it again.
void showChallengeRecords(ListView& list);

} // namespace yahtzee
