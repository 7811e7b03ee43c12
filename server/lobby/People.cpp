#include "server/lobby/People.h"

#include "app/product/yahtzee/config/YahtzeeConfigHelp.h"
#include "server/tables/Table.h"

#include <functional>
#include <iterator>

namespace server {

namespace {

struct Person {
    const char* name;
    const char* country;
    int sex;
    const char* icon;
    int level;
    int league;
};

constexpr Person kPeople[] = {
    {"Layla", "AE", 2, "cat", 12, 1},     {"Omar", "SA", 1, "lion", 9, 1},       {"نور", "EG", 2, "owl", 7, 1},
    {"Budi", "ID", 1, "tiger", 6, 1},     {"Siti", "ID", 2, "rabbit", 8, 1},     {"小明", "CN", 1, "panda", 11, 1},
    {"Priya", "IN", 2, "koala", 10, 1},   {"Arjun", "IN", 1, "monkey", 5, 1},    {"Emma", "GB", 2, "fox", 13, 1},
    {"Lucas", "BR", 1, "frog", 6, 1},     {"يوسف", "JO", 1, "bear", 14, 1},      {"Mei", "TW", 2, "penguin", 9, 1},
    {"Fatima", "MA", 2, "unicorn", 4, 0}, {"Hassan", "KW", 1, "dog", 5, 0},      {"Putri", "ID", 2, "chick", 5, 0},
    {"Noah", "US", 1, "octopus", 15, 2},  {"سارة", "SA", 2, "hamster", 16, 2},   {"Raj", "IN", 1, "lion", 17, 2},
    {"Aisha", "NG", 2, "cat", 18, 3},     {"Kenji", "JP", 1, "panda", 20, 3},    {"Sofia", "ES", 2, "fox", 21, 3},
    {"Dewi", "ID", 2, "rabbit", 23, 4},   {"خالد", "AE", 1, "tiger", 24, 4},     {"Anna", "DE", 2, "owl", 25, 4},
    {"Viktor", "PL", 1, "bear", 28, 5},   {"Zainab", "IQ", 2, "unicorn", 29, 5}, {"阿傑", "TW", 1, "dog", 30, 5},
};

int choosePet(int number)
{
    std::vector<int> pets;
    for (const PetConfig& pet : YahtzeeConfigHelp::getPetList())
        if (pet.isShow)
            pets.push_back(pet.id);
    return pets[size_t(number) % pets.size()];
}

Account makeAccount(const Person& person, int number)
{
    Account account;
    account.playerId = 2001 + number;
    account.aid = 5001 + number;
    account.username = person.name;
    account.country = person.country;
    account.sex = person.sex;
    account.icon = std::string(person.icon) + ".png";
    account.league = person.league;
    for (const auto& [gameId, maker] : Table::makers())
        account.setLevel(gameId, person.level);

    // The figures differ from one made-up player to the next, as if all had played for a while.
    const int chance = (number * 37 + 11) % 50;
    account.gold = 1000 * person.level + 730 * chance;
    account.weekGold = 900 * (person.league + 1) + 310 * chance;
    account.weekPoints = 40 * person.level + 13 * chance;
    account.tournamentScore = 5 * chance;
    account.campaignScore = 4 * chance;
    account.petId = choosePet(chance);
    account.skinId = 2001 + chance % 12;
    account.items = {{account.skinId, 1}, {account.petId, 1}};
    account.counts = {{"total_earning", 12000 * person.level + 470 * chance},
                      {"player2_win_num", 3 * person.level + chance},
                      {"player2_fail_num", 2 * person.level + chance / 2},
                      {"player4_win_num", 2 * person.level},
                      {"player4_fail_num", 4 * person.level},
                      {"win_num", 2 * person.level},
                      {"fail_num", person.level + chance / 3},
                      {"sum_play_num", 5 * person.level + chance},
                      {"win_play_num", 2 * person.level + chance / 2},
                      {"flower_num", chance},
                      {"bronze_num", chance / 9}};
    return account;
}

} // namespace

std::vector<Account> makePeople()
{
    std::vector<Account> people;
    for (const Person& person : kPeople)
        people.push_back(makeAccount(person, int(people.size())));
    return people;
}

std::string iconFor(const std::string& name)
{
    return std::string(kPeople[std::hash<std::string>()(name) % std::size(kPeople)].icon) + ".png";
}

} // namespace server
