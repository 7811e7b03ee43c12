#include "app/product/ludo/views/match/Invitations.h"

#include "app/Platform.h"
#include "app/product/ludo/config/LudoConfigHelp.h"
#include "app/utils/common/Effects.h"
#include "app/utils/common/Numbers.h"
#include "app/utils/network/HttpRpcCode.h"
#include "app/utils/views/common/AlertView.h"

namespace ludo {

namespace {

constexpr int kInvitation = 2;
constexpr int kMostTries = 3;
constexpr float kBetweenTries = 0.2f;

/// Texts that the host keeps, by their numbers.
constexpr const char* kTitle = "103";
constexpr const char* kContent = "110";
constexpr const char* kRoom = "115";
constexpr const char* kTeamRoom = "116";

std::string modeText(Mode mode)
{
    switch (mode) {
    case Master: return "113";
    case Quick: return "114";
    default: return "112";
    }
}

} // namespace

void Invitations::onInviteFriendsAlert() const
{
    Platform::Share share;
    share.type = kInvitation;
    share.title = HostText(kTitle).value(room_.room_id);
    share.description = HostText(kContent)
                            .insert(room_.room_type == TeamUp ? kTeamRoom : kRoom)
                            .insert(modeText(room_.getMode()))
                            .value(room_.getAnte());
    share.extend = {{"targetId", room_.playerId}, {"hid", room_.room_type}, {"roomId", room_.room_id}};
    Platform::shareChats(share, room_.entry_id);
}

void Invitations::sendGauntlet()
{
    if (Platform::isWarWithFriends != 1 || room_.room_state != 0)
        return;
    ++sendFightingNum_;
    const HostText content = HostText(kContent).insert(kRoom).insert(modeText(room_.getMode())).value(room_.getAnte());
    Platform::sendGauntlet(room_.entry_id, HostText(kTitle).value(room_.room_id), content,
                           {{"entryId", room_.entry_id}, {"roomId", room_.room_id}},
                           whileAlive(&scene_, [this](const json& reply) { fightingPlayerCallback(reply); }));
}

void Invitations::fightingPlayerCallback(const json& reply)
{
    if (toInteger(reply, "result") == 1) {
        Platform::isWarWithFriends = 0;
        if (hasField(reply, "moId"))
            HttpRpcCode::updateRoomFightInfo(room_.entry_id, reply["moId"]);
    } else if (sendFightingNum_ < kMostTries) {
        delayCallBack(&scene_, kBetweenTries, [this] { sendGauntlet(); });
    } else {
        Platform::isWarWithFriends = 0;
        AlertView::show({"", LudoConfigHelp::getTip("LUDO_FIGHTING_ERROR")}, AlertView::Toast);
    }
}

} // namespace ludo
