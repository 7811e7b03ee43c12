#include "app/product/ludo/views/panel/LudoGameChatEmoji.h"

#include "app/GlobalFun.h"
#include "app/product/ludo/config/LudoConfigHelp.h"
#include "app/product/ludo/views/panel/SocialMask.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/LanguageHandles.h"
#include "app/utils/event/GameEvent.h"
#include "app/utils/views/chat/SendChat.h"

namespace ludo {

namespace {

constexpr int kFaces = 7;

} // namespace

LudoGameChatEmoji::LudoGameChatEmoji(const Node& button, std::function<void()> onClosed)
    : button_(button), onClosed_(std::move(onClosed))
{
}

void LudoGameChatEmoji::onEnter()
{
    GlobalFun::load("com_chat", GlobalFun::PATH_COMMON);
    auto* mask = add<SocialMask>(button_, "layout/ludo/Layer_Ludo_Chat_Emoji.csb");
    const auto sends = [&](const std::string& item, Platform::MessageType type, int number) {
        addClickEventListenerLudo(mask->find(item), [=] {
            sendChat(type, std::to_string(number));
            remove();
        });
    };
    for (int face = 1; face <= kFaces; ++face)
        sends("Image_" + std::to_string(face), Platform::Emotion, face);
    for (int phrase = 1; phrase <= int(LudoConfigHelp::getChatInfo().size()); ++phrase)
        sends("item_" + std::to_string(phrase), Platform::QuickPhrase, phrase);
    changLanguageHandle();
    GameEvent::addEventListener(GameEvent::EVENT_CHANGE_LANGUAGE, *this,
                                [this](const Event&) { changLanguageHandle(); });
}

void LudoGameChatEmoji::onExit()
{
    if (onClosed_)
        onClosed_();
}

void LudoGameChatEmoji::changLanguageHandle()
{
    int number = 0;
    for (const std::string& phrase : LudoConfigHelp::getChatInfo())
        GlobalLoadLanguageHandle(find("item_" + std::to_string(++number))->find("ttf"), phrase, true, true);
}

} // namespace ludo
