#pragma once

#include "app/product/baloot/model/RoomMessages.h"
#include "app/utils/views/common/PopUpBase.h"

namespace baloot {

/// The view of what a deal has brought both teams. The scene removes it.
class RoundResultView : public PopUpBaseMask {
public:
    static constexpr float kShown = 5;

    /// `before`: the scores that the deal began with. `isMatch`: the view also says how many points the player has in
    /// the tournament.
    RoundResultView(RoundResult result, const Scores& before, bool isMatch, bool isKaboot)
        : result_(std::move(result)), before_(before), isMatch_(isMatch), isKaboot_(isKaboot)
    {
    }

protected:
    void onEnter() override;

private:
    void makeRoom();
    void showTexts();
    void showTeam(const std::string& name, const TeamRound& team);
    void showProjects(const std::string& name, const std::vector<ProjectScore>& projects);
    void showGains();
    void showCountDown(int left);
    /// Lets the view grow once the last trick has been gathered, its rows come one by one, and the scores count up.
    void appear(Node& page);
    void countUp(const char* score, int from, int to);

    const RoundResult result_;
    const Scores before_;
    const bool isMatch_;
    const bool isKaboot_;
    Node* panel_ = nullptr;
};

/// The suit that the cards of a project have in common, or 0.
int suitOfProject(const Cards& cards);

} // namespace baloot
