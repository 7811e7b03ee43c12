#pragma once

#include "app/product/guess/model/GameUser.h"
#include "engine/scene/Node.h"

#include <functional>

namespace guess {

class Seat {
public:
    Seat(Node& node, int number);

    const int number;
    PlayerInfo* player() const { return player_.get(); }
    /// Where the head is on the screen.
    Vec2 position() const { return node_.toScreen({0, 0}); }

    void onTap(std::function<void()> callback);
    void show(PlayerInfo* player);
    /// Whether the player may take an empty seat.
    enum class Empty { Free, Closed };
    void showEmpty(Empty empty);

    // ---- Marks

    void showReady(bool ready);
    void showAway(bool away);
    void showDrawing(bool drawing);
    void showScore(bool shown = true);
    /// Removes the turn's marks, except for the points that the drawer has won.
    void clearAnswers();
    /// Removes all marks of the turn. The score stays.
    void clearMarks();
    enum class Mark { First, Right, Drawer };
    void showPoints(Mark mark);
    /// Lets the points of a right guess show large above the head, and then drop onto it.
    void bringPoints();
    /// What hops when the player is glad.
    Node* face() const { return node_.find("player_bg"); }
    void showWrong(const std::string& guess);
    /// The area of the wrong guess on the screen; empty while there is none.
    Rect wrongArea() const;
    /// Moves the wrong guess down, to make room for a neighbour's.
    void lowerWrong();

private:
    void setShown(const char* name, bool shown) const { node_.find(name)->setVisible(shown); }

    Node& node_;
    float wrongAt_ = 0;      // the usual height of a wrong guess: see lowerWrong()
    Node* points_ = nullptr; // what showPoints() has shown last
    Ref<PlayerInfo> player_;
    long long shownId_ = 0;
    std::string shownIcon_;
};

} // namespace guess
