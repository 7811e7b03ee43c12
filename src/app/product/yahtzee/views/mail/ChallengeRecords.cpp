#include "app/product/yahtzee/views/mail/ChallengeRecords.h"

#include "app/Globals.h"
#include "app/MyApp.h"
#include "app/product/yahtzee/config/YahtzeeConfigHelp.h"
#include "app/product/yahtzee/model/Requests.h"
#include "app/product/yahtzee/views/ChallengeReplay.h"
#include "app/product/yahtzee/views/common/EmptyList.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/Formats.h"
#include "app/utils/common/JsonValues.h"
#include "app/utils/common/LanguageHandles.h"
#include "app/utils/common/Layout.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/models/UserData.h"
#include "app/utils/views/lobby/Face.h"
#include "engine/io/Preferences.h"
#include "engine/nodes/Label.h"
#include "engine/nodes/NineSlice.h"
#include "engine/ui/ListView.h"

#include <algorithm>
#include <utility>

namespace yahtzee {

namespace {

using nlohmann::json;

constexpr float kRecordFace = 84, kRecordName = 240, kOutcome = 130, kWatch = 250;

struct Outcome {
    const char* text;
    const char* colour;
};
constexpr Outcome kWon{"YA_MAIL_WIN", "green"}, kDrawn{"YA_MAIL_DOGFALL", "yellow"}, kLost{"YA_MAIL_DEFEATED", "red"};

const Outcome& outcomeOf(long long result, bool isChallenger)
{
    if (result != 0 && result != 2)
        return kDrawn;
    return (result == 0) == isChallenger ? kWon : kLost;
}

std::string seenKey()
{
    return "challenges_seen_" + std::to_string(app->userData->playerId);
}

/// Returns when the latest challenge ended that the player has seen in the list. A device that has never shown it takes
/// only those of the last day as new.
int64_t lastSeen()
{
    constexpr int kDay = 24 * 60 * 60;
    return Preferences::number(seenKey(), SERVERTIME - kDay);
}

/// Whether a friend has answered this challenge since the player last saw the list. Challenges that the player has
/// answered are never new: they saw at once how these ended.
bool isNew(const json& record)
{
    return toInteger(record, "playerId1") == app->userData->playerId && toInteger(record, "updateTime") > lastSeen();
}

void addRecord(ListView& list, const json& record, const json& players)
{
    const bool isChallenger = toInteger(record, "playerId1") == app->userData->playerId;
    const long long opponent = toInteger(record, isChallenger ? "playerId2" : "playerId1");
    const long long answered = toInteger(record, "updateTime");
    const Outcome& outcome = outcomeOf(toInteger(record, "result"), isChallenger);

    Node* row = list.add(Layout::loadNode("layout/yahtzee/ChallengeRecord.csb"));
    row->find<NineSlice>("outcome")->setPicture(std::string("#kit_small_") + outcome.colour + ".png");
    showText(*row, "outcome_ttf", YahtzeeConfigHelp::getTip(outcome.text), kOutcome);
    showText(*row, "vs_ttf", YahtzeeConfigHelp::getTip("YA_MAIL_VS"));
    showText(*row, "watch_ttf", YahtzeeConfigHelp::getTip("YA_MAIL_CLICKTOWATCH"), kWatch);
    const long long time = isChallenger || !answered ? toInteger(record, "createTime") : answered;
    row->find<Label>("time_ttf")->setText(timeFormat(std::time_t(time)));
    row->find<Label>("username")->setText(""); // a deleted account has no name
    for (const json& player : players)
        if (toInteger(player, "playerId") == opponent) {
            showFitting(*row->find<Label>("username"), toText(player, "username"), kRecordName);
            showFace(*row->find("head"), opponent, toText(player, "icon"), kRecordFace);
            break;
        }
    row->find("new")->setVisible(isNew(record));
    if (UserData::isArLanguage())
        GlobalViewFlipping(row);
    addClickEventListener(row, [number = toInteger(record, "id")] { ChallengeReplay::open(number); });
}

} // namespace

void showChallengeRecords(ListView& list)
{
    list.removeChildren();
    const auto show = [&list](const json& reply) {
        list.removeChildren();
        const std::vector<json> records = toList(fieldOf(reply, "data"));
        int64_t seen = lastSeen();
        for (const json& record : records) {
            addRecord(list, record, fieldOf(reply, "playerInfo"));
            seen = std::max<int64_t>(seen, toInteger(record, "updateTime"));
        }
        Preferences::setNumber(seenKey(), seen);
        if (records.empty())
            explainEmptyList(list, "YA_MAIL_NORECORD");
        list.scrollToTop();
    };
    const auto explain = [&list] {
        list.removeChildren();
        explainEmptyList(list, "YA_MAIL_RECORDS_NOT_LOADED");
    };
    Requests::getChallengeRecords(whileAlive(&list, show), whileAlive(&list, explain), true);
}

void findNewChallengeRecords(std::function<void()> found)
{
    const auto look = [found = std::move(found)](const json& reply) {
        const std::vector<json> records = toList(fieldOf(reply, "data"));
        if (std::any_of(records.begin(), records.end(), isNew))
            found();
    };
    Requests::getChallengeRecords(look, nullptr, false);
}

} // namespace yahtzee
