#pragma once

namespace ludo {

/// The hints that the player gets in the hall and in the first matches. The tutorial's table and the account use these
/// numbers for them.
enum Hint {
    FirstCardHint = 70,
    ModesHint,
    AnteHint,
    PlayHint, // the last hint in the hall
    HeadHint,
    FriendHint,
    UndoHint,
    VoiceHint,
    FacesHint,
    InfoHint,
    RulesHint,
    ShareHint,
};

} // namespace ludo
