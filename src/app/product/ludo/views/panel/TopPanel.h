#pragma once

#include "app/product/ludo/views/popup/PopUpBase.h"

#include <string>

namespace ludo {

/// Base of the small panels that hang below the buttons at the top of a match. They take every touch, close with a tap
/// beside them, and go by themselves after five seconds.
class TopPanel : public PopUpBase {
protected:
    explicit TopPanel(const Node& button);

    /// Shows the layout below the button, within the screen. `area` is what belongs to the panel.
    void open(const std::string& layout, const std::string& area, std::function<void()> onOpened = nullptr);
    Node& part(const std::string& name) const { return *find(name); }
    /// Sets a text of Ludo's tables, as wide as there is room for.
    void show(const std::string& name, const std::string& key, float width = 0) const;

private:
    void keepOnScreen(Node& panel) const;

    Vec2 hook_;
};

} // namespace ludo
