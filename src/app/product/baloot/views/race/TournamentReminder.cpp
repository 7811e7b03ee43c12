#include "app/product/baloot/views/race/TournamentReminder.h"

#include "app/Globals.h"
#include "app/MyApp.h"
#include "app/Platform.h"
#include "app/product/baloot/BalootEntries.h"
#include "app/product/baloot/views/BalootGameScene.h"
#include "app/product/baloot/views/popup/TableAlert.h"
#include "app/product/baloot/views/race/TournamentSignUp.h"
#include "app/utils/common/JsonValues.h"
#include "app/utils/common/KW.h"
#include "app/utils/views/common/Pastimes.h"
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

} // namespace

TournamentReminder::TournamentReminder() : clock_(Stage::get().scheduler().schedule([this] { onSecond(); }, 1)) {}

void TournamentReminder::updateMatchInfoHandle(const nlohmann::json& tournament)
{
    constexpr int kNotification = 3;
    constexpr long long kBefore = 300;
    const bool isOther = toInteger(tournament, "match_id") != toInteger(tournament_, "match_id");
    tournament_ = tournament;
    if (isOther)
        lastLeft_ = left();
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
    if (isTime || !reminder_)
        remind();
    if (const ViewBase* scene = AppBase::getRunningScene(); scene && scene->name() == kHall)
        followTournament();
}

void TournamentReminder::remind()
{
    ViewBase* scene = AppBase::getRunningScene();
    if (!isDue_ || (scene && scene->isAsked()))
        return;
    const bool isTable = scene && scene->name() == "BalootGameScene";
    if (left() < kToRead || !scene || (!isTable && scene->name() != kHall) || scene->child(TournamentSignUp::kTag))
        return;
    KW::remove(reminder_);
    auto* reminder = scene->add(std::make_unique<TableAlert>(isTable ? "MatchBeginAtTable" : "MatchBegin", left()), kZ);
    catchLateFinger(*scene);
    reminder->setClickHandle([this](int button) { answer(button); });
    reminder_ = reminder;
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
