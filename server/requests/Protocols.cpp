#include "server/requests/Protocols.h"

#include "app/utils/network/HttpRpcCode.h"
#include "engine/base/Errors.h"
#include "server/requests/Handlers.h"

#include <stdexcept>

namespace server {

namespace {

constexpr int kSessionEnded = -3;
constexpr int kSuccess = 200;
constexpr int kRefused = 1000;

std::map<int, Handler>& handlers()
{
    static std::map<int, Handler> handlers{
        {ACT_UPDATE_PLAYER_BASE_CODE, refresh},      {ACT_GET_MYINFO_CODE, showProfile},
        {ACT_LANGUAGE_SETTING, setLanguage},         {ACT_GUIDE_NEXT_CODE, noteGuideStep},
        {ACT_GUIDE_GET_AWARDS_CODE, awardGuide},     {ACT_GET_PLAYER_LOGS_CODE, noteAction},
        {ACT_UPDATE_FIGHT_INFO_CODE, noteAction},

        {ACT_GET_PLAYER_BASE_CODE, joinHall},        {ACT_JOIN_PRIVATE_ROOM_CODE, joinRoom},
        {ACT_GET_PLAYING_ROOM_INFO_CODE, findMatch},

        {ACT_LUDO_GET_LOGIN_REWARD, openLoginGift},  {ACT_MAIL_GET_AWARDS_CODE, openMail},
        {ACT_RECHARGE_CALLBACK_CODE, creditPayment}, {ACT_GET_FIRST_RECHARGE_GIFT_CODE, takeFirstPurchaseGift},
        {ACT_CORBAN_PAY_CODE, takeFestivalPack},     {ACT_BIGPACKAGE_PAY_CODE, takeGiftPack},

        {ACT_GET_RANKING_CODE, showRanking},         {ACT_RANKING_DICE_CODE, takeLeaguePrize},
    };
    return handlers;
}

json answerOf(const Request& request, int protocolNo)
{
    auto handler = handlers().find(protocolNo);
    if (handler == handlers().end())
        return refusal("The server does not know request " + std::to_string(protocolNo) + " yet.", kRefused);
    return handler->second(request);
}

} // namespace

void addRequests(const std::map<int, Handler>& requests)
{
    for (const auto& [number, handler] : requests)
        if (!handlers().emplace(number, handler).second)
            throw std::logic_error("request " + std::to_string(number) + " is taken");
}

json answerRequest(Lobby& lobby, const json& parameter)
{
    const int protocolNo = int(toInteger(parameter, "protocolNo"));
    const json fields = decodedJson(fieldOf(parameter, "requestData"));
    Account* account = lobby.findSession(toText(parameter, "sessionId"));

    json reply{{"serverTtime", lobby.now()}, {"status", 0}};
    json result = refusal("The server made a mistake with request " + std::to_string(protocolNo) + ".", kRefused);
    guarded([&] {
        if (protocolNo == ACT_LOGIN_CODE)
            result = logIn(lobby, fields, toText(parameter, "l"), account);
        else if (protocolNo == ACT_ERROR_COLLECT_CODE)
            result = collectError(lobby, fields);
        else if (account)
            result = answerOf({lobby, *account, int(toInteger(parameter, "gameId")), fields}, protocolNo);
        else
            reply["status"] = kSessionEnded;
    });
    result.emplace("code", kSuccess);
    reply["responseData"] = std::move(result);
    return reply;
}

} // namespace server
