#pragma once

#include "app/utils/views/lobby/LobbyPopup.h"

class ListView;

/// What the player switches on and off, and the ways to the language, the rules and the help page.
class Settings : public LobbyPopup {
public:
    static Settings* open(Node& scene, int z = kZ) { return scene.add(std::make_unique<Settings>(), z); }

    std::function<void()> onOpened;

protected:
    void onEnter() override;

private:
    void build();
    void addSwitch(const SettingsStyle::Switch& it);
    void addRules();
    void connectFoot();
    Node& addRow(const std::string& layout, const std::string& caption);

    const SettingsStyle& style_ = LobbyStyle::current().settings;
};
