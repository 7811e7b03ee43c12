#pragma once

class ScrollView;

namespace yahtzee {

/// Says in the middle of an empty list why there is nothing, with the text of this key.
void explainEmptyList(ScrollView& list, const char* key);

} // namespace yahtzee
