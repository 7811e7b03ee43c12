#pragma once

#include "app/utils/views/lobby/Face.h"
#include "app/utils/views/lobby/LobbyPopup.h"

#include <nlohmann/json.hpp>

namespace baloot {

/// Who has done best in this week's tournaments: three on a stand, the others below it. On a second stand are the best
/// of the last tournament.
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
    /// His face, his name and his level.
    void fill(Node& node, const json& player, float faceSize);
    void openProfile(const json& player);

    Ref<Node> wait_;
    std::vector<Node*> stands_;
    std::vector<Node*> others_;
    std::vector<WaitingFace> faces_;
};

} // namespace baloot
