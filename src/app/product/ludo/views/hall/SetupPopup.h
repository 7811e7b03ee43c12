#pragma once

#include "app/product/ludo/common/RoomKind.h"
#include "app/product/ludo/model/Side.h"
#include "app/utils/views/lobby/LobbyPopup.h"

namespace ludo {

/// Base of the dialogs that set up a match: what they are called, the modes to choose from and their rules, and the
/// button that begins.
class SetupPopup : public LobbyPopup {
protected:
    /// What the layouts call the cards of the modes, and what shows on the chosen one.
    struct Cards {
        std::string classic = "item_1", master = "item_2", quick = "item_3";
        std::string mark = "mask";
    };
    SetupPopup(RoomKind kind, Cards cards) : kind_(kind), cards_(std::move(cards)) {}

    void open(const std::string& layout, std::function<void()> onOpened = nullptr);

    /// What the button that begins says.
    void sayPlay(const std::string& key) const;
    virtual void choose(Mode mode);
    /// By the number of a mode, or kTeamRules.
    void openRules(int page);
    static constexpr int kTeamRules = 4;
    /// Begins a match with what has been chosen.
    virtual void play() = 0;

    const RoomKind kind_;
    const Cards cards_;
    Mode mode_ = Classic;

private:
    void showModes();
};

} // namespace ludo
