#pragma once

#include "engine/ui/ScrollView.h"

/// Phrases of a chat side by side, each as wide as what it says. The row slides, and fades where it goes on.
class PhraseRow {
public:
    /// "phrases" lie in it, and what fades them "before" the first and "behind" the last one that shows.
    explicit PhraseRow(Node& row);

    /// Goes by the texts, and begins on the side from which one reads.
    void place();

    Node& node;

private:
    void fade();

    ScrollView& phrases_;
};
