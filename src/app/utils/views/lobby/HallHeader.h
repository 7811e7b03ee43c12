#pragma once

#include "app/utils/common/LayoutParts.h"
#include "app/utils/views/lobby/LobbyStyle.h"
#include "engine/scene/Node.h"

#include <nlohmann/json_fwd.hpp>

/// The bar at the top of a hall. It is added to the hall's layout, and fills the nodes there. Where their names differ
/// from layout to layout, they are in LobbyStyle::Header.
class HallHeader : public Node, public LayoutParts {
public:
    /// The highest level.
    static constexpr int kLastLevel = 30;

protected:
    void onEnter() override;

private:
    void showPlayer() const;
    void showFace() const;
    void showLevel() const;
    void showExp() const;
    void showBooster() const;

    const LobbyStyle::Header& style_ = LobbyStyle::current().header;
};
