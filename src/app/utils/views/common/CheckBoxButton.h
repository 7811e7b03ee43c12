#pragma once

#include "app/utils/views/common/CheckBoxEx.h"

/// A tab: a box with a caption.
class CheckBoxButton : public CheckBoxEx {
public:
    /// The tab is wider than `size` if its caption needs more space.
    CheckBoxButton(const std::string& text, float fontSize, Size size, const std::string& frame, std::string selFrame);
};
