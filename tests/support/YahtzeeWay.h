#pragma once

#include "app/GameIds.h"
#include "app/MyApp.h"
#include "app/product/yahtzee/model/Account.h"
#include "app/product/yahtzee/model/GameUser.h"
#include "app/product/yahtzee/model/Requests.h"
#include "app/utils/common/JsonValues.h"
#include "app/utils/models/UserData.h"
#include "app/utils/network/Http.h"
#include "app/utils/network/HttpRpcCode.h"
#include "server/lobby/Account.h"

#include <string>

/// How a player gets into one kind of dice match.
struct YahtzeeWay {
    yahtzee::RoomKind kind;

    std::string name() const
    {
        constexpr const char* kNames[] = {"None", "Stage", "Friends", "Challenge", "Answer", "Ranked"};
        return kNames[int(kind)];
    }

    /// Gives the player's account all that one more match needs.
    static void open(server::Account& account)
    {
        account.gold = 100000;
        account.challengers[1] = account.friends[0];
        account.lockedUntil.clear();
        for (const auto& [realm, progress] : app->userData->of<yahtzee::Account>().progress)
            account.realms[realm] = progress.currentId;
    }

    int request() const
    {
        switch (kind) {
        case yahtzee::RoomKind::Stage: return yahtzee::Requests::kPlayStage;
        case yahtzee::RoomKind::Challenge: return yahtzee::Requests::kChallenge;
        case yahtzee::RoomKind::Answer: return yahtzee::Requests::kAcceptChallenge;
        default: return ACT_GET_PLAYER_BASE_CODE;
        }
    }
    nlohmann::json terms() const
    {
        constexpr int kRealm = 2;
        switch (kind) {
        case yahtzee::RoomKind::Stage:
            return {{"pveId", kRealm}, {"rid", app->userData->of<yahtzee::Account>().progress[kRealm].currentId}};
        case yahtzee::RoomKind::Challenge: return {{"opponentId", app->userData->friends.at(0)}};
        case yahtzee::RoomKind::Answer: return {{"cid", 1}};
        case yahtzee::RoomKind::Friends: return {{"hid", yahtzee::FriendsHall}, {"ante", 200}, {"play_model", 1}};
        default: return {{"hid", yahtzee::RankedHall}, {"ante", 200}};
        }
    }
};
