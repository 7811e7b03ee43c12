#pragma once

#include "app/utils/network/HttpRequest.h"

#include <optional>

namespace yahtzee {

/// What the dice game alone asks the web server: see HttpRequest. Each takes over what its reply says of the account
/// before it calls back, and `otherwise` comes as HttpRequest says. A challenge, the answer to one, and a stage of the
/// campaign lead into a match.
struct Requests {
    using json = nlohmann::json;
    using Result = HttpRequest::Result;
    using Callback = HttpRequest::Callback;

    // ---- By their numbers. Beside each: its fields, where it has any.

    static constexpr int kChallenge = 1020;       // opponentId
    static constexpr int kAcceptChallenge = 1021; // cid
    static constexpr int kPlayStage = 1022;       // pveId, rid, petId
    static constexpr int kGetChallenges = 1023;
    static constexpr int kRefuseChallenge = 1024; // cid
    static constexpr int kChoosePet = 1025;       // petId
    static constexpr int kChooseSkin = 1026;      // skinId
    static constexpr int kGetReplay = 1027;       // cid
    static constexpr int kBuyItem = 1028;         // itemId, buyType; itemNum for scratch cards
    static constexpr int kScratchCard = 1029;     // itemId
    static constexpr int kTakeScratched = 1030;   // itemId
    static constexpr int kGetChallengeRecords = 1031;
    static constexpr int kGetRoad = 1032;
    static constexpr int kTakeAchievement = 1033; // awardId
    static constexpr int kUnlockStage = 1041;     // pveId
    static constexpr int kLookAtItems = 1044;
    static constexpr int kCancelMatching = 1045;

    // ---- His things

    static void choosePet(int petId, Callback callback);
    static void chooseSkin(int skinId, Callback callback);
    /// `count` is for scratch cards alone.
    static void buyItem(int itemId, bool forDiamonds, std::optional<int> count, Callback callback);
    /// Has the server draw what lies under a scratch card, and takes the prize once the player has found it.
    static void scratchCard(int itemId, Result callback);
    static void takeScratched(int itemId, Result callback, Callback otherwise);
    /// The player has seen what is new in his backpack.
    static void lookAtItems();

    // ---- Friends

    /// Opens a table for a friend.
    static void playWithFriends(long long ante, Callback otherwise = nullptr);
    /// Whom the player can challenge, and who has challenged the player. Without `showsWait`, the player goes on
    /// meanwhile.
    static void getChallenges(Result callback, bool showsWait = true);
    static void challenge(long long opponentId);
    static void acceptChallenge(long long challenge);
    static void refuseChallenge(long long challenge, Result callback);
    /// How the challenges have ended.
    static void getChallengeRecords(Result callback, Callback otherwise);

    // ---- The campaign

    static void playStage(int pveId, int rid, int petId);
    /// Pays for not having to wait.
    static void unlockStage(int pveId, Callback callback);
    /// How far the player's friends have come in this season; and a prize that he has reached, by its points.
    static void getRoad(Result callback);
    static void takeAchievement(int score, Callback callback);

    // ---- Ranked matches

    /// He no longer waits for an opponent.
    static void cancelMatching();
};

} // namespace yahtzee
