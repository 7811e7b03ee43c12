#include "app/product/baloot/model/BalootType.h"

#include "app/product/baloot/config/BalootConfigHelp.h"
#include "app/product/baloot/model/Cards.h"
#include "app/utils/models/UserData.h"

namespace baloot {

namespace {

std::string entryOf(const std::vector<const char*>& entries, int index)
{
    return index >= 0 && index < int(entries.size()) ? entries[size_t(index)] : "";
}

std::string textOf(const std::string& key)
{
    return key.empty() ? "" : BalootConfigHelp::getTip(key);
}

} // namespace

std::vector<std::string> BalootType::bidTexts(int phase)
{
    const bool isSecond = phase == SecondBids;
    const char* hokom = isSecond ? "SECOND_HOKOM" : phase == Confirming ? "CONFIRM_HOKOM" : "HOKOM";
    return {textOf(hokom), textOf("SUN"), textOf("ASHKAL"), textOf(isSecond ? "NEITHER" : "PASS")};
}

std::string BalootType::bidText(int phase, int bid)
{
    const std::vector<std::string> menu = bidTexts(phase);
    switch (bid) {
    case Hokom: return menu[0];
    case Sun: return menu[1];
    case Ashkal: return menu[2];
    case Pass: return menu[3];
    default: return "";
    }
}

std::string BalootType::contractKey(int contract)
{
    return entryOf({"", "SUN", "ASHKAL", "HOKOM", "SECOND_HOKOM", "PASS", "CONFIRM_HOKOM", "NEITHER"}, contract);
}

std::string BalootType::doubleKey(int level)
{
    return entryOf({"PASS", "", "DOUBLE", "TRIPLE", "QUADRUPLES", "GAHWA"}, level);
}

std::string BalootType::timesText(int level)
{
    return level == NotDoubled ? "" : level < Gahwa ? "\u00d7" + std::to_string(level) : "!";
}

std::string BalootType::doubleText(int level, int mode)
{
    const std::string called = textOf(doubleKey(level));
    if (mode != Close && mode != Open)
        return called;
    return called + (UserData::isArLanguage() ? " " : " & ") + textOf(mode == Close ? "CLOSE" : "OPEN");
}

std::string BalootType::projectText(int kind)
{
    return textOf(entryOf({"", "MODEL_SIRA", "MODEL_50", "MODEL_100", "MODEL_400", "MODEL_BALOOT"}, kind));
}

std::string BalootType::suitKey(int suit)
{
    return entryOf({"", "DIAMONDS", "CLUBS", "HEARTS", "SPADES", "PASS"}, suit);
}

std::string BalootType::rankNames(const std::vector<int>& cards)
{
    std::string names;
    for (int card : cards)
        names += entryOf({"", "A", "2", "3", "4", "5", "6", "7", "8", "9", "10", "J", "Q", "K"}, rankOf(card)) + " ";
    return names;
}

const std::vector<long long>& BalootType::privateStakes()
{
    static const std::vector<long long> stakes{500, 2000, 10000, 50000, 250000, 1000000};
    return stakes;
}

} // namespace baloot
