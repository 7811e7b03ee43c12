#include "app/utils/common/RichText.h"

#include "app/Globals.h"
#include "app/utils/common/LabelTTF.h"
#include "app/utils/common/Markup.h"

namespace {

std::string fontOfLanguage()
{
    if (LANGUAGE == "en" || LANGUAGE == "in")
        return LabelTTF::kFont;
    return LANGUAGE == "cn" ? "fonts/FZZhengHei.ttf" : "Arial";
}

} // namespace

RichText::RichText(const std::string& text, float fontSize, Color defaultColor, float width, const std::string& font)
    : RichText(text, fontSize, defaultColor, width, font, {})
{
}

RichText::RichText(const std::string& text, float fontSize, Color defaultColor, float width, const std::string& font,
                   const Accents& accents)
    : TextFlow(width), fontSize_(fontSize), defaultColor_(defaultColor), font_(font.empty() ? fontOfLanguage() : font)
{
    show(text, accents);
}

void RichText::setString(const std::string& text)
{
    clear();
    show(text, {});
}

void RichText::show(const std::string& text, const Accents& accents)
{
    bool heading = accents.rest && accents.outline;
    for (const Markup::Run& run : Markup::parseString(text, defaultColor_)) {
        Look look{accents.rest.value_or(run.color), fontSize_, font_};
        if (heading) {
            look.color = defaultColor_;
        } else if (accents.outline) {
            look.textSize -= accents.rest ? 2 : 0;
            look.outlineColor = *accents.outline;
            look.outlineWidth = accents.outlineSize;
        }
        heading = false;
        push(run.text, look);
    }
}
