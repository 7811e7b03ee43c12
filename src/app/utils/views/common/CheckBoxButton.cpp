#include "app/utils/views/common/CheckBoxButton.h"

#include "app/utils/common/LabelTTF.h"

namespace {

constexpr float kCaptionMargin = 16;

} // namespace

CheckBoxButton::CheckBoxButton(const std::string& text, float fontSize, Size size, const std::string& frame,
                               std::string selFrame)
    : CheckBoxEx(frame, std::move(selFrame))
{
    if (!text.empty()) {
        auto* caption = add(std::make_unique<LabelTTF>(text, fontSize), 10);
        if (caption->size().width > size.width)
            size.width = caption->size().width + kCaptionMargin;
        caption->setPosition(size.width / 2, size.height / 2);
    }
    setSize(size);
}
