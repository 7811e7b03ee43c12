#pragma once

namespace baloot {

/// The hints at the table, by their numbers in the tutorial's guide.json. Each shows only once.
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

/// The tag of the control that a hint points at.
constexpr int tagOf(Hint hint)
{
    constexpr int kFirst = 3008;
    return kFirst + hint - BidHint;
}

/// The tag of the trick on the table, which the hints leave in sight.
constexpr int kTrickTag = 3018;
/// The tag of the rows of a game's result, and of the button that leaves it.
constexpr int kResultTag = 3019;
/// The tag of the row of faces: while a hint points at the first one, the player can send any of them. The shared panel
/// for gifts has 3020.
constexpr int kFacesTag = 3021;

} // namespace baloot
