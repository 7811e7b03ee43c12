#pragma once

class ScrollView;

namespace yahtzee {

void explainEmptyList(ScrollView& list, const char* key);

} // namespace yahtzee
