#include "app/product/baloot/views/race/TournamentSignUp.h"

#include "app/MyApp.h"
#include "app/product/baloot/BalootEntries.h"
#include "app/product/baloot/config/BalootConfigHelp.h"
#include "app/product/baloot/model/Account.h"
#include "app/product/baloot/model/Requests.h"
#include "app/product/baloot/views/rank/TournamentRules.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/Effects.h"
#include "app/utils/common/Formats.h"
#include "app/utils/common/Layout.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/event/GameEvent.h"
#include "app/utils/models/UserData.h"
#include "app/utils/network/HttpRpcCode.h"
#include "app/utils/views/common/AlertView.h"
#include "app/utils/views/common/CommonAnimation.h"
#include "app/utils/views/common/NetworkNotice.h"
#include "app/utils/views/lobby/Shortage.h"
#include "engine/nodes/Label.h"

namespace baloot {

namespace {

constexpr int kPopupZ = 100;
constexpr long long kLastMinute = 60;
/// How many seconds before the tournament its table opens.
constexpr long long kTableOpens = 10;

void say(const char* text)
{
    AlertView::toast(BalootConfigHelp::getTip(text));
}

} // namespace

TournamentSignUp::TournamentSignUp() : PopUpBaseMask(kDark), left_(app->userData->of<Account>().secondsToMatch()) {}

void TournamentSignUp::onEnter()
{
    Node* layout = add(Layout::loadLayer("layout/baloot/Layer_Baloot_Race.csb"));
    panel_ = layout->find("bg");
    panel_->find("festive")->setVisible(app->userData->getIsCorban());
    if (app->userData->getIsCorban())
        panel_->find("sheep")->add(CommonAnimation::actionZSJYang());
    constexpr float kTitleWidth = 420, kWidth = 500;
    for (const auto& [name, text, width] : {std::tuple("title", "MATCH_GOLD_CONTEST", kTitleWidth),
                                            {"first_ttf", "MATCH_FIRST_PLACE", kWidth},
                                            {"coins_ttf", "MATCH_COINS", kWidth},
                                            {"ttf_content", "MATCH_DIST_RACE_TIME", kWidth},
                                            {"sign_up", "MATCH_SIGN_UP", kWidth}})
        showText(*panel_, name, BalootConfigHelp::getTip(text), width);
    addClickEventListener(layout->find("btn_explain"), [this] { add<TournamentRules>(); });
    addClickEventListener(panel_->find("btn_close"), [this] { remove(); });
    addClickEventListener(panel_->find("btn_gold"), [this] { signUp(); });
    showTime();
    showButton();
    GameEvent::addEventListener(GameEvent::UPDATE_SERVERTIME, *this, [this](const Event&) { onSecond(); });
    GameEvent::addEventListener(Account::NEW_MATCH_INFO, *this, [this](const Event&) {
        if (isEnrolled())
            NetworkNotice::takeBackUnreachable(); // the answer to the sign-up was lost
        left_ = app->userData->of<Account>().secondsToMatch();
        showButton();
    });
}

bool TournamentSignUp::isEnrolled()
{
    return app->userData->of<Account>().getMatchInfo("is_enroll") == 1;
}

void TournamentSignUp::showTime() const
{
    panel_->find<Label>("ttf_time")->setText(serverFormatNumber1(left_));
}

void TournamentSignUp::showButton()
{
    constexpr float kWidth = 290, kFeeX = 32;
    isOpen_ = isEnrolled() || left_ >= kLastMinute;
    Node& button = *panel_->find("btn_gold");
    darkNode(&button, !isOpen_);
    panel_->find("light")->setVisible(isOpen_);
    const long long fee = app->userData->of<Account>().getMatchInfo("enroll_gold");
    const bool asksFee = !isEnrolled() && fee > 0;
    button.needsPause = asksFee;
    panel_->find("sign_up")->setVisible(isOpen_ && asksFee);
    button.find("gold_image")->setVisible(asksFee);
    Node* caption = button.find("ttf");
    caption->setPosition(button.size().width / 2 + (asksFee ? kFeeX : 0), caption->position().y);
    std::string text = asksFee ? std::to_string(fee) : BalootConfigHelp::getTip("MATCH_SIGN_UP");
    if (isEnrolled())
        text = BalootConfigHelp::getTip(hasBegun()            ? "PLAY_MATCH"
                                        : left_ < kLastMinute ? "MATCH_WILL_BEGIN"
                                                              : "MATCH_HAD_SIGN_UP");
    showText(button, "ttf", text, kWidth);
}

void TournamentSignUp::onSecond()
{
    if (left_ < 0)
        return;
    showTime();
    if (left_-- == kTableOpens && isEnrolled())
        enterTournament();
    showButton();
}

void TournamentSignUp::signUp()
{
    if (!isOpen_)
        return say("MATCH_WILL_BEGINNING");
    if (isEnrolled())
        return hasBegun() ? enterTournament() : say(left_ < kLastMinute ? "MATCH_WILL_BEGIN" : "MATCH_HAD_SIGN_UP");
    HttpRpcCode::settleAccount(whileAlive(this, [this] {
        if (!isEnrolled()) // an earlier tap without an answer may have worked
            pay();
    }));
}

void TournamentSignUp::pay()
{
    if (app->userData->getGold() < app->userData->of<Account>().getMatchInfo("enroll_gold"))
        Shortage::open(*this, Shortage::Gold, kPopupZ);
    else
        Requests::signUp();
}

} // namespace baloot
