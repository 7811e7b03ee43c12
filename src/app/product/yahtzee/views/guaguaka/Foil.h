#pragma once

#include "engine/scene/Node.h"

#include <memory>
#include <vector>

class Snapshot;

namespace yahtzee {

/// The foil over the fields of a scratch card, which a finger rubs off.
class Foil : public Node {
public:
    /// A piece of foil for each field, with its middle there.
    Foil(Size area, const std::string& picture, const std::vector<Vec2>& fields);
    ~Foil() override;

    void rub(Vec2 from, Vec2 to);
    /// So much is gone from each field that the player knows what lies there.
    bool isOpen() const;
    void vanish();

private:
    struct Field {
        /// Points that still have foil, of so many.
        std::vector<Vec2> covered;
        size_t points;
    };

    std::unique_ptr<Snapshot> picture_;
    std::vector<Field> fields_;
};

} // namespace yahtzee
