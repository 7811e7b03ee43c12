#pragma once

#include "app/product/ludo/common/RoomKind.h"
#include "app/utils/models/UserData.h"
#include "app/utils/views/lobby/HallScene.h"

class ScrollView;

namespace ludo {

/// Ludo's hall: a card for each kind of match, and the buttons of the lobby around them.
class LudoHallScene : public HallScene {
public:
    explicit LudoHallScene(const GameEntryArgs& args);

    void onConnectionGivenUp() override;

protected:
    void onEnter() override;

    Bound sendOn() override;
    void openBattle() override { openHall(PrivateRoom); }
    std::map<int, std::function<void()>> links() override;
    bool mayFollowLinks() const override { return true; }
    /// Keeps the line open in the background: a team has to wait while the player invites friends in the host app.
    bool keepsLine() const override { return true; }

private:
    void connectButtons();
    void twinkle(int star);
    void changeLanguage();
    void showLeague();
    void showNewMail();
    void showOffer();
    void toggleSpeedTip();

    static std::vector<UserData::HallRow> halls();
    ScrollView& carousel() const;
    void addCards();
    void addDots(size_t count);
    void placeDots() const;
    void showDot(size_t middle) const;
    void showLastCard();
    void openCard(const UserData::HallRow& row);
    void openHall(RoomKind kind);
    void offerSavedGame();
    void playWithoutServer();

    void welcome();
    static bool knowsHall();
    static bool canPay();
    void guide();

    void remindOfLeague() const;

    void explainLevels();

    Node* dots_ = nullptr;
    Ref<Node> alertExit_;
    Ref<Node> speedTip_;
};

} // namespace ludo
