#pragma once

#include "app/utils/views/common/PopUpBase.h"

#include <functional>
#include <string>

class Label;

/// The client's messages and questions, in the colours of the game that runs. All but toasts keep every touch from the
/// running scene until they are answered.
class AlertView : public PopUpBaseMask {
public:
    enum Type {
        Message = 1,        // one button
        Toast = 2,          // disappears by itself, and takes no touch
        LeaveGame = 3,      // "yes" leaves the client
        Question = 4,       // "yes" and "no"
        CustomQuestion = 6, // a question with captions of its own
    };
    struct Args {
        std::string title;
        std::string content;
        /// Called when the player has agreed or closed the message, or when the toast has disappeared.
        std::function<void()> callback;
        /// Called when the player has said NO, except to LeaveGame. The back key does not count: see `onBack`.
        std::function<void()> cancelCallback;
        /// Whether even a short content lies in a scroll view.
        bool autoScroll = false;
        /// The content's text size; 0 for the usual one.
        float fontSize = 0;
        /// What the buttons of a custom question say.
        std::string callback_ttf;
        std::string cancelCallback_ttf;
        /// Called for the back key, instead of closing the question.
        std::function<void()> onBack;
    };

    /// Shows an alert over the running scene. Returns null when no scene runs.
    static Node* show(Args args, Type type, int zOrder = 300);
    static Node* toast(const std::string& text, int zOrder = 300) { return show({"", text}, Toast, zOrder); }
    /// Shows a question, and removes it when `owner` leaves the stage.
    static Node* ask(Node& owner, Args args, Type type = Question);
    /// Tells something that the player has not asked for. In a match it is a toast, which lets
    /// the player go on.
    static Node* tell(const std::string& title, const std::string& content);
    static void clear();

    AlertView(Args args, Type type);

    void onBack() override;

protected:
    void onEnter() override;

private:
    void fill(Node& panel);
    void showTexts(Node& panel);
    void letScroll(Label& content);
    void addButton(Node& panel, const std::string& name, std::function<void()> onClick);
    std::function<void()> answer(std::function<void()> callback);
    void leaveGame();

    Args args_;
    Type type_;
};
