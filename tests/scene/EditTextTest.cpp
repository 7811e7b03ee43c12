#include "engine/ui/EditText.h"

#include <gtest/gtest.h>

namespace {

TEST(EditTextTest, TakesWhatItsRulesAllow)
{
    struct Case {
        const char* what;
        size_t maxLength;
        bool numeric;
        const char* typed;
        const char* text;
    };
    const Case cases[] = {
        {"anything", 0, false, "Hi مرحبا 你好 🌹", "Hi مرحبا 你好 🌹"},
        {"characters count, not bytes", 4, false, "你好🌹世界", "你好🌹世"},
        {"an emoji of several parts comes whole or not at all", 4, false, "ab👨‍👩‍👧c", "ab"},
        {"digits only", 4, true, "1a2-3 4.5", "1234"},
        {"digits of other scripts", 0, true, "٥۶７", "567"},
        {"one line", 0, false, "a\nb\tc\x7f", "a bc"},
        {"damaged UTF-8", 0, false, "a\xff", "a\uFFFD"},
    };
    for (const Case& c : cases) {
        EditText edited;
        edited.setMaxLength(c.maxLength);
        edited.setNumeric(c.numeric);
        edited.type(c.typed);
        EXPECT_EQ(edited.text(), c.text) << c.what;
        EXPECT_EQ(edited.caret(), edited.text().size()) << c.what;
    }
}

TEST(EditTextTest, TheCaretStepsOverWhatAReaderTakesForACharacter)
{
    for (const std::string character : {"a", "é", "你", "م", "🌹", "👍🏽", "🇪🇬", "👨‍👩‍👧", "❤️"}) {
        EditText edited;
        edited.setText("1" + character + "2");
        edited.stepBackwards();
        edited.eraseBackwards();
        EXPECT_EQ(edited.text(), "12") << character;
        edited.type(character);
        edited.stepBackwards();
        edited.eraseForwards();
        EXPECT_EQ(edited.text(), "12") << character;
        edited.stepBackwards();
        edited.stepBackwards();
        edited.eraseBackwards();
        EXPECT_EQ(edited.text(), "12") << "nothing stands before the start";
    }
}

} // namespace
