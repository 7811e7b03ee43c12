#pragma once

#include "app/product/guess/model/Absence.h"
#include "app/product/guess/model/Pencil.h"
#include "app/product/guess/model/PlayerInfo.h"
#include "app/utils/models/PartyRoom.h"
#include "app/utils/network/DirectLine.h"

#include <set>
#include <utility>

namespace guess {

/// A room of draw-and-guess: it takes in the server's messages (RoomMessages.h), and has the picture being drawn.
///
/// A turn: somebody chooses a word, draws it while the others guess, and all look at the picture.
class GameUser : public RoomOf<PlayerInfo, PartyRoom> {
public:
    GameUser(long long playerId, long long aid, const std::string& sessionId,
             std::shared_ptr<RoomLine> line = std::make_shared<DirectLine>(DirectLine::Pulse{15, 50, 1}));

    PlayerInfo* getSeatedMe() const { return getPlayerInfo(playerId); }
    /// The gold that the player may spend: all but `kReserve`, which is kept back for the game.
    long long getMyGold() const;
    static constexpr long long kReserve = 500;
    long long keptGold() const override { return kReserve; }

    // ---- The turn

    Phase getPhase() const { return Phase(operatorState); }
    bool isDrawer() const { return operatorId == playerId; }
    PlayerInfo* getDrawer() const { return getPlayerInfo(operatorId); }
    /// Raised when a turn's stage or drawer changes, and when the player comes in or back.
    static constexpr const char* STAGE_CHANGED = "stage_changed";
    /// The id of the drawer whose turn has just ended without a picture, or 0.
    long long missedBy = 0;

    /// Whether this state of the room may belong to the present turn: the drawer is the same, and the stage is the same
    /// or a later one.
    bool isSameTurn(const RoomInfo& info) const;
    /// Whether the player with this id draws, or has drawn, in this game.
    bool hasDrawn(long long id) const { return haveDrawn_.count(id) > 0; }
    Absence reportAbsence() { return std::exchange(absence_, {}); }

    WordOffer offer;
    void chooseWord(const Word& word);
    bool mayChoose() const { return !awaits<ChooseWord, OtherWords>() && !isReconnection; }
    /// Whether the client knows which word the player has chosen. The server may not know it yet.
    bool hasWord() const { return !word_.empty(); }
    /// For the drawer, the word; for the others, the server's hints about the word, or "" when there are none.
    std::string getHint() const;
    /// Asks the server to send hints, and the drawer's word, in the present language from now on.
    void changeLanguage();
    /// Whether the client knows the players' points. It may lack those of a game that ended while the player was away.
    bool knowsPoints() const;
    /// The word, once everybody may know it.
    std::string answer;
    /// Who has guessed the word, the first one first.
    std::vector<long long> rightPlayerList;
    bool hasGuessed(long long id) const;
    /// How many have guessed the picture. The drawer gets points only if some have, but not all.
    Guessers getGuessers() const;

    // ---- The picture

    Picture picture;
    Pencil pencil{picture};
    void sendStrokes();
    /// Ask the server to undo or redo a step. It happens with the server's answer, for all at once.
    void undo();
    void redo();

    // ---- The people in the room

    static constexpr int kSeats = 6;
    /// Asks the server for a seat. Returns false, and asks nothing, when the player has just asked for one.
    bool sitDown(int seat);
    /// Raised when the server has sent the room anew.
    static constexpr const char* SEATS_CHANGED = "seats_changed";
    /// Whether the person who has just come in had only lost the connection.
    bool isComeback = false;
    /// Whether the person with this id has lost the connection.
    bool isAway(long long id) const { return away_.count(id) > 0; }

    void reset() override;
    void setReconnection(bool reconnection) override;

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
    std::set<long long> greeted_; // who has come in and not left, even if the connection is lost
    std::set<long long> away_;
    std::vector<std::string> hints_;
    std::string word_;           // the player's own word
    bool isWordForeign_ = false; // the word was chosen in another language
    std::set<long long> haveDrawn_;
    std::optional<int> shownStage_; // the last stage of this turn that the scene has been asked to show
    bool replaying_ = false;
    std::optional<Picture> history_; // the turn's picture, which the server may send before the turn's state
    bool mustCompare_ = false;       // whether the picture has yet to be compared with the server's
    int asked_ = 0;                  // how often the player has asked for a seat
    double mayAskAgain_ = 0;
};

} // namespace guess
