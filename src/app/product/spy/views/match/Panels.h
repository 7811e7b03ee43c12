#pragma once

#include "engine/scene/Node.h"

#include <functional>
#include <string>
#include <vector>

class BasePlayer;

// Announcements over the table, and the panels for a player who writes. Announcements take no touches, so that the
// player can use the table below.

namespace spy {

class GameUser;
struct Guess;

/// Called when an announcement has had its time, but not when it is removed earlier.
using OnGone = std::function<void()>;

/// Shows a layout whose large heading says what happens, such as that the game begins.
Node* announceWord(Node& scene, const char* layout, float seconds, OnGone onGone = nullptr);
Node* announceRound(Node& scene, int round, OnGone onGone);
/// Seconds in which announceOut shows only the face.
constexpr float kSilence = 0.8f;
/// Shows who is out, and after a moment of silence whether that was a spy. Unless it `isNews`, both show at once.
/// `player` is null if the room does not know them any more.
Node* announceOut(Node& scene, const BasePlayer* player, int role, bool isNews, OnGone onGone);
Node* announceEqualVotes(Node& scene, OnGone onGone);
/// Shows the spy who guesses the civilians' word, and what is at stake for the player.
Node* showGuesser(Node& table, const GameUser& room);
/// Shows what the spy has guessed, stamped right or wrong in the colour of what that means for the player.
Node* announceGuess(Node& scene, const GameUser& room, const Guess& guess, OnGone onGone);
Node* announceTie(Node& scene, const std::vector<const BasePlayer*>& players, OnGone onGone);

class GuessPanel;
class WordPanel;

/// The panels for a player who writes: one shows their word, the other lets a spy who is out guess or decline.
class WritingPanels {
public:
    WritingPanels(Node& scene, GameUser& room) : scene_(scene), room_(room) {}

    /// Shows the player's word for the first time, and returns the panel. After so many seconds, it flies to `place`
    /// and disappears on the way.
    Node* introduceWord(int seconds, const Node& place, OnGone onGone);
    /// Shows the panel for what the player is to write now; none unless `isWanted`.
    void refresh(bool isWanted);
    void showTime(int left) const;
    /// Whether the panel with the player's word shows.
    bool showsWord() const { return bool(word_); }
    /// The time in the panel that refresh() has opened, or null.
    Node* clock() const;

private:
    Node& scene_;
    GameUser& room_;
    Ref<WordPanel> newWord_, word_;
    Ref<GuessPanel> guess_;
};

} // namespace spy
