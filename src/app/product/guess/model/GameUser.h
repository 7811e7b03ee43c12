#pragma once

#include "app/product/guess/model/Absence.h"
#include "app/product/guess/model/Pencil.h"
#include "app/product/guess/model/PlayerInfo.h"
#include "app/utils/models/PartyRoom.h"
#include "app/utils/network/DirectLine.h"

#include <set>
#include <utility>

namespace guess {

/// A drawing room: it takes in what the server says (RoomMessages.h) and has the picture that is being drawn.
///
/// A turn: somebody chooses a word, draws it while the others guess, and all look at the picture.
class GameUser : public RoomOf<PlayerInfo, PartyRoom> {
public:
    GameUser(long long playerId, long long aid, const std::string& sessionId,
             std::shared_ptr<RoomLine> line = std::make_shared<DirectLine>(DirectLine::Pulse{15, 50, 1}));

    /// The player himself, if he has a seat.
    PlayerInfo* getSeatedMe() const { return getPlayerInfo(playerId); }
    /// What he may spend: some of it is kept back for the game.
    long long getMyGold() const;
    static constexpr long long kReserve = 500;

    // ---- The turn

    Phase getPhase() const { return Phase(operatorState); }
    bool isDrawer() const { return operatorId == playerId; }
    PlayerInfo* getDrawer() const { return getPlayerInfo(operatorId); }
    /// Another stage, or another drawer, or the player has come back and is to see where things are.
    static constexpr const char* STAGE_CHANGED = "stage_changed";
    /// Whose turn has just ended without a picture, or 0.
    long long missedBy = 0;

    /// Whether this may be the turn that the room knows of: none goes back.
    bool isSameTurn(const RoomInfo& info) const;
    /// In this game, or since the last time that all have.
    bool hasDrawn(long long id) const { return haveDrawn_.count(id) > 0; }
    /// What the player has yet to hear of, now that he is back. Tells it once.
    Absence reportAbsence() { return std::exchange(absence_, {}); }

    /// What the one who draws can choose from.
    WordOffer offer;
    void chooseWord(const Word& word);
    bool mayChoose() const { return !awaits<ChooseWord, OtherWords>() && !isReconnection; }
    /// The drawer has chosen it, whether or not the server has heard so.
    bool hasWord() const { return !word_.empty(); }
    /// The drawer reads his word; the others what is known of it, or nothing new ("").
    std::string getHint() const;
    /// The server tells in the new one what it tells from now on, and the drawer his word.
    void changeLanguage();
    /// Of the game that runs or has just ended. Who comes back later may not have heard of them.
    bool knowsPoints() const;
    /// The word, once everybody may know it.
    std::string answer;
    /// Have guessed it, the first one first.
    std::vector<long long> rightPlayerList;
    bool hasGuessed(long long id) const;
    /// The drawer has points only if some have guessed it, but not all.
    Guessers getGuessers() const;

    // ---- The picture

    Picture picture;
    Pencil pencil{picture};
    /// Tells the others what has been drawn since the last time.
    void sendStrokes();
    /// Asks for it. It happens when the server says so, for all at once.
    void undo();
    void redo();

    // ---- The way to a seat

    static constexpr int kSeats = 6;
    /// False when he has asked just now.
    bool sitDown(int seat);
    /// Somebody has come, or all have been told anew.
    static constexpr const char* SEATS_CHANGED = "seats_changed";
    /// Who has just come in is no newcomer: he has been here before.
    bool isComeback = false;
    /// His line is lost, as far as the server has said so.
    bool isAway(long long id) const { return away_.count(id) > 0; }

    void reset() override;
    void setReconnection(bool reconnection) override;

    std::optional<TcpFrame> getFarewell() const override { return frameOf(AskLeave{}); }
    RoomLine::Haste seatHaste() const override { return RoomLine::Together; }

private:
    void takeInfo(const RoomInfo& info);
    void takeReplay(const Replay& replay);
    void takeStage(const StageChange& change);
    void takeDrawer(long long id);
    void noteDrawing();
    void takeAnswer(const Answer& answer);
    void takeJudgeLine(const JudgeLine& line);
    void takeHints(const Hints& hints);
    void takeHistory(const json& operations);
    bool isShown(int stage) const;
    void startTurn();
    void showStage();
    template <class Question> void change(Picture::Change change);

    Absence absence_;
    std::set<long long> greeted_; // the judge has told of them
    std::set<long long> away_;
    std::vector<std::string> hints_;
    std::string word_;              // the own one
    bool isWordForeign_ = false;    // it was chosen in another language
    std::set<long long> haveDrawn_; // in this round
    std::optional<int> shownStage_; // of this turn
    bool replaying_ = false;
    std::optional<Picture> history_; // of the turn that the room's state is about to tell
    bool isBack_ = false;            // and the drawer has not heard yet what the server has
    int asked_ = 0;                  // for a seat
    double mayAskAgain_ = 0;
};

} // namespace guess
