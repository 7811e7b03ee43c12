#pragma once

#include "app/utils/models/UserData.h"
#include "app/utils/views/lobby/HallScene.h"

namespace baloot {

class BalootHallScene : public HallScene {
public:
    explicit BalootHallScene(const GameEntryArgs& args);

protected:
    void onEnter() override;
    Bound sendOn() override;
    void openBattle() override;
    std::map<int, std::function<void()>> links() override;
    bool needsNetwork() const override;

private:
    void connectButtons();
    void followAccount();
    void showTexts() const;
    void showNewMail() const;
    void showLeague() const;
    void showChampions() const;
    void showOffer();
    void openTournament();
    void openSettings();
    static void leave();
    static bool isAtTable();

    using Room = UserData::HallRow;
    static std::vector<Room> rooms();
    void showRooms() const;
    void showPlayerCounts(bool isAllWritten) const;
    void joinHall(const Room& room);
    void openPrivateTables();

    void onSecond();
    void showTournamentTime();

    int untilCount_ = 10; // seconds until the players in the rooms are counted again
    int sinceBegin_ = -1; // seconds since the hall's clock for the tournament reached 0; -1 before that
};

} // namespace baloot
