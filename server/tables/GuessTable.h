#pragma once

#include "app/product/guess/model/Picture.h"
#include "app/product/guess/model/RoomMessages.h"
#include "server/tables/PartyTable.h"

namespace server {

/// Draw-and-guess: the players take turns to draw a word, and the others guess it.
class GuessTable : public PartyTable {
public:
    GuessTable(Lobby& lobby, long long roomId, const Terms& terms);

    int seats() const override { return 6; }
    bool awaits(long long playerId) const override;
    Manners manners() const override;
    void onArrive(Player& player) override;
    void onLeave(Player& player) override;

    const guess::Picture& picture() const { return picture_; }
    /// The word that the drawer has chosen, in the language of the player with this id; "" before the choice.
    std::string wordFor(long long playerId);
    long long drawer() const { return drawer_; }
    guess::Phase stage() const { return stage_; }
    int gamesPlayed() const { return gamesPlayed_; }

protected:
    Patience patience() const override { return {15, 5, 3}; }
    void tellBegin(const party::Begin& begin) override;
    void tellWait(const Player& to, int seconds) override { send(to, guess::StageChange{int(stage_), seconds}); }
    void tellRoom(const Player& to, long long newcomer) override;
    void tellStanding(const Player& to) override;
    void onBegin() override;
    void onGone(long long playerId) override;
    void onGameCommand(Player& player, int command, const nlohmann::json& data) override;

private:
    struct Scores {
        int round = 0;
        int sum = 0;
    };

    void missTheLost();

    // ---- Turns
    void nextTurn();
    void offerWords();
    guess::WordOffer offerFor(const Player& player);
    void choose(int word);
    void showPicture();
    void finish();
    void changeStage(guess::Phase stage, double seconds);
    /// Calls back after so many seconds, unless the stage is over by then.
    void inStage(double seconds, std::function<void()> callback);

    // ---- Drawing and guessing
    bool onDrawerCommand(int command, const nlohmann::json& data);
    void draw(const nlohmann::json& records);
    void drawSketch();
    void hear(const Player& player, const std::string& text);
    void tellWithheld(const Player& player);
    void takeGuess(const Player& player, const std::string& text);
    void letGuess(long long playerId);
    void tellHints(const Player& to);
    void tellAnswer(const Player& to);
    bool saysWord(const std::string& text) const;
    int guessers() const;
    /// How many players have yet to guess the word.
    int countGuessing() const;
    std::string languageOf(const Player& player) const;

    std::set<long long> here_; // players who are connected
    guess::Phase stage_ = guess::Phase::Waiting;
    long long stageStart_ = 0;
    long long stageEnd_ = 0;
    int stageNumber_ = 0;
    std::vector<long long> toDraw_; // who has yet to draw; the next player is the last entry
    long long drawer_ = 0;
    std::set<int> drawn_; // words that nobody is to draw again soon
    std::vector<int> offered_;
    int refreshed_ = 0;
    int word_ = 0;
    bool tellsLength_ = false;
    guess::Picture picture_;
    std::vector<long long> right_;
    std::set<long long> rightOnlookers_; // who has found the word, but only looks on
    std::set<std::string> wrong_;
    std::map<long long, Scores> scores_;
    guess::Ranking ranking_; // result of the last game
    int gamesPlayed_ = 0;
};

} // namespace server
