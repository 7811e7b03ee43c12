#include "app/utils/views/common/CheckBoxEx.h"
#include "app/utils/views/common/UICheckBoxButtonGroup.h"
#include "engine/nodes/Label.h"
#include "tests/support/StageTest.h"

namespace {

using Calls = std::vector<bool>;
using Pages = std::vector<int>;

class ChoiceTest : public StageTest {
protected:
    CheckBoxEx& addBox(CheckBoxEx::Way way = CheckBoxEx::Way::Any, bool isScale = false)
    {
        calls.clear();
        auto* box = scene->add<Node>()->add<CheckBoxEx>(
            CheckBoxEx::Picture("", {}, {100, 100}), CheckBoxEx::Picture(),
            [this](bool selected, CheckBoxEx&) { calls.push_back(selected); }, way, false, isScale);
        box->setPosition(300, 600);
        return *box;
    }
    UICheckBoxButtonGroup& addTabs()
    {
        auto* tabs = scene->add<UICheckBoxButtonGroup>(Vec2{20, 500}, 10.0f);
        for (int page = 1; page <= 3; ++page)
            tabs->addButton(std::make_unique<CheckBoxButton>("", 20, Size{150, 60}, "", ""),
                            [this, page] { pages.push_back(page); });
        return *tabs;
    }

    Calls calls;
    Pages pages;
};

TEST_F(ChoiceTest, EachKindOfBoxCallsBackInItsWay)
{
    CheckBoxEx& radio = addBox();
    tap(&radio);
    tap(&radio);
    radio.setDefault();
    radio.setSelected(false);
    radio.setSelected(false);
    EXPECT_EQ(calls, (Calls{true, true}));
    radio.closeRepeatResponse();
    tap(&radio);
    EXPECT_EQ(calls.size(), 2u);
    radio.remove();

    CheckBoxEx& tick = addBox().setCheckBoxType();
    tap(&tick);
    tap(&tick);
    tick.setDefault();
    tick.changeSelected(false);
    tick.setDefault(false);
    EXPECT_EQ(calls, (Calls{true, false, false}));
}

TEST_F(ChoiceTest, ADragIsNoTap)
{
    struct Case {
        CheckBoxEx::Way way;
        Vec2 travel;
        bool taps;
    };
    const Case cases[] = {
        {CheckBoxEx::Way::Vertical, {0, 10}, true}, {CheckBoxEx::Way::Vertical, {0, 11}, false},
        {CheckBoxEx::Way::Vertical, {40, 0}, true}, {CheckBoxEx::Way::Horizontal, {11, 0}, false},
        {CheckBoxEx::Way::Any, {8, 8}, false},
    };
    for (const Case& c : cases) {
        CheckBoxEx& box = addBox(c.way, true);
        box.setScale(0.8f);
        const Vec2 start = middleOf(box);
        stage.touchBegan(0, start);
        EXPECT_NEAR(box.scale(), 0.76f, 0.001f);
        stage.touchMoved(0, start + c.travel);
        stage.touchMoved(0, start);
        stage.touchEnded(0, start);
        EXPECT_EQ(box.scale(), 0.8f);
        EXPECT_EQ(calls, c.taps ? Calls{true} : Calls{}) << c.travel.x << ", " << c.travel.y;
        box.remove();
    }
}

TEST_F(ChoiceTest, ADisabledBoxStaysAsItIs)
{
    CheckBoxEx& box = addBox();
    auto* label = box.add<Label>("Text");
    box.setLabel(*label);
    box.setEnabled(false);
    tap(&box);
    box.setSelected();
    EXPECT_FALSE(box.isSelected());
    EXPECT_EQ(label->color().r, 176);
    box.setEnabled(true);
    box.setClickRect({0, 0, 10, 10});
    tap(&box);
    EXPECT_EQ(calls, Calls());
}

TEST_F(ChoiceTest, OneTabIsChosenAndShowsItsPage)
{
    UICheckBoxButtonGroup& tabs = addTabs();
    EXPECT_EQ(tabs.getCurrentSelectedIndex(), 0);
    tabs.setDefaultItem(7);
    tabs.setDefaultItem(1);
    tap({20 + 150 + 10 + 75, 470});
    tap({20 + 150 + 10 + 75, 470});
    EXPECT_EQ(pages, (Pages{1, 2}));
    EXPECT_EQ(tabs.getCurrentSelectedIndex(), 2);
    int chosen = 0;
    for (Node* tab : tabs.children())
        chosen += dynamic_cast<CheckBoxButton*>(tab)->isSelected();
    EXPECT_EQ(chosen, 1);
}

TEST_F(ChoiceTest, ATabGrowsWithItsCaption)
{
    const std::string caption(20, 'W');
    auto* tab = scene->add<CheckBoxButton>(caption, 20, Size{150, 60}, "", "");
    EXPECT_NEAR(tab->size().width, tab->caption()->size().width + 16, 0.01);
}

} // namespace
