#include "app/product/ludo/views/panel/LudoGameChat.h"

#include "app/product/baloot/config/BalootConfigHelp.h"
#include "app/product/ludo/config/LudoConfigHelp.h"
#include "app/product/ludo/views/common/ShowText.h"
#include "app/product/ludo/views/panel/SocialMask.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/LanguageHandles.h"
#include "app/utils/common/TextTools.h"
#include "app/utils/views/chat/SendChat.h"
#include "engine/nodes/Label.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/TextField.h"

namespace ludo {

namespace {

constexpr int kLongestText = 100;
constexpr float kSendWidth = 110;
constexpr Color kNothingToSend{147, 147, 147};

} // namespace

LudoGameChat::LudoGameChat(const Node& button, std::function<void()> onClosed)
    : button_(button), onClosed_(std::move(onClosed))
{
}

void LudoGameChat::onEnter()
{
    auto* mask = add<SocialMask>(button_, "layout/ludo/Layer_Ludo_Chat.csb");
    field_ = mask->find<TextField>("edix_bg");
    field_->setMaxLength(kLongestText);
    field_->onChanged = [this] { onEdited(); };
    send_ = mask->find("btn_send_bg");
    addClickEventListenerLudo(send_, [this] { send(); });
    if (LANGUAGE == "ar")
        GlobalViewFlippingPortion(mask->find("bg"), {"edix_bg", "btn_send_bg", "ttf_nums"});
    setTexts();
    onEdited();
    showChat(*mask->find<ScrollView>("list"));
}

void LudoGameChat::onExit()
{
    if (onClosed_)
        onClosed_();
}

void LudoGameChat::setTexts()
{
    showText(*send_, "ttf", LudoConfigHelp::getTip("SEND"), kSendWidth);
    field_->setFont(GlobalGetFont());
    field_->setPlaceholder(BalootConfigHelp::getTip("START_TYPING"));
    GlobalEditboxAlignHandle(field_);
}

void LudoGameChat::changeLanguage()
{
    setTexts();
    refreshChat();
}

void LudoGameChat::onEdited()
{
    const std::string& text = field_->text();
    send_->setColor(text.empty() ? kNothingToSend : Color::white());
    find<Label>("ttf_nums")->setText(tab_cutTextNumNormal(text, "/" + std::to_string(kLongestText)));
}

void LudoGameChat::send()
{
    if (const std::string text = field_->text(); !text.empty())
        sendChat(Platform::Text, text);
    remove();
}

} // namespace ludo
