#pragma once

#include "app/product/ludo/model/GameUser.h"
#include "packages/mvc/ViewBase.h"

class ChatPanel;

namespace ludo {

/// The buttons around the board, and the panels that they open: menu, info and prizes above, chat and faces below. At
/// most one panel is open in each row. Lives with its scene, whose onMenuItemClick hears what is chosen in the menu.
class MatchPanels {
public:
    MatchPanels(ViewBase& scene, GameUser& room, const Node& layout);

    /// Seats 1 and 3 play against 2 and 4.
    bool isTeam = false;
    /// The player wants to read the rules of this mode: 1 to 3, or 4 for teams.
    std::function<void(int page)> onRules;

    void openInfo();
    void openPrizes();
    /// The same panel, when a match begins.
    void announcePrizes();
    /// Without it, the info button has its place.
    void showPrizeButton(bool shown);
    /// Whether there is anybody to talk to.
    void allowTalk(bool enabled);
    void closeChat();
    /// Tells the player that his turns play by themselves: once in each kind of room.
    void explainAutoPlay();
    void changeLanguage();

private:
    Node& button(const char* name) const;
    void setCaption(const char* button, const std::string& text) const;
    void refreshInfoButton();
    void openMenu();
    std::vector<std::string> colours() const;
    void toggleChat();
    void openChat();
    void takeHistory(const json& reply);
    void toggleFaces();

    ViewBase& scene_;
    GameUser& room_;
    const Node& layout_;
    /// Between the info button and the prizes.
    const float infoGap_;
    const Size infoSize_;
    Ref<Node> above_;
    Ref<ChatPanel> chat_;
    Ref<Node> faces_;
};

} // namespace ludo
