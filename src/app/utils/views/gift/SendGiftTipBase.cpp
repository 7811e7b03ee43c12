#include "app/utils/views/gift/SendGiftTipBase.h"

#include "app/GlobalFun.h"
#include "app/MyApp.h"
#include "app/utils/common/KW.h"
#include "app/utils/common/LanguageHandles.h"
#include "app/utils/common/Layout.h"
#include "app/utils/common/TextTools.h"
#include "app/utils/views/common/PlayerSlot.h"
#include "app/utils/views/gift/GiftStyle.h"
#include "engine/nodes/Label.h"
#include "engine/nodes/Sprite.h"

namespace {

constexpr int kNameLength = 10;
constexpr float kNameSize = 22;
constexpr float kNameWidth = 150;
constexpr float kCaptionWidth = 220;

/// The children change sides; a text or picture keeps its own direction.
void viewFlipping(Node& panel)
{
    for (Node* child : panel.children())
        child->setPosition(panel.size().width - child->position().x, child->position().y);
}

} // namespace

SendGiftTipBase::SendGiftTipBase(long long fromPlayerId, long long toPlayerId, int giftId, int giftNum)
    : fromPlayerId_(fromPlayerId), toPlayerId_(toPlayerId), giftId_(giftId), giftNum_(giftNum)
{
    setAnchor({0.5f, 0.5f});
    setCascadesOpacity(true);
}

void SendGiftTipBase::onEnter()
{
    GlobalFun::load("com_chat", GlobalFun::PATH_COMMON);
    GlobalFun::load("gift", GlobalFun::PATH_COMMON);
    const GiftStyle& style = GiftStyle::current();
    Node* panel = add(Layout::loadNode(style.notice));
    setSize(panel->size());
    panel->setPosition(size().width / 2, size().height / 2);
    getPlayerView(fromPlayerId_, *panel->find("playerNode1"));
    getPlayerView(toPlayerId_, *panel->find("playerNode2"));

    auto* caption = panel->find<Label>("text_send");
    GlobalLanguageHandle(caption, style.noticeText(), true, true);
    fitText(*caption, kCaptionWidth);
    if (const GiftItem* gift = style.find(giftId_))
        panel->find<Sprite>("sp_gift")->setPicture(style.picture(*gift));
    const std::string count = std::to_string(giftNum_);
    panel->find<Label>("text_gift")->setText(LANGUAGE == "ar" ? count + " x" : "x" + count);
    if (LANGUAGE == "ar")
        viewFlipping(*panel);

    run(sequence(wait(2.5f), fadeOut(0.5f), removeSelf()));
}

void SendGiftTipBase::getPlayerView(long long playerId, Node& slot)
{
    const BasePlayer* player = app->gameUser ? app->gameUser->getRoomPlayerInfo(playerId) : nullptr;
    if (!player)
        return;
    showPlayerInSlot(slot, playerId, player->getIcon(), std::make_unique<Sprite>("#draw_hall_head.png"));
    auto* name = slot.add<Label>(tab_cutText(player->nickname, kNameLength), kNameSize);
    fitText(*name, kNameWidth);
    name->setAnchor({0.5f, 1});
    name->setPosition(slot.size().width / 2, -2);
}
