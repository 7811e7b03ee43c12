#include "app/product/baloot/views/race/TournamentReminder.h"

#include "app/Globals.h"
#include "app/MyApp.h"
#include "app/Platform.h"
#include "app/product/baloot/BalootEntries.h"
#include "app/product/baloot/config/BalootConfigHelp.h"
#include "app/product/baloot/views/BalootGameScene.h"
#include "app/product/baloot/views/popup/TableAlert.h"
#include "app/product/baloot/views/race/TournamentSignUp.h"
#include "app/utils/common/Formats.h"
#include "app/utils/common/JsonValues.h"
#include "app/utils/common/KW.h"
#include "app/utils/common/Placeholders.h"
#include "app/utils/seats/Seats.h"
#include "app/utils/views/common/AlertView.h"
#include "app/utils/views/common/Pastimes.h"
#include "app/utils/views/match/InvitationStrip.h"
#include "engine/scene/Stage.h"

#include <algorithm>
#include <iterator>

namespace baloot {

namespace {

constexpr int kZ = 125;
constexpr long long kMarks[] = {600, 180, 10}; // seconds before the tournament begins
constexpr long long kSoon = 180;
constexpr long long kToRead = 4; // seconds; with less time left, a reminder would only flash up
constexpr const char* kHall = "BalootHallScene";

/// The ordinary table at which the player sits, or null. One that they are leaving does not count.
BalootGameScene* ordinaryTable()
{
    auto* table = dynamic_cast<BalootGameScene*>(AppBase::getRunningScene());
    const bool isOrdinary = table && table->name() == "BalootGameScene";
    return isOrdinary && !app->seats->isLeaving(table->room()) ? table : nullptr;
}

std::string titleOfStrip(long long left)
{
    return fillMarkers(BalootConfigHelp::getTip("MATCH_SOON"), {{"value", serverFormatNumber(left)}});
}

} // namespace

TournamentReminder::TournamentReminder() : clock_(Stage::get().scheduler().schedule([this] { onSecond(); }, 1)) {}

TournamentReminder::~TournamentReminder()
{
    KW::remove(strip_); // it must not outlive the reminder, to which it calls back
}

void TournamentReminder::updateMatchInfoHandle(const nlohmann::json& tournament)
{
    constexpr int kNotification = 3;
    constexpr long long kBefore = 300;
    const bool isOther = toInteger(tournament, "match_id") != toInteger(tournament_, "match_id");
    tournament_ = tournament;
    if (isOther)
        lastLeft_ = left();
    if (!isEnrolled())
        KW::remove(strip_);
    if (left() >= kBefore)
        Platform::sendNotification({kNotification, HostText("101"), HostText("102"), left() - kBefore});
}

void TournamentReminder::onBetweenViewToControllPopupAlertHandle()
{
    isDue_ = isEnrolled() && left() <= kSoon;
    remind();
}

long long TournamentReminder::left() const
{
    return std::max(toInteger(tournament_, "begin_time") - SERVERTIME, 0LL);
}

bool TournamentReminder::isEnrolled() const
{
    return toInteger(tournament_, "is_enroll") == 1;
}

/// Reminds the player at each of kMarks, or as soon after it as a reminder can show.
void TournamentReminder::onSecond()
{
    const long long before = std::exchange(lastLeft_, left());
    const bool isTime = std::any_of(std::begin(kMarks), std::end(kMarks),
                                    [&](long long mark) { return before > mark && lastLeft_ <= mark; });
    isDue_ = (isDue_ || isTime) && isEnrolled();
    hasHung_ = hasHung_ && !isTime;
    if (isTime || !reminder_)
        remind();
    if (strip_)
        strip_->setTitle(titleOfStrip(lastLeft_));
    if (before > 0 && lastLeft_ == 0 && isEnrolled())
        tellStart();
    if (const ViewBase* scene = AppBase::getRunningScene(); scene && scene->name() == kHall)
        followTournament();
}

void TournamentReminder::remind()
{
    ViewBase* scene = AppBase::getRunningScene();
    const BalootGameScene* table = ordinaryTable();
    if (!isDue_ || left() < kToRead || !scene || (!table && scene->name() != kHall) ||
        scene->child(TournamentSignUp::kTag))
        return;
    KW::remove(reminder_);
    if (table && table->room().getProgress() != BaseUser::Progress::Waiting) {
        if (!hasHung_)
            showStrip();
        return;
    }
    auto* reminder = scene->add(std::make_unique<TableAlert>(table ? "MatchBeginAtTable" : "MatchBegin", left()), kZ);
    catchLateFinger(*scene);
    reminder->setClickHandle([this](int button) { answer(button); });
    reminder_ = reminder;
}

/// Asks during a match, of which the strip covers nothing. Whoever lets it pass is asked again in the hall.
void TournamentReminder::showStrip()
{
    hasHung_ = true;
    KW::remove(strip_);
    const auto answered = [this](std::optional<bool> isAccepted) {
        strip_ = nullptr; // it is on its way out
        if (isAccepted)
            answer(*isAccepted ? TableAlert::Sure : TableAlert::Closed);
    };
    strip_ = AppBase::getRunningScene()->add(
        std::make_unique<InvitationStrip>(titleOfStrip(left()), BalootConfigHelp::getTip("MATCH_LEAVE_TABLE"),
                                          answered),
        InvitationStrip::kZ);
}

/// Tells a player at an ordinary table that the tournament has begun, and forgets it: the clock may jump back, and the
/// account names the next one.
void TournamentReminder::tellStart()
{
    if (!ordinaryTable())
        return;
    KW::remove(strip_);
    AlertView::tell("", BalootConfigHelp::getTip("MATCH_PLAYING"));
    tournament_ = nullptr;
}

void TournamentReminder::answer(int answer)
{
    KW::remove(reminder_);
    isDue_ = false;
    auto* table = dynamic_cast<BalootGameScene*>(AppBase::getRunningScene());
    const bool isLast = left() <= *std::rbegin(kMarks);
    if (answer == TableAlert::Cancel && isLast && !table)
        declineTournament();
    if (answer != TableAlert::Sure)
        return;
    if (table)
        table->leaveForTournament();
    else
        leaveSearch(enterHallForTournament);
}

} // namespace baloot
