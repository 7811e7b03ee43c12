#include "app/utils/views/lobby/MailBox.h"

#include "app/MyApp.h"
#include "app/Platform.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/Effects.h"
#include "app/utils/common/Formats.h"
#include "app/utils/common/Ink.h"
#include "app/utils/common/JsonValues.h"
#include "app/utils/common/KW.h"
#include "app/utils/common/Layout.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/models/UserData.h"
#include "app/utils/network/HttpRpcCode.h"
#include "app/utils/views/common/AlertView.h"
#include "app/utils/views/common/AutoScrollView.h"
#include "app/utils/views/common/Loading.h"
#include "app/utils/views/lobby/TextTabs.h"
#include "engine/io/Json.h"
#include "engine/nodes/Label.h"
#include "engine/nodes/Sprite.h"
#include "engine/ui/ListView.h"

#include <algorithm>
#include <optional>
#include <utility>

namespace {

constexpr int kSuccess = 1000;
constexpr int kRead = 2, kNothing = 0, kClaimable = 1;
constexpr float kLongestWait = 5;
constexpr float kPale = 140;
constexpr Color kPaleInk{138, 118, 196};
constexpr float kRowTitle = 420, kLetterTitle = 430, kCaption = 230, kDeleteCaption = 150;
constexpr size_t kMostThings = 4;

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
    if (reward.is_object() && LobbyStyle::current().mail.showThing)
        for (const auto& [thing, count] : reward.items())
            if (thing != "gold" && thing != "diamonds" && toInteger(count) > 0)
                mail.things.emplace_back(thing, toInteger(count));
    return mail;
}

struct PrizeRoom {
    float sign, number;
};

std::vector<Node*> showPrizes(const Node& view, const MailItem& mail, const std::string& gap, PrizeRoom room)
{
    std::vector<Vec2> places;
    std::vector<Node*> shown;
    const auto show = [&](const std::string& name, long long count) -> Node* {
        Node* prize = view.find(name);
        if (!prize)
            return nullptr;
        places.push_back(prize->position());
        prize->setVisible(count > 0);
        if (count <= 0)
            return nullptr;
        showText(*prize, "ttf", timesText(count, gap), room.number);
        prize->setPosition(places[shown.size()]);
        shown.push_back(prize);
        return prize;
    };
    show("gold", mail.gold);
    show("diamonds", mail.diamonds);
    for (size_t i = 0; i < kMostThings; ++i) {
        const bool isThere = i < mail.things.size();
        if (const Node* prize = show("thing_" + std::to_string(i + 1), isThere ? mail.things[i].second : 0))
            LobbyStyle::current().mail.showThing(*prize->find<Sprite>("sign"), mail.things[i].first, room.sign);
    }
    return shown;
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
    auto* tabs = TextTabs::fill(part("tabs"), {{LobbyStyle::text(style_.other.mailCaption), [this] { showMail(); }},
                                               {LobbyStyle::text(style_.other.caption), showOther}});
    tabs->setDefaultItem(1);
    style_.other.findNew(whileAlive(this, [this, tabs] {
        if (showsMail_)
            tabs->markNew(2);
    }));
}

ListView& MailBox::list() const
{
    return part<ListView>("list");
}

void MailBox::showMail()
{
    showsMail_ = true;
    showNone(true);
    part("face_ttf").setVisible(false); // whether there is mail is not known yet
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
    waiting_ = WaitingSign::addTo(&panel());
    delayCallBack(waiting_, kLongestWait, [this] { endWait(); });
    Platform::getUserMailList(0, whileAlive(this, [this](const json& reply) { take(reply); }));
}

void MailBox::endWait()
{
    KW::remove(waiting_);
    part("face_ttf").setVisible(showsMail_ && !list().childCount());
}

void MailBox::take(const json& reply)
{
    endWait();
    const json answer = decodedJson(reply);
    if (!showsMail_ || !answer.is_object())
        return;
    if (toInteger(answer, "code") != kSuccess) {
        const std::string reason = toText(answer, "desc");
        AlertView::toast(reason.empty() ? LobbyStyle::text("AN_UNKNOW_ERROR") : reason);
        return;
    }
    std::vector<MailItem> mails;
    for (const json& item : toList(fieldOf(decodedJson(fieldOf(answer, "params")), "list")))
        if (std::optional<MailItem> mail = mailOf(item)) {
            if (claimed_.count(mail->id))
                mail->flag = kNothing;
            mails.push_back(*mail);
        }
    const Vec2 place = list().percent();
    showNone(mails.empty());
    for (const MailItem& mail : mails) {
        addRow(mail);
        if (letter_)
            letter_->update(mail);
    }
    list().scrollTo(place);
}

void MailBox::addRow(MailItem mail)
{
    Node* row = list().add(Layout::loadNode("layout/lobby/MailRow.csb"));
    row->setName(std::to_string(mail.id));
    auto* title = row->find<Label>("ttf_title");
    showFitting(*title, mail.title, kRowTitle);
    Node* reward = row->find("reward");
    reward->setVisible(mail.hasReward());
    if (!mail.hasReward())
        title->setPosition(title->position().x, row->size().height / 2);
    showPrizes(*reward, mail, "", {36, 76});
    row->find("chosen")->setVisible(false);
    showRead(*row, mail);
    addClickEventListener(row, [this, row, mail]() mutable { read(*row, mail); });
}

void MailBox::showRead(const Node& row, const MailItem& mail)
{
    const bool isDone = mail.isRead && mail.flag != kClaimable;
    row.find<Label>("ttf_title")->setColor(isDone ? kPaleInk : kInk);
    row.find("reward")->setOpacity(isDone ? kPale : 255);
    row.find<Sprite>("sign")->setPicture("#lobby_letter" + std::string(mail.hasReward() ? "_gold" : "") +
                                         (mail.isRead ? "_open" : "") + ".png");
    row.find("red_sign")->setVisible(!mail.isRead);
}

/// Opens a letter. Only the first opening is reported to the host app: a later report could make a reward claimable
/// again that the player already has.
void MailBox::read(Node& row, MailItem& mail)
{
    for (Node* each : list().children())
        each->find("chosen")->setVisible(each == &row);
    if (!std::exchange(mail.isRead, true))
        Platform::updateUserMail(Platform::SetMail, kRead, mail.flag, mail.id);
    showRead(row, mail);
    const auto answered = [this, id = mail.id](bool isClaimed) {
        if (isClaimed)
            claimed_.insert(id);
        fetch();
    };
    letter_ = add(std::make_unique<Letter>(mail, answered, [this, id = mail.id] { forget(id); }), kZ);
}

/// Removes a letter from the list, which may have been read anew since the letter was opened.
void MailBox::forget(long long mail) const
{
    KW::remove(list().child(std::to_string(mail)));
    if (list().childCount() == 0)
        showNone(true);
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
    const bool isNamed = !mail_.hasReward() || style_.letter.empty();
    showText(panel(), "title", isNamed ? mail_.title : LobbyStyle::text(style_.letter), kLetterTitle);
    arrange(showContent(), showPrizes(panel(), mail_, " ", {92, 150}));
    offer();
    click("btn_sure", [this] { claim(); });
    click("btn_remove", [this] { throwAway(); });
}

Node& Letter::showContent() const
{
    constexpr float kLongest = 420;
    auto& text = part<Label>("ttf_content");
    showText(panel(), "ttf_content", mail_.text);
    if (text.size().height <= kLongest)
        return text;
    text.setVisible(false);
    auto* view = panel().add<AutoScrollView>(Size{text.size().width, kLongest}, text.textSize(), kInk);
    view->setString(mail_.text);
    return *view;
}

void Letter::arrange(Node& text, const std::vector<Node*>& prizes) const
{
    constexpr float kLeastHeight = 480, kAbove = 76, kBelow = 150, kMargin = 36, kGap = 24, kPitch = 136;
    const size_t rows = (prizes.size() + 1) / 2;
    const float textHeight = text.size().height + (rows ? kGap : 0), needed = textHeight + kPitch * float(rows);
    const float width = panel().size().width, height = std::max(kLeastHeight, kAbove + needed + 2 * kMargin + kBelow);
    panel().setSize({width, height});

    const float top = (height - kAbove + kBelow + needed) / 2;
    text.setPosition(width / 2, top - text.size().height / 2);
    for (size_t i = 0; i < prizes.size(); ++i) {
        const bool isAlone = i % 2 == 0 && i + 1 == prizes.size();
        prizes[i]->setPosition(isAlone ? width / 2 : prizes[i]->position().x,
                               top - textHeight - kPitch * (float(i / 2) + 0.5f));
    }
}

void Letter::offer() const
{
    const bool canClaim = mail_.flag == kClaimable, canRemove = !canClaim && !style_.removeOne.empty();
    part("btn_sure").setVisible(!canRemove);
    part("btn_remove").setVisible(canRemove);
    showText(part("btn_sure"), "ttf", LobbyStyle::text("GOT_IT"), kCaption);
    showText(part("btn_remove"), "ttf", LobbyStyle::text(style_.removeOne), kDeleteCaption);
    allowClick(part("btn_sure"), canClaim);
}

void Letter::update(const MailItem& mail)
{
    if (mail.id != mail_.id)
        return;
    mail_.flag = mail.flag;
    offer();
}

void Letter::claim()
{
    const auto take = [letter = Ref<Letter>(this), id = mail_.id, text = LobbyStyle::text(style_.claimed)] {
        AlertView::toast(text);
        Platform::updateUserMail(Platform::SetMail, kRead, kNothing, id); // or the host app would offer the prize again
        if (!letter)
            return;
        const auto answered = letter->answered_;
        letter->remove();
        answered(true);
    };
    HttpRpcCode::rpcTakeMailAwards(mail_.id, take, whileAlive(this, [this] { answered_(false); }));
}

void Letter::throwAway()
{
    Platform::updateUserMail(Platform::DeleteMail, kRead, kNothing, mail_.id);
    AlertView::toast(LobbyStyle::text(style_.removedOne));
    const auto removed = removed_;
    remove();
    removed();
}
