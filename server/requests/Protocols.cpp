#include "server/requests/Protocols.h"

#include "app/product/baloot/model/Requests.h"
#include "app/product/ludo/model/Requests.h"
#include "app/product/spy/model/Requests.h"
#include "app/product/yahtzee/model/Requests.h"
#include "app/utils/network/HttpRpcCode.h"
#include "engine/base/Errors.h"
#include "server/requests/Handlers.h"

namespace server {

namespace {

constexpr int kSessionEnded = -3;
constexpr int kSuccess = 200;
/// The client shows the message of this one, whoever has asked.
constexpr int kRefused = 1000;

using Handler = json (*)(const Call&);

const std::map<int, Handler>& handlers()
{
    static const std::map<int, Handler> handlers{
        {ACT_UPDATE_PLAYER_BASE_CODE, refresh},
        {ACT_GET_MYINFO_CODE, showProfile},
        {ACT_LANGUAGE_SETTING, setLanguage},
        {ACT_GUIDE_NEXT_CODE, noteGuideStep},
        {ACT_GUIDE_GET_AWARDS_CODE, awardGuide},
        {ACT_GET_PLAYER_LOGS_CODE, noteAction},
        {ACT_UPDATE_FIGHT_INFO_CODE, noteAction},

        {ACT_GET_PLAYER_BASE_CODE, joinHall},
        {ACT_JOIN_PRIVATE_ROOM_CODE, joinRoom},
        {ludo::Requests::kCreateTeam, createTeam},
        {ludo::Requests::kJoinTeam, joinTeam},
        {spy::Requests::kPlayAnywhere, joinAnySpyRoom},
        {yahtzee::Requests::kCancelMatching, cancelMatching},
        {ACT_GET_PLAYING_ROOM_INFO_CODE, findMatch},
        {baloot::Requests::kCountPlayers, countPlayers},

        {ludo::Requests::kOpenChest, openOnlineGift},
        {ACT_LUDO_GET_LOGIN_REWARD, openLoginGift},
        {ACT_MAIL_GET_AWARDS_CODE, openMail},
        {yahtzee::Requests::kScratchCard, scratchTicket},
        {yahtzee::Requests::kTakeScratched, takeScratched},

        {ludo::Requests::kBuyBooster, buyBooster},
        {yahtzee::Requests::kBuyItem, buyItem},
        {yahtzee::Requests::kChoosePet, choosePet},
        {yahtzee::Requests::kChooseSkin, chooseSkin},
        {yahtzee::Requests::kLookAtItems, lookAtItems},
        {ACT_RECHARGE_CALLBACK_CODE, creditPayment},
        {ACT_GET_FIRST_RECHARGE_GIFT_CODE, takeFirstPurchaseGift},
        {ACT_CORBAN_PAY_CODE, takeFestivalPack},
        {ACT_BIGPACKAGE_PAY_CODE, takeGiftPack},

        {ACT_GET_RANKING_CODE, showRanking},
        {ACT_RANKING_DICE_CODE, takeLeaguePrize},
        {baloot::Requests::kSignUp, signUpForTournament},
        {baloot::Requests::kGetMatchRanking, showTournamentRanking},

        {yahtzee::Requests::kPlayStage, startRealm},
        {yahtzee::Requests::kUnlockStage, unlockRealm},
        {yahtzee::Requests::kGetRoad, showCampaignRanking},
        {yahtzee::Requests::kTakeAchievement, takeAchievement},

        {yahtzee::Requests::kGetChallenges, showFriends},
        {yahtzee::Requests::kChallenge, challenge},
        {yahtzee::Requests::kAcceptChallenge, acceptChallenge},
        {yahtzee::Requests::kRefuseChallenge, refuseChallenge},
        {yahtzee::Requests::kGetChallengeRecords, showChallengeRecords},
        {yahtzee::Requests::kGetReplay, replayChallenge},
    };
    return handlers;
}

json answerOf(const Call& call, int protocolNo)
{
    auto handler = handlers().find(protocolNo);
    if (handler == handlers().end())
        return refusal("The server does not know request " + std::to_string(protocolNo) + " yet.", kRefused);
    return handler->second(call);
}

} // namespace

json answerRequest(Lobby& lobby, const json& parameter)
{
    const int protocolNo = int(toInteger(parameter, "protocolNo"));
    const json fields = decodedJson(fieldOf(parameter, "requestData"));
    Account* account = lobby.findSession(toText(parameter, "sessionId"));

    json reply{{"serverTtime", lobby.now()}, {"status", 0}};
    json result = refusal("The server made a mistake with request " + std::to_string(protocolNo) + ".", kRefused);
    guarded([&] {
        if (protocolNo == ACT_LOGIN_CODE)
            result = logIn(lobby, fields, toText(parameter, "l"));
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
