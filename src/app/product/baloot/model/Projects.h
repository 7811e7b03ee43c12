#pragma once

#include "app/product/baloot/model/Cards.h"

/// Projects are cards of one hand that bring extra score: three to five of a suit in a row, or all four tens, jacks,
/// queens, kings or aces. King and queen of trumps count by themselves, without being declared.
namespace baloot {

enum ProjectKind { NoProject, Sira, Fifty, Hundred, FourHundred, BalootOfTrumps };

using Projects = std::vector<Cards>;

ProjectKind kindOf(const Cards& project, bool isSun);
/// What a project is worth, in card points. Ten of these score 1 in Hokom, and 2 in Sun.
int pointsOf(ProjectKind kind);
bool overlap(const Cards& a, const Cards& b);
bool isStronger(const Cards& project, const Cards& other, bool isSun);

/// The projects in a hand, with rows as long as they can be. Some may need the same card. If four of a rank are among
/// them, also lists the rows that need none of these four.
Projects findProjects(const Cards& hand);
/// Chooses projects that share no card, from the strongest down.
Projects bestOf(Projects projects, bool isSun);

/// Sorts cards as they follow each other in a row: the ace comes after the king.
void sortInRow(Cards& cards);

} // namespace baloot
