#include "app/utils/views/lobby/MailBox.h"

#include "app/MyApp.h"
#include "app/Platform.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/Effects.h"
#include "app/utils/common/Ink.h"
#include "app/utils/common/KW.h"
#include "app/utils/common/Layout.h"
#include "app/utils/common/Numbers.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/models/UserData.h"
#include "app/utils/network/HttpRpcCode.h"
#include "app/utils/views/common/AlertView.h"
#include "app/utils/views/common/Loading.h"
#include "app/utils/views/lobby/TextTabs.h"
#include "engine/io/Json.h"
#include "engine/nodes/Label.h"
#include "engine/nodes/Sprite.h"
#include "engine/ui/ListView.h"

#include <optional>

namespace {

constexpr int kSuccess = 1000;
constexpr int kRead = 2, kClaimable = 1, kClaimed = 2;
constexpr float kLongestWait = 5;
constexpr float kPale = 140;
constexpr Color kPaleInk{138, 118, 196};
constexpr float kRowTitle = 420, kLetterTitle = 430, kCaption = 230, kDeleteCaption = 150;

/// Nothing when the letter cannot be read.
std::optional<MailItem> mailOf(const nlohmann::json& item)
{
    const nlohmann::json content = decodedJson(fieldOf(item, "content"));
    if (!content.is_object())
        return std::nullopt;
    const nlohmann::json reward = decodedJson(fieldOf(decodedJson(fieldOf(content, "extend")), "reward"));
    MailItem mail{toInteger(item, "mailId"), toInteger(item, "state") == kRead, int(toInteger(item, "flag"))};
    mail.title = toText(content, "title");
    mail.text = toText(content, "content");
    mail.gold = toInteger(reward, "gold");
    mail.diamonds = toInteger(reward, "diamonds");
    return mail;
}

} // namespace

// ---- The box

void MailBox::onEnter()
{
    LobbyPopup::open(LobbyStyle::layout("Mail"));
    say("title", style_.title, kLetterTitle);
    say("face_ttf", style_.none);
    showText(part("btn_delete"), "ttf", LobbyStyle::text(style_.remove), kDeleteCaption);
    click("btn_delete", [this] { askToDelete(); });
    app->userData->setNewMailSign(0);
    Platform::clearMailMessage();
    makeTabs();
}

void MailBox::makeTabs()
{
    if (!style_.other.show) {
        part("tabs").remove();
        return showMail();
    }
    for (const char* lower : {"paper", "list"}) {
        Node& place = part(lower);
        place.setSize({place.size().width, place.size().height - kTabsHeight});
        place.setPosition(place.position() - Vec2{0, kTabsHeight});
    }
    const auto showOther = [this] {
        showsMail_ = false;
        showNone(false);
        part("btn_delete").setVisible(false);
        style_.other.show(list());
    };
    TextTabs::fill(part("tabs"), {{LobbyStyle::text(style_.other.mailCaption), [this] { showMail(); }},
                                  {LobbyStyle::text(style_.other.caption), showOther}})
        ->setDefaultItem(1);
}

ListView& MailBox::list() const
{
    return part<ListView>("list");
}

void MailBox::showMail()
{
    showsMail_ = true;
    showNone(true);
    fetch();
}

void MailBox::showNone(bool isEmpty) const
{
    list().removeChildren();
    part("face_ttf").setVisible(isEmpty);
    part("btn_delete").setVisible(!isEmpty);
}

void MailBox::fetch()
{
    KW::remove(waiting_);
    waiting_ = Loading::show();
    delayCallBack(waiting_, kLongestWait, [this] { KW::remove(waiting_); });
    Platform::getUserMailList(0, whileAlive(this, [this](const json& reply) { take(reply); }));
}

void MailBox::take(const json& reply)
{
    KW::remove(waiting_);
    const json answer = decodedJson(reply);
    if (!showsMail_ || !answer.is_object())
        return;
    if (toInteger(answer, "code") != kSuccess) {
        AlertView::show({"", toText(answer, "desc")}, AlertView::Toast);
        return;
    }
    std::vector<MailItem> mails;
    for (const json& item : toList(fieldOf(decodedJson(fieldOf(answer, "params")), "list")))
        if (std::optional<MailItem> mail = mailOf(item)) {
            if (claimed_.count(mail->id))
                mail->flag = kClaimed;
            mails.push_back(*mail);
        }
    showNone(mails.empty());
    for (const MailItem& mail : mails)
        addRow(mail);
    list().scrollToTop();
}

void MailBox::addRow(const MailItem& mail)
{
    Node* row = list().add(Layout::loadNode("layout/lobby/MailRow.csb"));
    auto* title = row->find<Label>("ttf_title");
    showFitting(*title, mail.title, kRowTitle);
    Node* reward = row->find("reward");
    reward->setVisible(mail.hasReward());
    if (!mail.hasReward())
        title->setPosition(title->position().x, row->size().height / 2);
    Node *gold = reward->find("gold"), *diamonds = reward->find("diamonds");
    gold->setVisible(mail.gold > 0);
    diamonds->setVisible(mail.diamonds > 0);
    if (mail.gold <= 0)
        diamonds->setPosition(gold->position());
    showText(*gold, "ttf", "x" + std::to_string(mail.gold));
    showText(*diamonds, "ttf", "x" + std::to_string(mail.diamonds));
    row->find("chosen")->setVisible(false);
    showRead(*row, mail);
    addClickEventListener(row, [this, row, mail] { read(*row, mail); });
}

/// Sealed until it is read, golden when it holds something, and pale once there is nothing more to do.
void MailBox::showRead(const Node& row, const MailItem& mail)
{
    const bool isDone = mail.isRead && mail.flag != kClaimable;
    row.find<Label>("ttf_title")->setColor(isDone ? kPaleInk : kInk);
    row.find("reward")->setOpacity(isDone ? kPale : 255);
    row.find<Sprite>("sign")->setPicture("#lobby_letter" + std::string(mail.hasReward() ? "_gold" : "") +
                                         (mail.isRead ? "_open" : "") + ".png");
    row.find("red_sign")->setVisible(!mail.isRead);
}

void MailBox::read(Node& row, const MailItem& mail)
{
    for (Node* each : list().children())
        each->find("chosen")->setVisible(each == &row);
    MailItem opened = mail;
    opened.isRead = true;
    showRead(row, opened);
    Platform::updateUserMail(Platform::SetMail, kRead, opened.flag, opened.id);
    add(std::make_unique<Letter>(opened,
                                 [this, id = mail.id] {
                                     claimed_.insert(id);
                                     fetch();
                                 }),
        kZ);
}

void MailBox::askToDelete()
{
    AlertView::Args question{LobbyStyle::text("PROMPT"), LobbyStyle::text(style_.deleteAll)};
    question.callback = whileAlive(this, [this] {
        Platform::clearUserMailList();
        showMail();
    });
    question.callback_ttf = LobbyStyle::text("CONFIRM");
    question.cancelCallback_ttf = LobbyStyle::text("CANCEL");
    AlertView::show(question, AlertView::CustomQuestion);
}

// ---- A letter

void Letter::onEnter()
{
    LobbyPopup::open(LobbyStyle::layout("Letter"));
    showText(panel(), "title", mail_.hasReward() ? LobbyStyle::text(style_.letter) : mail_.title, kLetterTitle);
    showText(panel(), "ttf_content", mail_.text);
    showReward();
    showText(part("btn_sure"), "ttf", LobbyStyle::text(style_.claim), kCaption);
    const bool canClaim = mail_.flag == kClaimable;
    part("btn_sure").isTouched = canClaim;
    darkNode(&part("btn_sure"), !canClaim);
    click("btn_sure", [this] { claim(); });
}

/// What it brings stands in the middle when it is one thing alone. Without anything there is room for the text.
void Letter::showReward() const
{
    Node &gold = part("gold"), &diamonds = part("diamonds");
    showText(gold, "ttf", "x " + std::to_string(mail_.gold));
    showText(diamonds, "ttf", "x " + std::to_string(mail_.diamonds));
    gold.setVisible(mail_.gold > 0);
    diamonds.setVisible(mail_.diamonds > 0);
    if (gold.visible() != diamonds.visible()) {
        Node& only = gold.visible() ? gold : diamonds;
        only.setPosition(panel().size().width / 2, only.position().y);
    }
    if (!mail_.hasReward())
        part("ttf_content").setPosition(part("ttf_content").position().x, gold.position().y + 40);
}

void Letter::claim()
{
    HttpRpcCode::rcpGetMailAwards(mail_.id, whileAlive(this, [this](const nlohmann::json&) {
                                      const auto claimed = claimed_;
                                      remove();
                                      claimed();
                                  }));
}
