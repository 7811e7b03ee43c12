#pragma once

#include "engine/scene/Node.h"

#include <memory>
#include <vector>

class Snapshot;

namespace yahtzee {

/// The foil over the fields of a scratch card, which a finger rubs off.
class Foil : public Node {
public:
    /// `fields` has the middle of each field.
    Foil(Size area, const std::string& picture, const std::vector<Vec2>& fields);
    ~Foil() override;

    void rub(Vec2 from, Vec2 to);
    /// Whether so much foil is gone from each field that the player can see what lies below.
    bool isOpen() const;
    void vanish();

private:
    struct Field {
        /// The points that still have foil, and how many there were at first.
        std::vector<Vec2> covered;
        size_t points;
    };

    std::unique_ptr<Snapshot> picture_;
    std::vector<Field> fields_;
};

} // namespace yahtzee
