#pragma once

#include "app/utils/views/chat/PhraseRow.h"
#include "engine/layout/Puppet.h"

/// A chat at the foot of the screen, which leaves the match in sight. The sheet is as high as its content. With more
/// messages the sheet grows upwards as far as the players, and then the messages scroll.
class ChatSheet {
public:
    explicit ChatSheet(Node& foot);

    /// Gives the sheet its first height. From then on, the player sees it grow.
    void open();
    /// Makes room for the messages, which are `height` high together. A new message glides into sight.
    void showLines(float height, bool hasNew);
    /// Shows all phrases in the place of the messages, or a few phrases below the messages.
    void showPhrases(bool all);
    /// Places the phrases anew after their texts have changed.
    void placePhrases();
    /// Lets the figures on the sheet's edge greet the player until somebody has said something. Then they gossip.
    void setGossips(Puppet& gossips);

private:
    /// Two heights: `quick` is that of the part with the phrases and faces, `all` that of the whole sheet.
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
    bool isOpen_ = false;
};
