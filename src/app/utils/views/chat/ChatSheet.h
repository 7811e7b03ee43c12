#pragma once

#include "app/utils/views/chat/PhraseRow.h"
#include "engine/layout/Puppet.h"

/// The sheet of a chat that leaves the match in sight. It stands at the foot of the screen and is as high as what lies
/// in it. The first line that somebody says takes the place of the second row of phrases; with more of them the sheet
/// grows upwards as far as the players, and then the lines scroll.
class ChatSheet {
public:
    /// What the layout calls "foot". It has no height yet.
    explicit ChatSheet(Node& foot);

    /// From below the screen.
    void rise();
    /// How high all lines are together. A new one glides into sight.
    void showLines(float height, bool hasNew);
    /// All phrases, or some of them below what has been said.
    void showPhrases(bool all);
    /// Their texts are others now.
    void placePhrases();
    /// Greets until somebody has said something.
    void setGossips(Puppet& gossips);

private:
    /// Of the upper edges: of what one tap sends, and of all.
    struct Edges {
        float quick = 0, all = 0;
    };
    Edges wanted() const;
    void grow();
    void show(Edges edges);
    void greet();

    Node& foot_;
    Node& quick_;
    Node& phrases_;
    Node& said_;
    ScrollView& list_;
    const float usual_, highest_;
    PhraseRow firstRow_, secondRow_;
    Ref<Puppet> gossips_;
    Edges edges_;
    ActionRun growing_;
    float lines_ = 0;
    bool hasRisen_ = false;
};
