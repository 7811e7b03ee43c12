#pragma once

#include "app/product/spy/model/GameUser.h"
#include "engine/scene/Node.h"

namespace spy {

/// How a game has ended for the player, and who took part in it, even if they leave afterwards.
class Outcome {
public:
    Outcome(const GameUser& room, const Result& result);

    /// Whether the player was a spy. Those who looked on count as civilians.
    bool isSpy() const { return isSpy_; }
    bool hasWon() const { return result_.winner == (isSpy_ ? Spy : Civilian); }
    /// The gold that the player has won or lost, such as "+ 500" or "-100".
    std::string gold() const;
    std::string reason() const;
    int seconds() const { return result_.seconds; }

    /// Fills in what the result and the card to share have in common.
    void show(const Node& layout) const;

private:
    struct Person {
        long long id = 0;
        std::string icon;
        int seat = 0;
    };
    static std::vector<Person> peopleOf(const GameUser& room, const Players& players);
    /// Returns the name of one of `players` who has left without having been voted out; "" if nobody has.
    static std::string deserterOf(const GameUser& room, const Players& players);
    void showPerson(Node& head, const Person& person) const;

    const Result result_;
    const std::string guessed_; // the civilians' word, if a spy has guessed it
    const std::string deserter_;
    const long long own_;
    const bool isSpy_;
    const std::vector<Person> spies_;
    const std::vector<Person> civilians_;
};

} // namespace spy
