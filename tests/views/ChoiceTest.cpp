#include "app/utils/views/common/CheckBoxEx.h"
#include "app/utils/views/common/UICheckBoxButtonGroup.h"
#include "tests/support/StageTest.h"

namespace {

using Pages = std::vector<int>;

class ChoiceTest : public StageTest {
protected:
    CheckBoxEx& addBox(CheckBoxEx::Way way = CheckBoxEx::Way::Any)
    {
        taps = 0;
        auto* box = scene->add<CheckBoxEx>(
            "", "", [this] { ++taps; }, way);
        box->setSize({100, 100});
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

    int taps = 0;
    Pages pages;
};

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
        CheckBoxEx& box = addBox(c.way);
        const Vec2 start = middleOf(box);
        stage.touchBegan(0, start);
        stage.touchMoved(0, start + c.travel);
        stage.touchMoved(0, start);
        stage.touchEnded(0, start);
        EXPECT_EQ(taps, c.taps) << c.travel.x << ", " << c.travel.y;
        box.remove();
    }
}

TEST_F(ChoiceTest, AChosenBoxCallsBackAgain)
{
    CheckBoxEx& box = addBox();
    tap(&box);
    tap(&box);
    box.setDefault();
    EXPECT_EQ(taps, 2);
    EXPECT_FALSE(box.isSelected());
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
        chosen += dynamic_cast<CheckBoxEx*>(tab)->isSelected();
    EXPECT_EQ(chosen, 1);
}

TEST_F(ChoiceTest, ATabGrowsWithItsCaption)
{
    const std::string caption(20, 'W');
    auto* tab = scene->add<CheckBoxButton>(caption, 20, Size{150, 60}, "", "");
    EXPECT_NEAR(tab->size().width, tab->children()[0]->size().width + 16, 0.01);
}

} // namespace
