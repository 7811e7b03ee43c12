#pragma once

#include "app/utils/network/HttpRpcCode.h"

#include <vector>

/// What the player has paid for through the host app and not received yet. The device keeps each claim, and the client
/// repeats it, even after refusals, until the web server has credited it: after growing pauses, when the network or the
/// player is back, and after each login. If the claim for a pack got no answer, the client first reads whether the
/// account has the pack by now, since some servers would credit it twice.
///
/// Two other things are claimed like this: the account itself, when its balances may have changed unnoticed; and the
/// prize of a lesson, which is given only once, so that a refusal ends the claim.
class Claims {
public:
    /// An order: who pays for what, and the requests that make the web server credit it. The player is noted since
    /// another account may be logged in by the time that the host app has taken the money.
    struct Order {
        long long playerId = 0;
        int product = 0;
        /// The game whose hall offers the product.
        int gameId = 0;
        std::vector<int> requests;
        int number = 0; // the order's number; 0 if nothing is claimed before the host app has said "paid"
    };
    /// Notes an order. Call it before the host app is asked to take the money.
    static Order begin(long long productId);
    /// Takes the host app's answer, and claims what was paid for.
    static void end(const Order& order, bool isPaid);

    static void readAccount();
    static void claimLessonPrize();
    /// Claims all that waits. The pauses until the next tries are short again.
    static void claimAll();
    /// Claims all that waits, and also the orders that the host app has not answered, except for packs.
    static void claimAfterLogin();
    /// Whether the player still waits for something that this request credits.
    static bool isWaiting(int request);
};
