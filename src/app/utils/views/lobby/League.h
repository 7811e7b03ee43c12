#pragma once

#include "app/utils/views/lobby/Face.h"
#include "app/utils/views/lobby/LobbyPopup.h"

#include <nlohmann/json.hpp>

class ListView;

/// The weekly leagues: who has earned how much in each of them, who has how many points, and when the week ends.
class League : public LobbyPopup {
public:
    using json = nlohmann::json;
    static constexpr int kTag = 7201;

    static void open(Node& over, int z = kZ);
    void refresh();

    League() = default;
    /// Begins with `earnings`, the page of the player's own league, instead of asking for it.
    explicit League(const json& earnings) { keep(Earnings, earnings); }

protected:
    void onEnter() override;

private:
    enum Board { Earnings, Points };

    void connectButtons();
    void show(Board board);
    void showLeague(int step);
    void request();
    void keep(Board board, const json& page);

    void clear();
    void fill(const json& page);
    void showTerms(const json& page);
    void say(const std::string& message) const;
    void addRows(const std::vector<json>& ranking);
    void fillRow(Node& row, int place, const json& player);
    void pinOwnRow(Node* row, int place, const json& player);
    void openProfile(const json& player);

    void countDown();
    void showTime() const;
    void claim();

    ListView& list() const;

    const LeagueStyle& style_ = LobbyStyle::current().league;
    json pages_[2];
    json ownEarnings_; // the player's record on the newest page of earnings
    Board board_ = Earnings;
    int league_ = 0;
    bool hasPoints_ = true;
    long long end_ = 0;   // when the week ends, by the server's clock
    long long left_ = -1; // seconds until the week ends
    Timer clock_;
    std::vector<WaitingFace> faces_;
    Ref<Node> wait_;
};

/// What players see of the leagues before they have reached the level at which leagues begin.
class LeagueLocked : public LobbyPopup {
public:
    static constexpr int kFirstLevel = 5;

protected:
    void onEnter() override;

private:
    void shine(size_t light) const;
};
