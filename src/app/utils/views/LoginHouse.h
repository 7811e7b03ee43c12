#pragma once

#include "app/utils/common/LayoutParts.h"

#include <functional>
#include <map>

struct Game;

/// The games on the desktop's login: each has a room in a doll's house, where its toy lives. Games that are not part of
/// this client are closed windows in the roof.
class LoginHouse : public Node, private LayoutParts {
public:
    explicit LoginHouse(std::function<void(int gameId)> onTap) : onTap_(std::move(onTap)) {}

    void choose(int gameId);

protected:
    void onEnter() override;

private:
    using Games = std::map<int, const Game*>; // key: the game's place in the house
    /// A game's nodes in the house. The golden frame is drawn between `room` and `toy`.
    struct Home {
        Node* room;
        Node* toy;
    };

    void addRooms(const Games& games);
    void addDormers(const Games& games);
    void addGame(const Game& game, Vec2 middle, Size size);
    void light(int gameId, bool isChosen) const;
    void moveFrame(const Node& room) const;

    std::function<void(int gameId)> onTap_;
    std::map<int, Home> homes_; // key: the game's id
    int chosen_ = 0;
};
