#include "app/product/guess/views/match/JudgeWords.h"

#include "app/product/guess/config/GuessConfigHelp.h"
#include "app/utils/common/Placeholders.h"
#include "app/utils/common/TextTools.h"

#include <map>

namespace guess {

namespace {

constexpr int kLongestSpeaker = 10; // bytes
/// The marker that stands for the "%s" of a text without named markers.
constexpr const char* kPlain = "";

struct Text {
    std::string key;
    /// The text's markers, in the order of the values that the JudgeLine has for them. Markers that begin with NAME
    /// stand for players.
    std::vector<std::string> markers;
};

const std::map<int, Text> kTexts{
    {Welcome, {"GUESS_WELCOME", {"NAME"}}},
    {kAwayLine, {"GUESS_LEAVE", {"NAME"}}},
    {3, {"GUESS_START_GAME", {}}},
    {4, {"GUESS_START_DRAW", {"NAME", "PROMPT"}}},
    {5, {"GUESS_DRAW_PROMPT", {kPlain}}},
    {kAnswerLine, {"GUESS_DRAW_ANSWER", {"ANSWER", "NUM", "NAME", "SCORE"}}},
    {Comeback, {"GUESS_COMEBACK", {"NAME"}}},
    {NewAudience, {"GUESS_TIP1", {"NAME"}}},
    {AllReady, {"GUESS_TIP4", {}}},
    {EggThrown, {"GUESS_GIFT_EGG", {"NAME1", "NAME2"}}},
    {Hurry, {"GUESS_TIP5", {}}},
    {Flower, {"GUESS_TIP16", {"NAME1", "NAME2"}}},
    {Missed, {"GUESS_TIP17", {"NAME"}}},
    {LastMissed, {"GUESS_LAST_MISSED", {"NAME"}}},
    {TurnOver, {"GUESS_TURN_OVER", {kPlain}}},
    {GameOver, {"GUESS_END_MISSED", {}}},
    {GoldChanged, {"GUESS_GOLD_CHANGE", {kPlain}}},
    {GuessedByNobody, {"GUESS_BY_NOBODY", {}}},
    {GuessedByAll, {"GUESS_BY_ALL", {}}},
    {RightWatching, {"GUESS_RIGHT_WATCHING", {}}},
};

std::string nameOf(const BasePlayer& player)
{
    return ownWay(tab_cutText(player.nickname, kLongestSpeaker));
}

} // namespace

JudgeChat::Words judgeWords(const GameUser& room, const JudgeLine& line)
{
    const auto text = kTexts.find(line.code);
    if (text == kTexts.end())
        return nullptr;
    std::map<std::string, std::string> values;
    for (size_t i = 0; i < text->second.markers.size(); ++i) {
        const std::string& marker = text->second.markers[i];
        std::string value = line.text(i);
        if (marker.rfind("NAME", 0) == 0) {
            const BasePlayer* player = room.getRoomPlayerInfo(line.id(i));
            if (!player)
                return nullptr;
            value = nameOf(*player);
        }
        values[marker] = value;
        if (i == 0)
            values[kPlain] = value;
    }
    return [key = text->second.key, values] {
        const std::string& words = GuessConfigHelp::getTip(key);
        return words.find('@') == std::string::npos && !values.empty() ? fillFormat(words, values.at(kPlain))
                                                                       : fillMarkers(words, values);
    };
}

/// Says "1. Mia (16) · 2. Layla (9)", and keeps each player in one line.
JudgeChat::Words rankingWords(const GameUser& room, const Ranking& ranking)
{
    constexpr const char* kBlank = "\u00a0";
    std::string places;
    int place = 0;
    for (const RankRow& row : ranking.rows) {
        ++place;
        const PlayerInfo* player = room.getPlayerInfo(row.playerId);
        if (!player)
            continue;
        places += (places.empty() ? "" : " · ") + std::to_string(place) + "." + kBlank + nameOf(*player);
        if (room.knowsPoints())
            places += kBlank + ("(" + std::to_string(player->sum_score) + ")");
    }
    return [places] { return places.empty() ? "" : fillFormat(GuessConfigHelp::getTip("GUESS_RANKING"), places); };
}

} // namespace guess
