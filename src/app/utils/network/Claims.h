#pragma once

#include "app/utils/network/HttpRpcCode.h"

#include <vector>

/// What the player has paid for through the host and not received yet. It is noted on this device, and claimed from the
/// server until that has answered: at once, after a pause, when the network is back and after each login.
class Claims {
public:
    /// Who pays, and the requests that credit what he pays for. The account may change while the host takes the money.
    struct Purchase {
        long long playerId = 0;
        std::vector<int> requests;
    };
    static Purchase of(long long productId);

    /// The host has been paid. `received` gets the server's reply for a pack, but not when that took more than one try:
    /// the player does something else by then.
    static void add(const Purchase& purchase, const HttpRpcCode::Result& received = nullptr);
    /// Claims all that waits for the player who is logged in.
    static void claimAll();
    /// Whether something that this request credits still waits for him.
    static bool isWaiting(int request);
};
