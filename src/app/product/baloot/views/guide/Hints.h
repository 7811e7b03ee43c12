#pragma once

namespace baloot {

/// The hints at the table. Each shows once, when the player can first use what it explains. The tutorial's table has
/// their numbers.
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

/// The tag by which the tutorial finds a hint's control.
constexpr int tagOf(Hint hint)
{
    constexpr int kFirst = 3008;
    return kFirst + hint - BidHint;
}

} // namespace baloot
