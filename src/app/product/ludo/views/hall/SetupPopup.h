#pragma once

#include "app/product/ludo/common/RoomKind.h"
#include "app/product/ludo/model/Side.h"
#include "app/utils/views/lobby/LobbyPopup.h"

namespace ludo {

/// Base of the dialogs that set up a match, a private table or a team.
class SetupPopup : public LobbyPopup {
public:
    static constexpr int kTeamRules = 4; // the page of the rules that is about teams

protected:
    /// The names of the modes' cards in the layout, and of the mark on the chosen card.
    struct Cards {
        std::string classic = "item_1", master = "item_2", quick = "item_3";
        std::string mark = "mask";
    };
    SetupPopup(RoomKind kind, Cards cards) : kind_(kind), cards_(std::move(cards)) {}

    void open(std::function<void()> onOpened = nullptr);

    void sayPlay(const std::string& key) const;
    void choose(Mode mode);
    /// Opens the rules. `page`: the number of a mode, or kTeamRules.
    void openRules(int page);
    virtual void play() = 0;

    const RoomKind kind_;
    const Cards cards_;
    Mode mode_ = Classic;

private:
    void showModes();
};

} // namespace ludo
