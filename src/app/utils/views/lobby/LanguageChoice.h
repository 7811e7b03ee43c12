#pragma once

#include "app/utils/views/lobby/LobbyPopup.h"

#include <vector>

/// The preference with the language that was chosen last. Only the desktop's login reads it.
constexpr const char* kChosenLanguage = "language";

/// Lets the player choose the language of the whole client.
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
