#pragma once

#include "app/utils/network/HttpRequest.h"

#include <optional>

namespace yahtzee {

/// The requests to the web server that only the dice game makes: see HttpRequest. playWithFriends(), challenge(),
/// acceptChallenge() and playStage() lead into a room.
struct Requests {
    using json = nlohmann::json;
    using Result = HttpRequest::Result;
    using Callback = HttpRequest::Callback;

    // ---- The numbers of the requests

    static constexpr int kChallenge = 1020;
    static constexpr int kAcceptChallenge = 1021;
    static constexpr int kPlayStage = 1022;
    static constexpr int kGetChallenges = 1023;
    static constexpr int kRefuseChallenge = 1024;
    static constexpr int kChoosePet = 1025;
    static constexpr int kChooseSkin = 1026;
    static constexpr int kGetReplay = 1027;
    static constexpr int kBuyItem = 1028;
    static constexpr int kScratchCard = 1029;
    static constexpr int kTakeScratched = 1030;
    static constexpr int kGetChallengeRecords = 1031;
    static constexpr int kGetRoad = 1032;
    static constexpr int kTakeAchievement = 1033;
    static constexpr int kUnlockStage = 1041;
    static constexpr int kLookAtItems = 1044;
    static constexpr int kCancelMatching = 1045;

    // ---- The player's things

    static void choosePet(int petId, Callback callback);
    static void chooseSkin(int skinId, Callback callback);
    /// Buys an item. `count` is only for scratch cards.
    static void buyItem(int itemId, bool forDiamonds, std::optional<int> count, Callback callback);
    /// Has the server draw what lies under a scratch card.
    static void scratchCard(int itemId, Result callback);
    /// Takes the prize that the player has found under a scratch card.
    static void takeScratched(int itemId, Result callback, Callback otherwise);
    /// Tells the server that the player has seen the new things in their backpack.
    static void lookAtItems();

    // ---- Friends

    /// Opens a table, which friends can join by its number.
    static void playWithFriends(long long ante, Callback otherwise = nullptr);
    /// Reads whom the player can challenge, and who has challenged them.
    static void getChallenges(Result callback, bool showsWait = true);
    static void challenge(long long opponentId);
    static void acceptChallenge(long long challenge);
    static void refuseChallenge(long long challenge, Result callback);
    /// Without `showsWait`, the player reads of no failure, either.
    static void getChallengeRecords(Result callback, Callback otherwise, bool showsWait);

    // ---- The campaign

    static void playStage(int pveId, int rid, int petId);
    /// Pays diamonds to open a realm's locked stage at once.
    static void unlockStage(int pveId, Callback callback);
    /// Reads how far the player's friends have come in this season.
    static void getRoad(Result callback);
    /// Claims a prize that the player has reached. `score` is the number of points that it takes.
    static void takeAchievement(int score, Callback callback);

    // ---- Ranked matches

    static void cancelMatching();
};

} // namespace yahtzee
