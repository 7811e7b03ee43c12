#include "server/requests/Protocols.h"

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
        {ACT_LUDO_LANGUAGE_SETTING, setLanguage},
        {ACT_GUIDE_NEXT_CODE, noteGuideStep},
        {ACT_GUIDE_GET_AWARDS_CODE, awardGuide},
        {ACT_GET_PLAYER_LOGS_CODE, noteAction},
        {ACT_UPDATE_FIGHT_INFO_CODE, noteAction},

        {ACT_GET_PLAYER_BASE_CODE, joinHall},
        {ACT_JOIN_PRIVATE_ROOM_CODE, joinRoom},
        {ACT_CREATE_TEAM_UP_CODE, createTeam},
        {ACT_JOIN_TEAM_UP_CODE, joinTeam},
        {ADD_TO_ROOM_CODE, joinAnySpyRoom},
        {ACT_CANCEL_MATCHING_CODE, cancelMatching},
        {ACT_GET_PLAYING_ROOM_INFO_CODE, findMatch},
        {ACT_BALOOT_PERSON_CODE, countPlayers},

        {ACT_GET_AWARD_ONLLINE_CODE, openOnlineGift},
        {ACT_LUDO_GET_LOGIN_REWARD, openLoginGift},
        {ACT_YAHTZEE_MAIL_GET_AWARDS_CODE, openMail},
        {ACT_YAHTZEE_GUAGUAKA_GET_AWARDS_CODE, scratchTicket},
        {ACT_YAHTZEE_GUAGUAKA_RECEIVE_AWARDS_CODE, takeScratched},

        {ACT_LUDO_SHOPPING_PAY_DATA, buyBooster},
        {ACT_YAHTZEE_SHOP_BUY_CODE, buyItem},
        {ACT_YAHTZEE_SET_CURRENT_PET_CODE, choosePet},
        {ACT_YAHTZEE_SET_CURRENT_SKIN_CODE, chooseSkin},
        {ACT_REMOVE_NEW_ITEM_SIGN_CODE, lookAtItems},
        {ACT_RECHARGE_CALLBACK_CODE, creditPayment},
        {ACT_GET_FIRST_RECHARGE_GIFT_CODE, takeFirstPurchaseGift},
        {ACT_CORBAN_PAY_CODE, takeFestivalPack},
        {ACT_BIGPACKAGE_PAY_CODE, takeGiftPack},

        {ACT_GET_RANKING_CODE, showRanking},
        {ACT_RANKING_DICE_CODE, takeLeaguePrize},
        {ACT_BALOOT_MATCH_SIGN_UP_CODE, signUpForTournament},
        {ACT_BALOOT_MATCH_RANKING_CODE, showTournamentRanking},

        {ACT_YAHTZEE_PVE_CODE, startRealm},
        {ACT_YAHTZEE_PVE_CLEANCOST_CODE, unlockRealm},
        {ACT_YAHTZEE_PVE_CHENGJIU_CODE, showCampaignRanking},
        {ACT_YAHTZEE_PVE_CHENGJIU_GET_AWARDS_CODE, takeAchievement},

        {ACT_YAHTZEE_CHALLENGE_DATA_CODE, showFriends},
        {ACT_YAHTZEE_CHALLENGE_CODE, challenge},
        {ACT_YAHTZEE_ACCEPT_CHALLENGE_CODE, acceptChallenge},
        {ACT_YAHTZEE_REFUSE_CHALLENGE_CODE, refuseChallenge},
        {ACT_YAHTZEE_CHALLENGE_RECORD_CODE, showChallengeRecords},
        {ACT_YAHTZEE_CHALLENGE_PLAYBACK_CODE, replayChallenge},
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
