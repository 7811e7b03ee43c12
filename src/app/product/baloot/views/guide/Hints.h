#pragma once

namespace baloot {

/// What the tutorial explains at the table, each once, when the player can use it for the first time. Its table has
/// them by number.
enum Hint {
    BidHint = 11,
    CardHint,
    FacesHint,
    FaceHint,
    VoiceHint,
    GiftHint,
    SendGiftHint,
    HeadHint,
    FriendHint,
    ShareHint,
};

/// By which the tutorial finds the control.
constexpr int tagOf(Hint hint)
{
    constexpr int kFirst = 3008;
    return kFirst + hint - BidHint;
}

} // namespace baloot
