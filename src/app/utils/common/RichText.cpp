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
    : TextFlow(width), fontSize_(fontSize), defaultColor_(defaultColor), font_(font.empty() ? fontOfLanguage() : font)
{
    setString(text);
}

void RichText::setString(const std::string& text)
{
    clear();
    for (const Markup::Run& run : Markup::parseString(text, defaultColor_))
        push(run.text, {run.color, fontSize_, font_});
}
