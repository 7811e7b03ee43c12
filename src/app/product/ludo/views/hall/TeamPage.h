#pragma once

#include "app/GameEntryArgs.h"
#include "app/utils/common/LayoutParts.h"

#include <vector>

class LobbyPopup;

namespace ludo {

struct TeamMember;

/// Shows a team that waits for its match: its code, the faces of its members and the entry fee. Whoever is alone can
/// invite a friend.
class TeamPage : public Node, public LayoutParts {
public:
    /// The page fills the panel of `popup`, which closes when the player leaves the team.
    TeamPage(LobbyPopup& popup, GameEntryArgs team) : popup_(popup), team_(std::move(team)) {}

    void show(const std::vector<TeamMember>& members);
    /// Asks whether to leave the team.
    void leave();
    /// Closes the popup, but does not leave the team.
    void close();

protected:
    void onEnter() override;

private:
    Node* showFace(const char* seat, long long playerId, const std::string& icon) const;
    void lightInvitation(bool isLit);
    void invite() const;

    LobbyPopup& popup_;
    const GameEntryArgs team_;
    Ref<Node> partner_; // the friend's face
    Ref<Node> light_;
    Ref<Node> question_;
};

} // namespace ludo
