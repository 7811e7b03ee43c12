#pragma once

#include "engine/ui/ScrollView.h"

#include <string>

class Label;

/// A text that can be scrolled when it is too long for its place. Taps go through to what lies below.
class AutoScrollView : public ScrollView {
public:
    /// The margin is what stays free beside the text, both sides together.
    explicit AutoScrollView(Size size, float textSize = 14, Color color = Color::white(), float margin = 20);

    void setString(const std::string& text);
    void setSize(Size size) override;
    Label& getTTF() { return *label_; }

private:
    void place();

    const float margin_;
    Label* label_ = nullptr;
};
