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
#include "app/utils/views/common/Pastimes.h"
#include "app/utils/views/match/InvitationStrip.h"
#include "engine/scene/Stage.h"

#include <algorithm>
#include <iterator>

namespace baloot {

namespace {

constexpr int kZ = 125;
constexpr long long kTimes[] = {600, 180, 10, 0}; // seconds before the tournament begins
constexpr long long kSoon = 180;
constexpr long long kLast = 10;
constexpr long long kToRead = 4; // seconds; with less time left, a question would only flash up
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
    if (!left)
        return BalootConfigHelp::getTip("MATCH_PLAYING");
    return fillMarkers(BalootConfigHelp::getTip("MATCH_SOON"), {{"value", serverFormatNumber(left)}});
}

} // namespace

TournamentReminder::TournamentReminder() : clock_(Stage::get().scheduler().schedule([this] { onSecond(); }, 1)) {}

TournamentReminder::~TournamentReminder()
{
    KW::remove(question_); // it must not outlive the reminder, to which it calls back
}

void TournamentReminder::updateMatchInfoHandle(const nlohmann::json& tournament)
{
    constexpr int kNotification = 3;
    constexpr long long kBefore = 300;
    const bool isOther = toInteger(tournament, "match_id") != toInteger(tournament_, "match_id");
    const bool isPutOff = toInteger(tournament, "begin_time") > toInteger(tournament_, "begin_time");
    tournament_ = tournament;
    if (isOther || isPutOff)
        reached_ = timesReached();
    if (!isEnrolled())
        KW::remove(question_);
    if (left() >= kBefore)
        Platform::sendNotification({kNotification, HostText("101"), HostText("102"), left() - kBefore});
}

void TournamentReminder::onBetweenViewToControllPopupAlertHandle()
{
    asks_ = isEnrolled() && left() <= kSoon ? Asks::Anywhere : Asks::Nowhere;
    ask();
}

long long TournamentReminder::left() const
{
    return std::max(toInteger(tournament_, "begin_time") - SERVERTIME, 0LL);
}

bool TournamentReminder::isEnrolled() const
{
    return toInteger(tournament_, "is_enroll") == 1;
}

int TournamentReminder::timesReached() const
{
    return int(std::count_if(std::begin(kTimes), std::end(kTimes), [this](long long time) { return left() <= time; }));
}

/// Asks the player at each of kTimes, or as soon after it as a question can show. Each comes once, even if the clock
/// jumps back.
void TournamentReminder::onSecond()
{
    const bool isTime = timesReached() > reached_;
    reached_ = std::max(reached_, timesReached());
    if (!isEnrolled())
        asks_ = Asks::Nowhere;
    else if (isTime)
        asks_ = Asks::Anywhere;
    if (isTime || !question_)
        ask();
    if (auto* strip = dynamic_cast<InvitationStrip*>(question_.get()))
        strip->setTitle(titleOfStrip(left()));
    if (const ViewBase* scene = AppBase::getRunningScene(); scene && scene->name() == kHall)
        followTournament();
}

void TournamentReminder::ask()
{
    ViewBase* scene = AppBase::getRunningScene();
    const BalootGameScene* table = ordinaryTable();
    const bool isInHall = scene && scene->name() == kHall && !scene->child(TournamentSignUp::kTag);
    const bool isInMatch = table && table->room().getProgress() != BaseUser::Progress::Waiting;
    if (asks_ == Asks::Nowhere || !(table || isInHall) || (left() < kToRead && !(isInMatch && left() == 0)))
        return;
    if (isInMatch)
        return askInMatch();
    KW::remove(question_);
    auto* question = scene->add(std::make_unique<TableAlert>(table ? "MatchBeginAtTable" : "MatchBegin", left()), kZ);
    catchLateFinger(*scene);
    question->setClickHandle([this](int button) { answer(button); });
    question_ = question;
}

/// Asks once, with a strip at the top edge, below which the match goes on. Whoever lets it pass is asked again in the
/// hall. A strip that still hangs when the tournament begins says so.
void TournamentReminder::askInMatch()
{
    const bool hangs = dynamic_cast<InvitationStrip*>(question_.get());
    if (std::exchange(asks_, Asks::OutsideMatches) == Asks::OutsideMatches || hangs)
        return;
    KW::remove(question_);
    const auto answered = [this](std::optional<bool> isAccepted) {
        question_ = nullptr; // it is on its way out
        if (isAccepted)
            answer(*isAccepted ? TableAlert::Sure : TableAlert::Cancel);
    };
    question_ = AppBase::getRunningScene()->add(
        std::make_unique<InvitationStrip>(titleOfStrip(left()), "MATCH_LEAVE_TABLE", true, answered),
        InvitationStrip::kZ);
}

void TournamentReminder::answer(int answer)
{
    KW::remove(question_);
    asks_ = Asks::Nowhere;
    if (left() <= kLast)
        reached_ = int(std::size(kTimes)); // asks no more at the start
    auto* table = dynamic_cast<BalootGameScene*>(AppBase::getRunningScene());
    if (answer == TableAlert::Cancel && left() <= kLast && !table)
        declineTournament();
    if (answer != TableAlert::Sure)
        return;
    if (table)
        table->leaveForTournament();
    else
        leaveSearch(enterHallForTournament);
}

} // namespace baloot
