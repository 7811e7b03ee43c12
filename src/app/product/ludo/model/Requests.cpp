#include "app/product/ludo/model/Requests.h"

#include "app/GameIds.h"
#include "app/MyApp.h"
#include "app/product/ludo/common/RoomKind.h"
#include "app/utils/common/JsonValues.h"
#include "app/utils/models/UserData.h"
#include "app/utils/network/NetworkNews.h"
#include "engine/base/Errors.h"

namespace ludo {

namespace {

HttpRequest::Done enterTeam(Requests::Team callback)
{
    return [callback = std::move(callback)](const json& result, UserData&) {
        const json& server = fieldOf(result, "gameServer");
        if (!hasRecord(result, "gameServer"))
            return notify(NetworkNews::noRoom);
        if (!createPlayerObj(GAME_LUDO_ID))
            return;
        GameEntryArgs args;
        args.etype = "ludo";
        args.teamId = toInteger(result, "teamId");
        args.url = toText(server, "url");
        args.port = int(toInteger(server, "port"));
        args.ante = toInteger(fieldOf(result, "room"), "ante");
        args.playModel = int(toInteger(fieldOf(result, "room"), "play"));
        notify(callback, args);
    };
}

} // namespace

void Requests::createTeam(long long ante, int playModel, Team callback)
{
    HttpRequest{
        kCreateTeam,
        HttpRequest::Joins,
        {{"playerId", app->userData->playerId}, {"hid", int(TeamUp)}, {"ante", ante}, {"play_model", playModel}},
        enterTeam(std::move(callback))}
        .post();
}

void Requests::joinTeam(long long teamId, Team callback, Callback otherwise, Callback shortage)
{
    HttpRequest{kJoinTeam,
                HttpRequest::Joins,
                {{"playerId", app->userData->playerId}, {"teamId", teamId}},
                enterTeam(std::move(callback)),
                std::move(otherwise),
                std::move(shortage)}
        .post();
}

void Requests::openChest(HttpRequest::Result callback, Callback otherwise)
{
    HttpRequest request{kOpenChest, HttpRequest::Orders};
    request.done = [callback = std::move(callback)](const json& result, UserData& account) {
        account.updateParts(result);
        account.online_gift_time = toInteger(result, "online_gift_time");
        notify(callback, result);
    };
    request.otherwise = std::move(otherwise);
    request.shown = HttpRequest::Failures;
    request.post();
}

void Requests::buyBooster(int booster, Callback callback, Http::Answered whenOver)
{
    HttpRequest request{kBuyBooster,
                        HttpRequest::Orders,
                        {{"shopType", "item"}, {"itemId", std::to_string(booster)}},
                        updateParts(std::move(callback))};
    request.whenOver = std::move(whenOver);
    if (!request.isLocked()) // otherwise a second tap would count as a purchase without an answer
        request.post();
}

} // namespace ludo
