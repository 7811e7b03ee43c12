#pragma once

#include "engine/base/Log.h"

#include <functional>
#include <nlohmann/json.hpp>
#include <string>

/// Something that another part of the client does. Until that part has set it, a call says so in the log and gives
/// nothing.
template <class Signature> class Link;
template <class Result, class... Args> class Link<Result(Args...)> {
public:
    explicit Link(const char* name) : name_(name) {}

    void set(std::function<Result(Args...)> target) { target_ = std::move(target); }
    Result operator()(Args... args) const
    {
        if (target_)
            return target_(std::forward<Args>(args)...);
        logLine("not there yet: %s", name_);
        return Result();
    }

private:
    const char* name_;
    std::function<Result(Args...)> target_;
};

/// What the host bridge and the common helpers ask of the account record, the room model and the server. Those that
/// speak of a record do nothing while there is none.
struct Links {
    static inline Link<void(long long gold, long long diamonds)> setBalances{"the account's balances"};
    static inline Link<void(int count)> setNewMailSign{"the account's unread mails"};
    static inline Link<long long()> playerId{"the account's player id"};

    static inline Link<void(const nlohmann::json& message)> setReciveMessage{"the room's chat"};
    static inline Link<long long()> roomId{"the room's id"};
    static inline Link<std::string()> getMembers{"the room's members"};
    static inline Link<long long()> roomAid{"the player's account in the room"};

    static inline Link<void()> rcpRechargeCallback{"the request that credits a purchase"};
    static inline Link<void()> updatePlayerInfo{"the request that refreshes the account"};
};
