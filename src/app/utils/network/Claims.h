#pragma once

#include "app/utils/network/HttpRpcCode.h"

#include <vector>

/// What the player has paid for through the host and not received yet. It is noted on this device, and claimed from the
/// server until that has answered: at once, after a pause, when the network is back and after each login. The account
/// itself is claimed so, too, when nobody has said what has become of it.
class Claims {
public:
    /// Who pays, and the requests that credit what he pays for. The account may change while the host takes the money.
    struct Purchase {
        long long playerId = 0;
        std::vector<int> requests;
    };
    /// Before the host is asked to take the money.
    static Purchase begin(long long productId);
    /// The host has answered. `received` gets the server's reply for a pack, but not when that took more than one try:
    /// the player does something else by then.
    static void end(const Purchase& purchase, bool isPaid, const HttpRpcCode::Result& received = nullptr);

    /// Reads the balances, which may have changed without a word, until the server has told them.
    static void readAccount();
    /// Claims all that waits for the player who is logged in.
    static void claimAll();
    /// Somebody has logged in. The client may have been ended before the host could tell it of a payment.
    static void claimAfterLogin();
    /// Whether something that this request credits still waits for him.
    static bool isWaiting(int request);
};
