#pragma once

#include "engine/ui/ScrollView.h"

/// Phrases of a chat side by side, each as wide as its text. The row scrolls, and fades at an end where it goes on.
class PhraseRow {
public:
    /// `row` has the list "phrases" and the pictures that fade it: "before" where one begins to read, "behind" at the
    /// other end.
    explicit PhraseRow(Node& row);

    void place();

    Node& node;

private:
    void fade();

    ScrollView& phrases_;
};
