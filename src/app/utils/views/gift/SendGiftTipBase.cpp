#include "app/utils/views/gift/SendGiftTipBase.h"

#include "app/Globals.h"
#include "app/MyApp.h"
#include "app/utils/common/Formats.h"
#include "app/utils/common/LanguageHandles.h"
#include "app/utils/common/Layout.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/models/BaseUser.h"
#include "app/utils/views/common/PlayerSlot.h"
#include "app/utils/views/gift/GiftStyle.h"
#include "engine/nodes/Label.h"
#include "engine/nodes/Sheets.h"
#include "engine/nodes/Sprite.h"
#include "engine/scene/Stage.h"

#include <algorithm>

namespace {

constexpr float kNameSize = 22;
constexpr float kTipNameWidth = 150;
constexpr float kTipCaptionWidth = 220;
constexpr float kNumberWidth = 112;
constexpr float kMargin = 10;

} // namespace

SendGiftTipBase::SendGiftTipBase(long long fromPlayerId, long long toPlayerId, int giftId, int giftNum)
    : fromPlayerId_(fromPlayerId), toPlayerId_(toPlayerId), giftId_(giftId), giftNum_(giftNum)
{
    setAnchor({0.5f, 0.5f});
    setCascadesOpacity(true);
}

void SendGiftTipBase::onEnter()
{
    Sheets::use(*this, "common/com_chat common/gift");
    const GiftStyle& style = GiftStyle::current();
    Node* panel = add(Layout::loadNode(style.notice));
    setSize(panel->size());
    panel->setPosition(size().width / 2, size().height / 2);
    fitToScreen([this] { setScale(std::min(1.0f, (Stage::get().size().width - 2 * kMargin) / size().width)); });
    getPlayerView(fromPlayerId_, *panel->find("playerNode1"));
    getPlayerView(toPlayerId_, *panel->find("playerNode2"));

    showText(*panel, "text_send", style.noticeText(), kTipCaptionWidth);
    if (const GiftItem* gift = style.find(giftId_))
        panel->find<Sprite>("sp_gift")->setPicture(style.picture(*gift));
    auto* number = panel->find<Label>("text_gift");
    number->setText(timesText(giftNum_));
    number->fit(kNumberWidth);
    if (LANGUAGE == "ar")
        GlobalViewFlipping(panel);

    run(sequence(wait(2.5f), fadeOut(0.5f), removeSelf()));
}

void SendGiftTipBase::getPlayerView(long long playerId, Node& slot)
{
    const BasePlayer* player = app->gameUser ? app->gameUser->getRoomPlayerInfo(playerId) : nullptr;
    if (!player)
        return;
    showPlayerInSlot(slot, playerId, player->getIcon());
    auto* name = slot.add<Label>("", kNameSize);
    showFitting(*name, player->nickname, kTipNameWidth);
    name->setAnchor({0.5f, 1});
    name->setPosition(slot.size().width / 2, -2);
}
