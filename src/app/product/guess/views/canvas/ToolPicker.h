#pragma once

#include "app/utils/views/common/PopUpBase.h"

#include <string>
#include <vector>

namespace guess {

/// The sizes or colours of a tool, in a panel above the tools.
class ToolPicker : public PopUpBase {
public:
    struct Choice {
        int id;
        std::string icon;
        std::string name = {};
        bool isWarning = false;
    };
    /// `bottom` is the height of the panel's lower edge.
    ToolPicker(float bottom, std::vector<Choice> choices, int chosen, std::function<void(int id)> onChosen);

protected:
    void onEnter() override;

private:
    Vec2 placeOf(size_t index) const;

    const float bottom_;
    const std::vector<Choice> choices_;
    const int chosen_;
    const std::function<void(int)> onChosen_;
};

} // namespace guess
