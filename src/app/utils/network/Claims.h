#pragma once

#include "app/utils/network/HttpRpcCode.h"

#include <vector>

/// What the player has paid for through the host and not received yet. It is noted on this device, and claimed from the
/// server until it has arrived: at once, after pauses that grow, when the network is back and after each login. What
/// was refused has not arrived. Where no answer came, the account is read first, since some servers would credit it
/// again. The account itself is claimed so, too, when nobody has said what has become of it, and the prize of a lesson,
/// which is his only once: a refusal ends that.
class Claims {
public:
    /// Who pays for what, and the requests that credit it. The account may change while the host takes the money.
    struct Order {
        long long playerId = 0;
        int product = 0;
        /// Whose pack it is.
        int gameId = 0;
        std::vector<int> requests;
        int number = 0; // 0 when the server cannot tell whether it was paid
    };
    /// Before the host is asked to take the money.
    static Order begin(long long productId);
    /// The host has answered. `received` gets the server's reply for a pack, but not when that took more than one try:
    /// the player does something else by then.
    static void end(const Order& order, bool isPaid, const HttpRpcCode::Result& received = nullptr);

    /// Reads the balances, which may have changed without a word, until the server has told them.
    static void readAccount();
    /// What he gets for the lesson of the game that runs.
    static void claimLessonPrize();
    /// Claims all that waits for the player who is logged in.
    static void claimAll();
    /// Somebody has logged in. The client may have been ended before the host could tell it of a payment.
    static void claimAfterLogin();
    /// Whether something that this request credits still waits for him.
    static bool isWaiting(int request);
};
