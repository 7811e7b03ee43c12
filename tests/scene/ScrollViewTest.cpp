/*
 * Checks how scrolling views, lists of items and paged views place their content and answer
 * fingers, the mouse wheel and calls from code. The fixture puts a view on the scene and hooks its
 * callbacks to counters; a test then sends touches or wheel turns, lets time run with advance()
 * and compares offsets. Heights count from the bottom, so a vertical view has the offset view
 * height minus content height at its top and 0 at its bottom. Counters run on within a test unless
 * it sets them back.
 */
#include "support/PictureTest.h"

#include "engine/nodes/ColorLayer.h"
#include "engine/ui/Button.h"
#include "engine/ui/ListView.h"
#include "engine/ui/PageView.h"

#include <cmath>

namespace {

using Direction = ScrollView::Direction;

/// Views of 200 x 300 in the lower left corner of the screen.
class ScrollViewTest : public StageTest {
protected:
    // The scene takes the view over, so the returned pointer is good until the view is removed.
    // The position is that of the middle: (100, 150) puts the lower left corner of a 200 x 300
    // view at the origin, and screen and view coordinates agree.
    template <class V> V* show(std::unique_ptr<V> view)
    {
        V* shown = scene->add(std::move(view));
        shown->setSize({200, 300});
        shown->setPosition(100, 150);
        shown->onScroll = [this] { ++moves; };
        shown->onRest = [this] { ++rests; };
        return shown;
    }
    ScrollView* showScroll(Direction direction, Size inner)
    {
        ScrollView* view = show(std::make_unique<ScrollView>(direction));
        view->setInnerSize(inner);
        return view;
    }
    // The middle is given in the parent's coordinates. Inside a scroll view these are the
    // content's: at the offset -700 a button at y 850 shows at 150 on the screen.
    Button* addButton(Node& parent, Vec2 middle, Size size = {200, 100})
    {
        Button* button = parent.add<Button>();
        button->setSize(size);
        button->setPosition(middle);
        button->onClick = [this] { ++clicks; };
        return button;
    }

    int moves = 0, rests = 0, clicks = 0;
};

TEST_F(ScrollViewTest, WhatIsAddedLivesInTheContent)
{
    ScrollView* view = showScroll(Direction::Vertical, {200, 1000});
    Node* row = view->add(std::make_unique<Node>(), 0, 7);
    // One node lies between the view and what is added to it: the content, which moves when the
    // view scrolls. children() and child() look through it.
    EXPECT_EQ(row->parent()->parent(), view);
    EXPECT_EQ(view->children(), std::vector<Node*>{row});
    EXPECT_EQ(view->child(7), row);
    EXPECT_TRUE(row->onStage());
    EXPECT_EQ(row->toScreen({0, 0}), (Vec2{0, -700})) << "the top shows, rows count from the bottom";

    // The content node itself has to outlive this call, or the next add() would have nowhere to
    // put its child.
    view->removeChildren();
    EXPECT_EQ(view->childCount(), 0u);
    view->add<Node>();
    EXPECT_EQ(view->childCount(), 1u);
}

TEST_F(ScrollViewTest, TheContentIsNeverSmallerThanTheViewAndKeepsItsUpperLeftCorner)
{
    ScrollView* view = showScroll(Direction::Vertical, {100, 50});
    EXPECT_EQ(view->innerSize(), (Size{200, 300}));
    EXPECT_EQ(view->percent(), (Vec2{0, 0}));

    // 800 of content in a view of 300 leave 500 to scroll. 20 percent from the top are 100, so the
    // offset goes from -500 to -400.
    view->setInnerSize({200, 800});
    EXPECT_EQ(view->offset(), (Vec2{0, -500}));
    view->scrollTo({0, 20});
    EXPECT_EQ(view->offset(), (Vec2{0, -400}));
    // Now 1000 can be scrolled. Keeping the 100 above the view gives -1000 + 100 = -900.
    view->setInnerSize({200, 1300});
    EXPECT_EQ(view->offset(), (Vec2{0, -900})) << "100 above the view, as before";
    // Only 50 are left to scroll, less than the 100 above the view, so the offset is held at 0.
    view->setSize({200, 1250});
    EXPECT_EQ(view->offset(), (Vec2{0, 0})) << "no further than the bottom";
}

TEST_F(ScrollViewTest, ADragFromAButtonScrollsAndATapPresses)
{
    ScrollView* view = showScroll(Direction::Vertical, {200, 1000});
    Button* button = addButton(*view, {100, 900});
    std::vector<TouchPhase> phases;
    button->onPhase = [&](TouchPhase phase) { phases.push_back(phase); };

    stage.touchBegan(0, {100, 200});
    stage.touchMoved(0, {100, 208});
    EXPECT_EQ(view->offset().y, -700) << "a finger is never quite still";
    // Scrolling counts from the finger's previous point, not from where it went down: 260 - 208 =
    // 52, and -700 + 52 = -648.
    stage.touchMoved(0, {100, 260});
    EXPECT_EQ(view->offset().y, -648);
    stage.touchEnded(0, {100, 260});
    // The button hears of the press and both moves before the view takes the finger away from it.
    // The Cancel is what keeps the release from being a click.
    EXPECT_EQ(phases, (std::vector{TouchPhase::Press, TouchPhase::Move, TouchPhase::Move, TouchPhase::Cancel}));
    EXPECT_EQ(clicks, 0);

    // The view has to come to rest first, as a touch on a gliding view stops it and presses
    // nothing.
    advance(5);
    view->scrollToTop();
    tap(button);
    EXPECT_EQ(clicks, 1);
}

TEST_F(ScrollViewTest, AFlungListGlidesOnAndATouchStopsItWithoutPressing)
{
    ScrollView* view = showScroll(Direction::Vertical, {200, 10000});
    for (int i = 0; i < 100; ++i)
        addButton(*view, {100, 50 + 100.0f * i});
    drag({100, 50}, {100, 250});
    float left = view->offset().y;
    // Forgets whatever rest was told up to here, so that the count below belongs to this glide.
    rests = 0;
    advance(0.3f);
    float gliding = view->offset().y;
    EXPECT_GT(gliding, left + 50);
    // The buttons fill the whole content, so there is one under this point wherever the glide has
    // got to. That no click comes is due to the movement, not to a gap.
    tap({100, 150});
    EXPECT_EQ(clicks, 0);
    advance(3);
    EXPECT_EQ(view->offset().y, gliding);
    // Being stopped by a touch counts as coming to rest, and it is told once, although three more
    // seconds pass.
    EXPECT_EQ(rests, 1);
    tap({100, 150});
    EXPECT_EQ(clicks, 1);
}

TEST_F(ScrollViewTest, BeyondItsEndsItSpringsBackOrStops)
{
    for (bool bounce : {true, false}) {
        ScrollView* view = showScroll(Direction::Vertical, {200, 600});
        view->setBounce(bounce);
        float furthest = -300;
        // Takes the place of the counter set by show(). It notes the extreme on the way, since the
        // offset at the end is the same with and without bounce.
        view->onScroll = [&] { furthest = std::min(furthest, view->offset().y); };
        drag({100, 290}, {100, 100}); // pulls the top down
        advance(2);
        EXPECT_EQ(view->offset().y, -300);
        // Compares two truths: the content must pass the end by more than 10 when it bounces, and
        // must not when it doesn't.
        EXPECT_EQ(furthest < -310, bounce);

        float highest = -300;
        view->onScroll = [&] { highest = std::max(highest, view->offset().y); };
        drag({100, 10}, {100, 250}); // flings the content to its bottom
        advance(2);
        EXPECT_EQ(view->offset().y, 0);
        EXPECT_EQ(highest > 5, bounce);
        // The handlers refer to variables of this round, and the next round puts its view in the
        // same place, so this one has to go first.
        view->remove();
    }
}

TEST_F(ScrollViewTest, CodeScrollsAtOnceOrOverTimeAndEachMovementIsTold)
{
    ScrollView* view = showScroll(Direction::Horizontal, {1200, 300});
    view->scrollToRight();
    EXPECT_EQ(view->offset(), (Vec2{-1000, 0}));
    EXPECT_EQ(moves, 1);

    // From 100 to 26 percent in two seconds. An even pace would be at 63 after one second; a lower
    // value shows that most of the way is covered early.
    view->scrollTo({26, 0}, 2);
    advance(1);
    EXPECT_LT(view->percent().x, 63) << "fast at first";
    EXPECT_GT(view->percent().x, 26);
    EXPECT_GE(moves, 30);
    rests = 0;
    advance(1.1f);
    EXPECT_NEAR(view->percent().x, 26, 0.01f);
    EXPECT_EQ(rests, 1);
}

TEST_F(ScrollViewTest, AScrollToTheBottomReachesRowsThatComeMeanwhile)
{
    ScrollView* view = showScroll(Direction::Vertical, {200, 600});
    view->scrollToBottom(1);
    advance(0.5f);
    // The top edge stays, so the way to the bottom grows by 300 in the middle of the movement.
    // Ending at 0 shows that the bottom is the goal, not the offset it had at the start.
    view->setInnerSize({200, 900});
    advance(0.6f);
    EXPECT_EQ(view->offset().y, 0);
}

TEST_F(ScrollViewTest, OfNestedViewsTheOneScrollsThatGoesTheFingersWay)
{
    ScrollView* outer = showScroll(Direction::Vertical, {200, 1000});
    ScrollView* inner = outer->add<ScrollView>(Direction::Horizontal);
    inner->setSize({200, 300});
    // The inner view takes up 700 to 1000 of the outer content, which is just the part that shows
    // at the offset -700.
    inner->setPosition(100, 850);
    inner->setInnerSize({800, 300});
    addButton(*inner, {100, 150});

    // 100 to the side and 10 up: the sideways view takes it, and the outer one doesn't drift by
    // the 10.
    drag({150, 150}, {50, 160});
    EXPECT_LT(inner->offset().x, -50);
    EXPECT_EQ(outer->offset().y, -700);
    advance(3);
    float before = inner->offset().x;
    // 10 to the side and 100 up, begun in the inner view, which leaves this one to the outer view.
    drag({100, 100}, {110, 200});
    EXPECT_EQ(inner->offset().x, before);
    EXPECT_GT(outer->offset().y, -650);
    EXPECT_EQ(clicks, 0);
}

TEST_F(ScrollViewTest, TheMouseWheelMovesTheTopmostViewUnderThePointer)
{
    const Vec2 pointer{100, 150};
    // The pause lets the movement of a notch run its course before the offset is read.
    const auto turn = [&](Vec2 notches) {
        stage.wheelTurned(pointer, notches);
        advance(0.2f);
    };
    ScrollView* column = showScroll(Direction::Vertical, {200, 1000});
    addButton(*column, {100, 850});
    column->setStep(100);
    turn({0, -1});
    EXPECT_EQ(column->offset().y, -600);
    // The second notch comes before the first has moved anything. Both count, from -600 to -400.
    stage.wheelTurned(pointer, {0, -1});
    turn({0, -1});
    EXPECT_EQ(column->offset().y, -400) << "notches add up";
    turn({0, 50});
    EXPECT_EQ(column->offset().y, -700) << "no further than the top";
    EXPECT_EQ(clicks, 0);

    ScrollView* row = showScroll(Direction::Horizontal, {600, 300});
    row->setStep(100);
    // A view that scrolls sideways takes notches of both axes: 100 for this one and 100 for the
    // next.
    turn({0, -1});
    turn({1, 0});
    EXPECT_EQ(row->offset().x, -200);
    EXPECT_EQ(column->offset().y, -700);
    // An empty size is raised to that of the view, so there is nothing left to scroll. The row
    // still keeps the wheel from the column below.
    row->setInnerSize({});
    turn({0, -1});
    EXPECT_EQ(column->offset().y, -700) << "it still lies above";
    row->remove();

    Node* popup = scene->add<Node>();
    popup->setSize({200, 300});
    // A listener without any handlers is enough to hold the wheel back, as long as the node is
    // visible.
    popup->listenTouch(TouchListener());
    turn({0, -1});
    EXPECT_EQ(column->offset().y, -700);
    popup->setVisible(false);
    turn({0, -1});
    EXPECT_EQ(column->offset().y, -600);
}

TEST_F(ScrollViewTest, AMirroredViewFollowsTheFinger)
{
    ScrollView* view = showScroll(Direction::Horizontal, {1000, 300});
    view->setScale(-1, 1);
    Button* first = addButton(*view, {50, 150}, {100, 300});
    EXPECT_EQ(middleOf(*first), (Vec2{150, 150})) << "starts on the right";
    stage.touchBegan(0, {50, 150});
    // The view is mirrored, so 60 to the right on the screen are 60 to the left inside it. The
    // offset falls to -60 while the button moves from 150 to 210, with the finger.
    stage.touchMoved(0, {110, 150});
    EXPECT_EQ(middleOf(*first), (Vec2{210, 150}));
    EXPECT_EQ(view->offset().x, -60);
}

TEST_F(ScrollViewTest, OnlyWhatShowsTakesTouchesAndAStillViewLetsThemThrough)
{
    // Lies below the view and reaches far above it, so a touch that the view doesn't take ends up
    // as a click here.
    addButton(*scene, {100, 500}, {200, 1000});
    ScrollView* view = showScroll(Direction::Vertical, {200, 1000});
    Button* row = addButton(*view, {100, 850});
    int rowClicks = 0;
    row->onClick = [&] { ++rowClicks; };
    tap(row);
    EXPECT_EQ(rowClicks, 1);
    view->scrollToBottom();
    tap({100, 150});
    EXPECT_EQ(clicks, 0) << "the view keeps touches from what lies below";
    // The row is now at y 850 on the screen, outside the view. It may not answer there, and the
    // view doesn't hold the touch back either.
    tap(row);
    EXPECT_EQ(rowClicks, 1);
    EXPECT_EQ(clicks, 1) << "the row has gone from there";

    // Turns off the view's own touches, not those of its children: the drag reaches the button
    // below, yet the row can still be tapped.
    view->setTouchEnabled(false);
    drag({100, 200}, {100, 20});
    EXPECT_EQ(view->percent().y, 100);
    EXPECT_EQ(clicks, 2);
    view->scrollToTop();
    tap(row);
    EXPECT_EQ(rowClicks, 2);
}

// Its rows count their draw calls in a variable of the test, which shows what is skipped even
// where the picture would look the same.
class ScrollPictureTest : public PictureTest {
protected:
    class Row : public Node {
    public:
        explicit Row(int& drawn) : drawn_(drawn) {}

    protected:
        void draw(Renderer&, const Affine&, float) override { ++drawn_; }

    private:
        int& drawn_;
    };
};

TEST_F(ScrollPictureTest, DrawsWhatReachesIntoTheViewAndNothingElse)
{
    auto* view = scene->add<ScrollView>();
    view->setBar(false);
    view->setSize({60, 100});
    view->setPosition(30, 50);
    view->setInnerSize({60, 5000});
    int drawn = 0;
    for (int i = 0; i < 500; ++i) {
        Node* row = view->add<Row>(drawn);
        row->setSize({60, 10});
        row->setPosition(0, 10.0f * i);
    }
    picture();
    // A view 100 high shows ten rows of 10. The upper limit leaves room for a few at the edges,
    // but not for all 500.
    EXPECT_GE(drawn, 10);
    EXPECT_LE(drawn, 16);

    Node* flag = view->children()[0]->add<ColorLayer>(Color{255, 0, 0}, 255, Size{90, 20});
    EXPECT_EQ(shown(30, 50), Color::black());
    // The view shows 4900 to 5000 of the content, so 4940 puts the flag at 40 to 60 on the screen.
    // Its row stays at the bottom: a node may not be skipped without regard to its children.
    flag->setPosition(0, 4940);
    EXPECT_EQ(shown(30, 50), (Color{255, 0, 0})) << "hangs from a row that is far out of sight";
    EXPECT_EQ(shown(70, 50), Color::black()) << "beside the view";
    flag->setVisible(false);
    EXPECT_EQ(shown(30, 50), Color::black());
    flag->setVisible(true);
    EXPECT_EQ(shown(30, 50), (Color{255, 0, 0}));
}

class ListViewTest : public ScrollViewTest {
protected:
    static std::unique_ptr<Node> item(float width, float height)
    {
        auto node = std::make_unique<Node>();
        node->setSize({width, height});
        return node;
    }
};

TEST_F(ListViewTest, ItemsStandInOrderWhateverComesAndGoes)
{
    ListView* list = show(std::make_unique<ListView>());
    list->setMargin(5);
    Node* a = list->add(item(200, 100));
    Node* c = list->add(item(100, 300));
    c->setAnchor({0.5f, 0.5f});
    list->insert(item(50, 50), 1);
    Node* b = list->children()[1];
    // Heights 100 + 50 + 300 and two margins of 5 make 460. From the top, a starts at 460 - 100 =
    // 360, b at 360 - 5 - 50 = 305 and c at 0; c's position is its middle, hence (50, 150).
    EXPECT_EQ(list->innerSize(), (Size{200, 460}));
    EXPECT_EQ(a->position(), (Vec2{0, 360}));
    EXPECT_EQ(b->position(), (Vec2{0, 305}));
    EXPECT_EQ(c->position(), (Vec2{50, 150}));

    list->setGravity(ListView::Gravity::Centre);
    EXPECT_EQ(b->position(), (Vec2{75, 305}));
    list->setMargin(20);
    // An item that changes its size moves the others without a call to the list: 100 + 150 + 300 +
    // 2 * 20 = 590.
    b->setSize({50, 150});
    EXPECT_EQ(list->innerSize().height, 590);
    // Removing an item takes its margin along: 150 + 300 + 20 = 470, and b starts at 470 - 150 =
    // 320.
    a->remove();
    EXPECT_EQ(b->position(), (Vec2{75, 320}));
    list->removeChildren();
    EXPECT_EQ(list->innerSize().height, 300);
}

TEST_F(ListViewTest, ARowIsFilledFromTheLeftAndItsTop)
{
    ListView* list = show(std::make_unique<ListView>(Direction::Horizontal));
    list->add(item(150, 300));
    Node* second = list->add(item(150, 100));
    // The lower item hangs from the top edge: 300 - 100 = 200.
    EXPECT_EQ(second->position(), (Vec2{150, 200}));
    EXPECT_EQ(list->innerSize(), (Size{300, 300}));
}

class PageViewTest : public ScrollViewTest {
protected:
    PageView* showPages(Direction direction, int count)
    {
        PageView* view = show(std::make_unique<PageView>(direction));
        view->onPage = [this](int page) { pages.push_back(page); };
        for (int i = 0; i < count; ++i)
            view->add<Node>()->setSize({200, 300});
        return view;
    }

    std::vector<int> pages;
};

TEST_F(PageViewTest, ComesToRestOnWholePagesAndTellsWhenItIsAnother)
{
    PageView* view = showPages(Direction::Vertical, 7);
    EXPECT_EQ(view->page(), 0);
    view->scrollToPage(6);
    EXPECT_EQ(pages, (std::vector{6})) << "a jump counts at once";
    EXPECT_EQ(view->offset().y, 0);

    // A timed scroll tells its page on arrival. Halfway there is still the one entry, and the
    // pages passed on the way are not told at all.
    view->scrollToPage(2, 2);
    advance(1);
    EXPECT_EQ(pages.size(), 1u);
    advance(1.1f);
    EXPECT_EQ(pages, (std::vector{6, 2}));
    EXPECT_EQ(middleOf(*view->children()[2]), (Vec2{100, 150}));
}

TEST_F(PageViewTest, AFlickTurnsOnePageAndASlowPushFallsBack)
{
    PageView* view = showPages(Direction::Horizontal, 3);
    drag({150, 100}, {100, 100});
    advance(1);
    EXPECT_EQ(view->page(), 0) << "150 points a second for a quarter of the way";
    drag({190, 100}, {60, 100});
    advance(1);
    EXPECT_EQ(view->page(), 1);
    EXPECT_EQ(view->offset().x, -200);
    drag({190, 100}, {60, 100});
    advance(1);
    // Drags on from the last page, which must neither leave it nor tell it a second time.
    drag({190, 100}, {10, 100});
    advance(1);
    EXPECT_EQ(view->page(), 2) << "there is no page after the last";
    EXPECT_EQ(pages, (std::vector{1, 2}));
}

} // namespace
