#pragma once

#include "app/utils/views/common/PopUpBase.h"

#include <functional>
#include <string>

class Label;

/// The client's messages and questions, in the colours of the game that runs. An alert lies over the running scene and
/// keeps every touch from it until it is answered.
class AlertView : public PopUpBaseMask {
public:
    enum Type {
        Message = 1,        // one button
        Toast = 2,          // goes by itself, and takes no touch
        LeaveGame = 3,      // "yes" leaves the client
        Question = 4,       // "yes" and "no"
        CustomQuestion = 6, // the same with other captions
    };
    struct Args {
        std::string title;
        std::string content;
        /// The player has agreed, or the toast has gone.
        std::function<void()> callback;
        /// He has said NO. The back key says nothing: see `onBack`.
        std::function<void()> cancelCallback;
        /// For a long content.
        bool autoScroll = false;
        /// Of the content; 0 is the usual size.
        float fontSize = 0;
        /// What the buttons of a custom question say.
        std::string callback_ttf;
        std::string cancelCallback_ttf;
        /// The back key, where it has to do something else than to close the question.
        std::function<void()> onBack;
    };

    /// Nothing when no scene runs.
    static Node* show(Args args, Type type, int zOrder = 300);
    /// A question of this view, with which it goes.
    static Node* ask(Node& owner, Args args, Type type = Question);
    /// What the player has not asked for: in a match it goes by itself, since nothing may lie over the board.
    static Node* tell(const std::string& title, const std::string& content);
    /// Removes every alert of the running scene.
    static void clear();

    AlertView(Args args, Type type);

    /// Of a message the only button that there is.
    void onBack() override;

protected:
    void onEnter() override;

private:
    void fill(Node& panel);
    void showTexts(Node& panel);
    void letScroll(Label& content);
    void addButton(Node& panel, const std::string& name, std::function<void()> onClick);
    /// Calls back, and is gone.
    std::function<void()> answer(std::function<void()> callback);
    void leaveGame();

    Args args_;
    Type type_;
};
