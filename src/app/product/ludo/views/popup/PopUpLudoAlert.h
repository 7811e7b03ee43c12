#pragma once

#include "app/utils/views/common/PopUpBase.h"

#include <string>

/// Ludo's questions and notices, by kind: "ExitRoom" asks whether to give up the match.
class PopUpLudoAlert : public PopUpBaseMask {
public:
    /// Asks a question over `parent`, and lets `open` refer to it. Removes an older question in `open`. The answer is 1
    /// for the button that agrees, and 0 for the other one. The back key closes the question without an answer.
    static void ask(Node& parent, Ref<Node>& open, std::string kind, std::function<void(int answer)> onAnswer = nullptr,
                    std::string subject = {});

    /// `subject` is a line above the text.
    explicit PopUpLudoAlert(std::string kind, std::string subject = {});

    void onBack() override { remove(); }
    /// True for notices, which ask nothing.
    bool isPastime() const override;

protected:
    void onEnter() override;

private:
    struct Texts;
    static const Texts* textsOf(const std::string& kind);

    void showTexts(const Texts& texts);
    void keepOnly(const char* button, const char* other);

    std::string alert_etype_;
    std::string subject_;
    Node* panel_ = nullptr;
};
