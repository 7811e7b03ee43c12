#pragma once

#include "app/product/guess/model/GameUser.h"
#include "engine/scene/Node.h"

#include <functional>

namespace guess {

/// One of the six seats of the layout: who sits there, and how he fares.
class Seat {
public:
    Seat(Node& node, int number);

    const int number;
    PlayerInfo* player() const { return player_.get(); }
    /// Of the head, on the screen.
    Vec2 position() const { return node_.toScreen({0, 0}); }

    /// A tap on whoever sits here, or on the empty seat.
    void onTap(std::function<void()> callback);
    /// Nothing leaves the seat empty.
    void show(PlayerInfo* player);
    /// What an empty seat looks like.
    enum class Empty { Free, Closed };
    void showEmpty(Empty empty);

    // ---- Marks

    void showReady(bool ready);
    void showAway(bool away);
    void showDrawing(bool drawing);
    void showScore(bool shown = true);
    /// What belongs to the guessing. What the drawer has won by his picture stays.
    void clearAnswers();
    /// All of them but the score.
    void clearMarks();
    enum class Mark { First, Right, Drawer };
    void showPoints(Mark mark);
    void showWrong(const std::string& guess);
    /// Where it stands on the screen; empty while there is none.
    Rect wrongArea() const;
    /// It makes room for that of a neighbour.
    void lowerWrong();

private:
    void setShown(const char* name, bool shown) const { node_.find(name)->setVisible(shown); }

    Node& node_;
    float wrongAt_ = 0; // its height, unless it has made room
    Ref<PlayerInfo> player_;
    long long shownId_ = 0;
    std::string shownIcon_;
};

} // namespace guess
