#include "app/utils/views/common/AutoScrollView.h"

#include "app/Globals.h"
#include "app/Platform.h"
#include "app/utils/common/LanguageHandles.h"
#include "engine/nodes/Label.h"

AutoScrollView::AutoScrollView(Size size, float textSize, Color color, float margin) : margin_(margin)
{
    setSize(size);
    setBar(false);
    setSwallow(false);
    label_ = add<Label>("", textSize, GlobalGetFont());
    label_->setAnchor({0.5f, 1});
    label_->setColor(color);
    setString("");
}

void AutoScrollView::setString(const std::string& text)
{
    label_->setText(text);
    if (LANGUAGE == "ar" && Platform::name() != "android")
        label_->setAlign(HAlign::Right);
    place();
    scrollToTop();
}

void AutoScrollView::setSize(Size size)
{
    ScrollView::setSize(size);
    if (label_)
        place();
}

void AutoScrollView::place()
{
    label_->setBox({size().width - margin_, 0});
    const float height = label_->size().height;
    setInnerSize({size().width, height});
    setBounce(height > size().height);
    label_->setPosition(size().width / 2, innerSize().height);
}
