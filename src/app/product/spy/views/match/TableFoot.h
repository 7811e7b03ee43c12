#pragma once

#include "app/product/spy/model/GameUser.h"
#include "app/utils/common/LayoutParts.h"
#include "engine/layout/Puppet.h"
#include "engine/ui/Button.h"

namespace spy {

class VoiceChannel;

/// The buttons below the table, with which the player writes and speaks. Shows those that are of use now, and lets the
/// player speak while there is a button for it. The scene hears the taps on all but the talk button.
class TableFoot : public LayoutParts {
public:
    /// `layout` is that of the match.
    TableFoot(const GameUser& room, Node& layout, VoiceChannel& voice);

    void refresh();
    /// Shows on the talk button whether the player speaks.
    void showSpeaking(bool speaks);

private:
    void onTalk(TouchPhase phase);

    const GameUser& room_;
    VoiceChannel& voice_;
    Ref<Puppet> talking_;
};

} // namespace spy
