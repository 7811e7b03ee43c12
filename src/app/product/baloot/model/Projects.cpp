#include "app/product/baloot/model/Projects.h"

#include <algorithm>
#include <array>
#include <tuple>

namespace baloot {

namespace {

constexpr size_t kShortest = 3, kLongest = 5;

int heightOf(int card)
{
    return rankOf(card) == Ace ? King + 1 : rankOf(card);
}

bool isFour(const Cards& cards)
{
    return cards.size() == 4 && std::all_of(cards.begin(), cards.end(), [&](int card) {
               return rankOf(card) == rankOf(cards[0]) && heightOf(card) >= Ten;
           });
}

bool isRow(Cards cards)
{
    sortInRow(cards);
    for (size_t i = 1; i < cards.size(); ++i)
        if (suitOf(cards[i]) != suitOf(cards[0]) || heightOf(cards[i]) != heightOf(cards[i - 1]) + 1)
            return false;
    return cards.size() >= kShortest && cards.size() <= kLongest;
}

void addRows(Projects& projects, Cards hand)
{
    std::sort(hand.begin(), hand.end(),
              [](int a, int b) { return std::pair(suitOf(a), -heightOf(a)) < std::pair(suitOf(b), -heightOf(b)); });
    Cards row;
    auto end = [&] {
        std::reverse(row.begin(), row.end());
        if (row.size() >= kShortest && std::find(projects.begin(), projects.end(), row) == projects.end())
            projects.push_back(row);
        row.clear();
    };
    for (int card : hand) {
        const bool follows =
            !row.empty() && suitOf(row.back()) == suitOf(card) && heightOf(row.back()) == heightOf(card) + 1;
        if (!follows || row.size() == kLongest)
            end();
        row.push_back(card);
    }
    end();
}

} // namespace

void sortInRow(Cards& cards)
{
    std::sort(cards.begin(), cards.end(),
              [](int a, int b) { return std::pair(heightOf(a), a) < std::pair(heightOf(b), b); });
}

ProjectKind kindOf(const Cards& project, bool isSun)
{
    if (isFour(project))
        return rankOf(project[0]) == Ace && isSun ? FourHundred : Hundred;
    return isRow(project) ? ProjectKind(Sira + project.size() - kShortest) : NoProject;
}

int pointsOf(ProjectKind kind)
{
    constexpr std::array kPoints{0, 20, 50, 100, 200, 20};
    return kPoints.at(kind);
}

bool overlap(const Cards& a, const Cards& b)
{
    return std::any_of(a.begin(), a.end(), [&](int card) { return holds(b, card); });
}

bool isStronger(const Cards& project, const Cards& other, bool isSun)
{
    auto strength = [=](const Cards& cards) {
        const auto highest =
            std::max_element(cards.begin(), cards.end(), [](int a, int b) { return heightOf(a) < heightOf(b); });
        return std::pair(int(kindOf(cards, isSun)), heightOf(*highest));
    };
    return strength(project) > strength(other);
}

Projects findProjects(const Cards& hand)
{
    Projects projects;
    addRows(projects, hand);
    for (int rank : {int(Ten), int(Jack), int(Queen), int(King), int(Ace)}) {
        Cards four, rest;
        for (int card : hand)
            (rankOf(card) == rank ? four : rest).push_back(card);
        if (four.size() < 4)
            continue;
        sortInRow(four);
        projects.push_back(four);
        addRows(projects, rest);
    }
    return projects;
}

Projects bestOf(Projects projects, bool isSun)
{
    std::stable_sort(projects.begin(), projects.end(),
                     [=](const Cards& a, const Cards& b) { return isStronger(a, b, isSun); });
    Projects chosen;
    for (const Cards& project : projects)
        if (std::none_of(chosen.begin(), chosen.end(), [&](const Cards& other) { return overlap(project, other); }))
            chosen.push_back(project);
    return chosen;
}

} // namespace baloot
