#pragma once

#include "app/utils/views/lobby/Face.h"
#include "app/utils/views/lobby/LobbyPopup.h"

#include <nlohmann/json.hpp>

namespace baloot {

/// The ranking of this week's tournaments. The best three are on a podium, and the best three of the last tournament on
/// a second one.
class WeeklyRanking : public LobbyPopup {
public:
    using json = nlohmann::json;

    void show(const json& ranking, const json& lastRanking);

protected:
    void onEnter() override;

private:
    void addStand(const char* title, const std::vector<json>& players);
    void addPlayer(const json& player, size_t place);
    void arrange() const;
    void fill(Node& node, const json& player, float faceSize);
    void openProfile(const json& player);

    Ref<Node> wait_;
    std::vector<Node*> stands_;
    std::vector<Node*> others_;
    std::vector<WaitingFace> faces_;
};

} // namespace baloot
