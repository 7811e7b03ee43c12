#pragma once

#include "app/utils/common/LayoutParts.h"
#include "app/utils/views/common/PopUpBase.h"

#include <string>

namespace ludo {

/// Base of the small panels that hang below the buttons at the top of a match. They close with a tap beside them, or by
/// themselves after five seconds.
class TopPanel : public PopUpBase, public LayoutParts {
protected:
    explicit TopPanel(const Node& button);

    /// Shows the layout below the button, within the screen. `area` names the panel's node in the layout: a tap beside
    /// this node closes the panel.
    void open(const std::string& layout, const std::string& area, std::function<void()> onOpened = nullptr);
    /// Shows the text of a key in the node `name`. `width` is the most that it may take; 0 for as much as it needs.
    void show(const std::string& name, const std::string& key, float width = 0) const;

private:
    /// `pointer`: where the layout has the panel's pointer, counted from the panel's left edge.
    void hang(float pointer) const;

    const Ref<const Node> button_;
};

} // namespace ludo
