#pragma once

#include "engine/scene/Node.h"

#include <functional>
#include <string>
#include <vector>

class BasePlayer;

// What announces the stages of a game over the table. It takes no touches, so that the table below can be used.

namespace spy {

/// Whoever waits until an announcement has gone hears so, or is let go when something else has removed it.
using OnGone = std::function<void()>;

/// The layout of a large word in the player's language.
Node* announceWord(Node& scene, const char* layout, float seconds, OnGone onGone = nullptr);
Node* announceRound(Node& scene, int round, OnGone onGone);
/// Who is out, and what he was. He may have left by now.
Node* announceOut(Node& scene, const BasePlayer* player, int role, OnGone onGone);
Node* announceEqualVotes(Node& scene, OnGone onGone);
/// What a spy has taken for the civilians' word, and whether he was right: the name of a layout, such as "Win".
Node* announceGuess(Node& scene, const std::string& banner, const std::string& word, OnGone onGone);
/// All who are tied, face to face.
Node* announceTie(Node& scene, const std::vector<const BasePlayer*>& players, OnGone onGone);

/// The player's own word, while he thinks of what to say of it.
class WordPanel : public Node {
public:
    void show(const std::string& word) const;
    void showTime(int seconds) const;
    /// Flies to a place on the screen, and is gone there.
    void flyTo(Vec2 place, OnGone onGone);

protected:
    void onEnter() override;

private:
    Node* panel_ = nullptr;
};

/// A spy who is out may name the other word, or would rather not.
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
