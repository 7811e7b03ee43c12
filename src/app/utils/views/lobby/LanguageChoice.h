#pragma once

#include "app/utils/views/lobby/LobbyPopup.h"

#include <vector>

/// The preference that keeps what was chosen last, for a client whose host does not know its player's language.
constexpr const char* kChosenLanguage = "language";

/// The language of the whole client. Open views speak it as soon as it is confirmed.
class LanguageChoice : public LobbyPopup {
public:
    static LanguageChoice* open(Node& over, int z = kZ) { return over.add(std::make_unique<LanguageChoice>(), z); }

protected:
    void onEnter() override;

private:
    void addRow(const std::string& code, const std::string& name);
    void choose(const std::string& code);
    void confirm();

    std::string chosen_;
};
