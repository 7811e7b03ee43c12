/*
 * Checks a text field from the tap that gives it the keyboard to the moment it loses it. A tap
 * makes the field the stage's text target; typing, erasing and caret moves then go to that target,
 * and the field answers with its text and its callbacks. The tests compare the order of these
 * callbacks, or type a "|" to make the place of the caret visible in the text. With no field being
 * edited, textTarget() is null, so a tap has to come first.
 */
#include "support/StageTest.h"

#include "engine/ui/Button.h"
#include "engine/ui/TextField.h"

namespace {

using Lines = std::vector<std::string>;

class TextFieldTest : public StageTest {
protected:
    // The field is 300 wide around its middle, so by default it reaches from x 50 to 350. The taps
    // at fixed points below rely on this.
    TextField* show(Vec2 middle = {200, 200})
    {
        TextField* field = scene->add<TextField>(Size{300, 60});
        field->setTextSize(30);
        field->setPosition(middle);
        field->onBegan = [this] { events.push_back("began"); };
        field->onChanged = [this, field] { events.push_back("changed " + field->text()); };
        field->onEnded = [this] { events.push_back("ended"); };
        field->onReturn = [this] { events.push_back("return"); };
        return field;
    }

    Lines events;
};

TEST_F(TextFieldTest, ATapBeginsAndATouchElsewhereOrTheReturnKeyEnds)
{
    TextField* field = show();
    tap(field);
    type("مرحبا 你好");
    stage.textTarget()->eraseBackwards();
    tap({500, 500});
    EXPECT_EQ(stage.textTarget(), nullptr);
    EXPECT_EQ(events, (Lines{"began", "changed مرحبا 你好", "changed مرحبا 你", "ended"}));

    events.clear();
    tap(field);
    stage.textTarget()->submitText();
    // The field has already ended when the return is told, so a handler of onReturn finds the
    // editing over.
    EXPECT_EQ(events, (Lines{"began", "ended", "return"}));
}

TEST_F(TextFieldTest, WhoHasKeysWritesOnUntilSomethingElseIsPressed)
{
    TextField* field = show();
    stage.hasKeys = true;
    tap(field);
    // With real keys a tap on empty ground doesn't end the editing, unlike in the test above.
    // Pressing the button does.
    tap({500, 500});
    type("a");
    EXPECT_EQ(field->text(), "a");
    auto* button = scene->add<Button>();
    button->setSize({100, 100});
    button->setPosition(500, 500);
    tap(button);
    EXPECT_EQ(stage.textTarget(), nullptr);
}

TEST_F(TextFieldTest, TheChangedHandlerMaySetTheTextItself)
{
    TextField* field = show();
    field->setNumeric(true);
    field->setMaxLength(4);
    Lines seen;
    field->onChanged = [&] {
        seen.push_back(field->text());
        // Sets the text from within its own change, which calls the handler again before the first
        // call is done. Hence "0" and then "" are seen.
        if (field->text() == "0")
            field->setText("");
    };
    tap(field);
    type("0");
    EXPECT_EQ(seen, (Lines{"0", ""}));
    // The five digits arrive as one change, already cut to four, which makes the third entry in
    // seen.
    type("12345");
    EXPECT_EQ(field->text(), "1234");
    field->setText("1234");
    EXPECT_EQ(seen.size(), 3u) << "nothing has changed";
}

TEST_F(TextFieldTest, ASecretCanBeEditedBehindItsDots)
{
    TextField* field = show();
    field->setSecret(true);
    tap(field);
    type("héllo👩‍🚀");
    // The astronaut is several code points joined into one sign, and a single step back has to
    // remove them all.
    stage.textTarget()->eraseBackwards();
    // One point inside the left edge, which puts the caret before the first dot. The tap on the
    // other side puts it behind the last.
    tap(middleOf(*field) - Vec2{149, 0});
    type("é");
    EXPECT_EQ(field->text(), "éhéllo");
    tap(middleOf(*field) + Vec2{149, 0});
    stage.textTarget()->eraseBackwards();
    EXPECT_EQ(field->text(), "éhéll");
}

TEST_F(TextFieldTest, ASelectedTextIsReplacedAsAWhole)
{
    TextField* field = show();
    tap(field);
    // Each case acts on the selected "old", then a "|" is typed. Left and Right don't step from
    // the caret but drop the selection and go to its start or end.
    const std::pair<void (*)(TextTarget&), const char*> cases[] = {
        {[](TextTarget& target) { target.typeText("new"); }, "new|"},
        {[](TextTarget& target) { target.eraseBackwards(); }, "|"},
        {[](TextTarget& target) { target.eraseForwards(); }, "|"},
        {[](TextTarget& target) { target.moveCaret(CaretMove::Left); }, "|old"},
        {[](TextTarget& target) { target.moveCaret(CaretMove::Right); }, "old|"},
    };
    for (const auto& [act, result] : cases) {
        field->setText("old");
        // setText() has to drop the selection of the round before, or this would not be empty.
        EXPECT_EQ(stage.textTarget()->selectedText(), "");
        stage.textTarget()->selectAll();
        EXPECT_EQ(stage.textTarget()->selectedText(), "old");
        act(*stage.textTarget());
        type("|");
        EXPECT_EQ(field->text(), result);
    }
    field->setSecret(true);
    stage.textTarget()->selectAll();
    EXPECT_EQ(stage.textTarget()->selectedText(), "") << "nobody copies a password";
}

TEST_F(TextFieldTest, TheKeyboardGoesFromFieldToFieldAndAwayWithThem)
{
    TextField* first = show();
    TextField* second = show({200, 400});
    tap(first);
    tap(second);
    EXPECT_EQ(events, (Lines{"began", "ended", "began"}));
    EXPECT_TRUE(second->editing());
    stage.textTarget()->passKeyboardOn(false);
    EXPECT_TRUE(first->editing()) << "after the last comes the first";
    // With true it goes backwards, and before the first comes the last.
    stage.textTarget()->passKeyboardOn(true);
    EXPECT_TRUE(second->editing());
    Node* popup = scene->add<Node>();
    popup->setSize(stage.size());
    TouchListener all;
    all.began = [](const Touch&) { return true; };
    // Covers the whole stage and takes touches. A field that can't be tapped may not get the
    // keyboard either, so it stays where it is.
    popup->listenTouch(all);
    stage.textTarget()->passKeyboardOn(false);
    EXPECT_TRUE(second->editing()) << "the other one is out of reach";
    popup->remove();
    second->setVisible(false);
    advance(1);
    EXPECT_EQ(stage.textTarget(), nullptr);

    events.clear();
    tap(first);
    first->remove();
    EXPECT_EQ(stage.textTarget(), nullptr);
    // A removed field doesn't tell that it ended, unlike one left by a tap.
    EXPECT_EQ(events, (Lines{"began"}));
}

TEST_F(TextFieldTest, TheCaretGoesWhereTheReaderExpects)
{
    struct Case {
        const char* text;
        std::vector<CaretMove> moves;
        const char* typed;
    };
    using M = CaretMove;
    // The caret starts behind the text. Left and Right follow what is seen: in Arabic the text
    // runs to the left, so Right goes back by a letter and Left goes on by one. Start and End
    // follow the order of reading.
    const Case cases[] = {
        {"ab", {M::Left}, "a|b"},
        {"ab", {M::Start}, "|ab"},
        {"ab", {M::Start, M::Right}, "a|b"},
        {"سلام", {M::Right}, "سلا|م"},
        {"سلام", {M::Start, M::Left}, "س|لام"},
        {"ab", {M::Start, M::End}, "ab|"},
    };
    TextField* field = show();
    tap(field);
    for (const Case& c : cases) {
        field->setText(c.text);
        for (CaretMove move : c.moves)
            stage.textTarget()->moveCaret(move);
        type("|");
        EXPECT_EQ(field->text(), c.typed);
    }

    field->setText("iiiiWWWW");
    tap({55, 200}); // on the first letters
    type("|");
    // Were no "|" typed, find() would give npos, which is far above 3, so that fails too.
    EXPECT_LT(field->text().find('|'), 3u);

    const std::string tooLong(100, 'a');
    field->setText(tooLong);
    // The text is wider than the field. Were its beginning shown, this tap would land among the
    // letters instead of behind the last one.
    tap({330, 200});
    type("|");
    EXPECT_EQ(field->text(), tooLong + "|") << "the end shows while the caret is there";
}

TEST_F(TextFieldTest, ACompositionIsNoTextYet)
{
    TextField* field = show();
    tap(field);
    stage.textTarget()->composeText("ni");
    EXPECT_EQ(field->text(), "");
    // The composition is cleared before the final sign is typed, and neither step is told as a
    // change. The one event is for the sign itself.
    stage.textTarget()->composeText("");
    type("你");
    EXPECT_EQ(events, (Lines{"began", "changed 你"}));
}

} // namespace
