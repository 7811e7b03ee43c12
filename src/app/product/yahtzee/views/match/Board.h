#pragma once

#include "app/product/yahtzee/views/match/DiamondsPanel.h"
#include "app/product/yahtzee/views/match/DiceRow.h"
#include "app/product/yahtzee/views/match/SheetView.h"
#include "app/product/yahtzee/views/match/TurnButtons.h"
#include "app/utils/common/LayoutParts.h"

#include <map>
#include <optional>
#include <set>

class Clip;

namespace yahtzee {

class Seat;

/// Where the dice game is played: both players in front of their sky, the score sheet, the dice and the buttons. It
/// shows what happens in the room, whether that comes from a server, the tutorial's script or a recorded match.
class Board : public Node, public LayoutParts {
public:
    using Done = EventQueue::Done;

    explicit Board(std::shared_ptr<GameUser> room);
    ~Board() override;

    // ---- Called when the player wants something

    std::function<void()> onBack;
    std::function<void()> onRoll;
    std::function<void(int die)> onHold;
    /// Called when the player has chosen a category, which they can still change.
    std::function<void()> onChosen;
    std::function<void(int category)> onScore;
    std::function<void(Seat& seat)> onSeatTouched;
    std::function<void()> onAutoPlayEnded;
    std::function<void()> onSettings;
    std::function<void()> onStore;

    /// All that the tutorial lets the player touch now.
    struct Offer {
        bool roll = false;
        std::set<int> dice;
        int category = 0;
    };
    void offer(Offer offer);
    /// Keeps the player from making moves, and hides the buttons.
    void letWatch();

    // ---- For the scene or view that has the board

    void showRoom();
    /// Shows what the player may do now.
    void refresh();
    /// Removes the tip that explains a sign of the sheet.
    void closeTip();
    /// Stops the dice and the clocks, and drops what the board was about to show.
    void stop();
    void silence();

    /// Makes a node with a hole in it: what is added to the node shows everywhere but over the bottles and their sign.
    std::unique_ptr<Clip> makeBottleWindow() const;

    Seat* seatOf(long long playerId) const;
    const TurnButtons& buttons() const { return *buttons_; }
    const DiceRow& dice() const { return *dice_; }
    const SheetView& sheet() const { return *sheet_; }

protected:
    void onEnter() override;
    void onExit() override;

private:
    // ---- Building
    void setUpHeader();
    void showTexts();
    void setUpSigns();
    void listenToRoom();
    void refreshSeats();
    void loadSkin(int skin);

    // ---- What has happened
    void showTurn();
    void showRings();
    void showDice();
    void arrange(bool withPlay);
    void showRoll(const Roll& roll, Done done);
    float showLuck(const PlayerInfo& me);
    void showScore(const ScoredTurn& turn, Done done);
    void finishScore(const ScoredTurn& turn, Done done);
    void showOtherScore(const OtherScore& score, Done done);
    void cheer(int category);
    void celebrateBonus();
    void play(void (*sound)()) const;
    void playFlip(const ScoredTurn& turn) const;

    // ---- What the player touches
    bool mayAct() const;
    void roll();
    void hold(int die);
    void choose(int category);
    void score();
    void openTip(const Node& sign, const std::string& key);
    void explainChallenge();
    void explainAutoPlay();
    void openMenu();

    const std::shared_ptr<GameUser> room_;
    std::optional<DiceRow> dice_;
    std::optional<SheetView> sheet_;
    std::optional<TurnButtons> buttons_;
    std::optional<DiamondsPanel> diamonds_;
    std::map<long long, Ref<Seat>> seats_;
    std::set<int> skins_;
    std::optional<Offer> offer_;
    Ref<Node> tip_;
    Ref<Node> dusk_; // the darkness around the bottles, below the tip about their bonus
    bool isRolling_ = false;
    bool isWatched_ = false;
    bool isSilent_ = false;
    bool hasCelebrated_ = false;
};

} // namespace yahtzee
