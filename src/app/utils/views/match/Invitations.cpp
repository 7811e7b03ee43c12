#include "app/utils/views/match/Invitations.h"

#include "app/Call.h"
#include "app/Platform.h"
#include "app/utils/common/Effects.h"
#include "app/utils/common/JsonValues.h"
#include "app/utils/network/HttpRpcCode.h"
#include "app/utils/views/common/AlertView.h"

namespace {

constexpr int kInvitation = 2;
constexpr int kMostTries = 3;
constexpr float kBetweenTries = 0.2f;
/// The number of a text that the host app keeps: "Room ...".
constexpr const char* kTitle = "103";

} // namespace

HostText Invitations::titleOf(long long number, const Card& card)
{
    return card.title.encoded().empty() ? HostText(kTitle).value(number) : card.title;
}

void Invitations::invite(long long number, const Card& card, long long entryId)
{
    Platform::Share share;
    share.type = kInvitation;
    share.title = titleOf(number, card);
    share.description = card.text;
    share.extend = Json::encode(card.extend);
    Platform::shareChats(share, entryId);
}

void Invitations::challenge()
{
    const Card card = makeCard_();
    if (!Call::isBattleDue() || (room_.getRoomState() != 0 && !card.isAlwaysOpen))
        return;
    if (tries_++ == 0)
        scene_.whenLeft(Call::endBattle); // the host app may never answer
    Platform::sendGauntlet(room_.entry_id, titleOf(room_.room_id, card), card.text,
                           {{"entryId", room_.entry_id}, {"roomId", room_.room_id}},
                           whileAlive(&scene_, [this](const json& reply) { onAnswer(reply); }));
}

void Invitations::onAnswer(const json& reply)
{
    if (toInteger(reply, "result") == 1) {
        Call::endBattle();
        if (hasField(reply, "moId"))
            HttpRpcCode::updateRoomFightInfo(room_.entry_id, reply["moId"]);
    } else if (tries_ < kMostTries) {
        delayCallBack(&scene_, kBetweenTries, [this] { challenge(); });
    } else {
        Call::endBattle();
        AlertView::toast(makeCard_().failure);
    }
}
