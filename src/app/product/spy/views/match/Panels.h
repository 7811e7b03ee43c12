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

/// Called when an announcement has had its time, but not when it is removed earlier.
using OnGone = std::function<void()>;

/// Shows a layout whose large heading says what happens, such as that the game begins.
Node* announceWord(Node& scene, const char* layout, float seconds, OnGone onGone = nullptr);
Node* announceRound(Node& scene, int round, OnGone onGone);
/// Says who is out, and whether that was a spy. `player` is null if the room does not know them any more.
Node* announceOut(Node& scene, const BasePlayer* player, int role, OnGone onGone);
Node* announceEqualVotes(Node& scene, OnGone onGone);
/// Says what a spy has guessed, and how that went: `banner` is "Win", "Failure" or "Quit".
Node* announceGuess(Node& scene, const std::string& banner, const std::string& word, OnGone onGone);
Node* announceTie(Node& scene, const std::vector<const BasePlayer*>& players, OnGone onGone);

class WordPanel : public Node {
public:
    void show(const GameUser& room) const;
    void showTime(int seconds) const;
    /// Lets the panel fly towards a place on the screen, and disappear on the way.
    void flyTo(Vec2 place, OnGone onGone);

protected:
    void onEnter() override;

private:
    Node* panel_ = nullptr;
};

/// The panel for a spy who is out, and may guess the civilians' word or decline.
class GuessPanel : public Node {
public:
    explicit GuessPanel(std::function<void()> onDecline) : onDecline_(std::move(onDecline)) {}
    void showTexts() const;
    void showTime(int seconds) const;

protected:
    void onEnter() override;

private:
    const std::function<void()> onDecline_;
};

} // namespace spy
