#pragma once

#include "packages/mvc/ViewBase.h"

namespace baloot {

/// The buttons around the table: the one that leads out, and at the bottom those for chat, voice and faces. The buttons
/// lie above the game's questions.
class TableButtons {
public:
    static constexpr int kZ = 120;

    TableButtons(ViewBase& scene, const Node& layout, std::function<void()> onHome);

    void closePanels();
    /// Lifts the home button above the AwayNotice.
    void liftHome(bool lifted);

private:
    Node& button(const std::string& name) const { return *scene_.find(name); }
    void toggle(const std::string& name, const char* layout);

    ViewBase& scene_;
    Ref<Node> panel_;
    std::string open_;
};

} // namespace baloot
