#pragma once

#include "app/product/ludo/model/GameUser.h"
#include "packages/mvc/ViewBase.h"

class ChatPanel;

namespace ludo {

/// The buttons around the board, and the panels that they open: menu, info and prizes above, chat and faces below. At
/// most one panel is open above the board, and one below.
class MatchPanels {
public:
    MatchPanels(ViewBase& scene, GameUser& room, const Node& layout);

    std::function<void(int page)> onRules;

    void openInfo();
    void openPrizes();
    /// Shows the prizes though the player has not asked for them. The panel does not get in the way: a touch beside it
    /// closes it, but still reaches the board and the other buttons.
    void announcePrizes();
    void showPrizeButton(bool shown);
    /// Enables the buttons for voice, chat and faces, or disables them while the player is alone in the room.
    void allowTalk(bool enabled);
    void closeChat();
    /// Closes the chat and the faces, which hide the die, after a few seconds, unless the player is writing then.
    void closeChatSoon();
    /// Tells the player that the server plays their turns, the first time that this happens in each kind of room.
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
    const float infoGap_;
    const Size infoSize_;
    Ref<Node> above_;
    Ref<ChatPanel> chat_;
    Ref<ChatPanel> faces_;
};

} // namespace ludo
