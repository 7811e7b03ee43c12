#pragma once

#include "app/product/guess/model/GameUser.h"
#include "engine/scene/Node.h"

class Puppet;

namespace guess {

/// What shows between two games: the fox, who says whether players are missing; the gold that the last in the ranking
/// will pay; and the buttons for invitations and rules.
class Lounge : public Node {
public:
    struct Actions {
        std::function<void()> invite;
        std::function<void()> showRules;
        /// Returns the seconds until the next game begins, or 0 if that is not known.
        std::function<double()> untilNext;
    };
    /// `layout` is the layout of the match.
    Lounge(const GameUser& room, Node& layout, Actions actions)
        : room_(room), layout_(layout), actions_(std::move(actions))
    {
    }

    void setShown(bool shown);
    void refresh();
    /// Lets the fox say whether players are missing, even if he has said so before.
    void speakAgain();

protected:
    void onEnter() override;

private:
    void showTexts();
    void speak();
    std::string getWords() const;
    void showWords(const std::string& words);
    void fitSpeech();

    const GameUser& room_;
    Node& layout_;
    const Actions actions_;
    Puppet* fox_ = nullptr;
    size_t counted_ = 0; // the players in the room when the fox last spoke, or 0 if he is to speak again
    std::string words_;
};

} // namespace guess
