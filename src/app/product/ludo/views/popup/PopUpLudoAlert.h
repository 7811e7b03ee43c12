#pragma once

#include "app/utils/views/common/PopUpBase.h"

#include <string>

class Label;

/// Ludo's questions and notices, by kind: "ExitRoom" asks whether to leave the match. The owner removes it when it has
/// been answered:
///
///     alertExit->setClickHandle([this](int answer) { KW::remove(alertExit); if (answer) leave(); });
///
/// The answer is 1 for the left button and 0 for the right one.
class PopUpLudoAlert : public PopUpBaseMask {
public:
    /// `subject` stands above the text: whom it is about, say.
    explicit PopUpLudoAlert(std::string kind, std::string subject = {});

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
