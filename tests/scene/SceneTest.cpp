/*
 * Builds small trees of nodes on a stage and checks the order in which they enter, are touched and
 * hear events, how timers run, and what happens when a callback removes the node or scene it
 * belongs to. Many callbacks push a line of text and the test compares the whole list, so a call
 * too many shows as plainly as a missing one. Touch targets note their name as soon as they are
 * asked; only a line with "ended" or "cancelled" tells that they had taken the touch.
 */
#include "support/StageTest.h"

namespace {

// Notes its name with + on entering and with - on leaving, and runs build while it enters. The
// lines belong to the caller and must live until the node has left.
class Diary : public Node {
public:
    Diary(std::vector<std::string>& lines, std::string name) : lines_(lines) { setName(std::move(name)); }
    std::function<void(Diary&)> build;

protected:
    void onEnter() override
    {
        lines_.push_back("+" + name());
        if (build)
            build(*this);
    }
    void onExit() override { lines_.push_back("-" + name()); }

private:
    std::vector<std::string>& lines_;
};

using Lines = std::vector<std::string>;

class SceneTest : public StageTest {
protected:
    /// Adds a 100 x 100 node at (x, y) that notes each touch it is asked about, and takes those that hit it.
    Node* target(Node& parent, float x, float y, const std::string& name, TouchListener options = {}, int z = 0)
    {
        Node* node = parent.add(std::make_unique<Node>(), z);
        node->setPosition(x, y);
        node->setSize({100, 100});
        // The three callbacks set here replace those of the caller, while other options, such as
        // swallow or canPress, go through unchanged. The name is pushed before the hit test, so a
        // miss is noted too.
        options.began = [=](const Touch& touch) {
            lines.push_back(name);
            return node->covers(touch.position);
        };
        options.cancelled = [=](const Touch&) { lines.push_back(name + " cancelled"); };
        options.ended = [=](const Touch&) { lines.push_back(name + " ended"); };
        listeners[name] = node->listenTouch(options);
        return node;
    }

    Lines lines;
    std::map<std::string, TouchListenerPtr> listeners;
};

TEST_F(SceneTest, ViewsEnterOnceAlsoWhenTheyAreBuiltWhileTheirParentEnters)
{
    auto parent = std::make_unique<Diary>(lines, "parent");
    parent->add<Diary>(lines, "early");
    parent->build = [this](Diary& self) { self.add<Diary>(lines, "late"); };
    Node* view = scene->add(std::move(parent));
    // A child that is already there enters before its parent. One added while the parent enters
    // comes on stage at once and is not entered a second time afterwards.
    EXPECT_EQ(lines, (Lines{"+early", "+parent", "+late"}));
    lines.clear();
    view->remove();
    EXPECT_EQ(lines, (Lines{"-early", "-late", "-parent"}));
}

TEST_F(SceneTest, RefsTurnFalseOnRemovalAlsoForWhatTheRemovedNodeHolds)
{
    Ref<Node> parent = scene->add<Node>();
    Ref<Node> child = parent->add<Node>();
    bool called = false;
    auto late = whileAlive(child.get(), [&](int) { called = true; });
    parent->remove();
    EXPECT_FALSE(parent);
    EXPECT_FALSE(child);
    EXPECT_THROW(child->setVisible(true), std::logic_error);
    late(1);
    EXPECT_FALSE(called);
}

TEST_F(SceneTest, ASceneCanBeReplacedFromEveryKindOfCallback)
{
    std::vector<std::function<void(Node&, std::function<void()>)>> causes = {
        [](Node& node, auto act) { node.run(call(act)); },
        [](Node& node, auto act) { node.every(0.01f, act); },
        [this](Node& node, auto act) {
            stage.events().listen("go", node, [=](const Event&) { act(); });
            stage.events().dispatch({"go"});
        },
        [this](Node& node, auto act) {
            node.setSize({50, 50});
            TouchListener listener;
            listener.began = [=](const Touch&) {
                act();
                return true;
            };
            node.listenTouch(listener);
            tap({10, 10});
        },
        [this](Node& node, auto act) {
            node.listenKey([=](Key) { act(); });
            stage.keyReleased(Key::Back);
        },
        [](Node& node, auto act) {
            node.whenLeft(act);
            node.remove();
        },
    };
    for (auto& cause : causes) {
        // From the second round on the fixture's first scene has been replaced, so the node goes
        // to the scene that is on stage now.
        Node* node = stage.scene()->add<Node>();
        Scene* next = nullptr;
        // Removes the node, its siblings and the scene while a callback of that node is still
        // running. In the whenLeft case the node is already leaving when it is removed again,
        // which must do no harm.
        cause(*node, [&] {
            node->remove();
            stage.scene()->removeChildren();
            next = stage.show(std::make_unique<Scene>("next"));
            next->add<Node>(); // added before the new scene is on stage
        });
        advance(0.1f);
        ASSERT_NE(next, nullptr);
        EXPECT_EQ(stage.scene(), next);
        EXPECT_TRUE(next->onStage());
        EXPECT_TRUE(next->children()[0]->onStage());
    }
}

TEST_F(SceneTest, TouchesGoToTheTopmostNodeAndStopWhereTheyAreSwallowed)
{
    TouchListener open;
    open.swallow = false;
    Node* panel = target(*scene, 0, 0, "panel");
    target(*scene, 0, 0, "below", {}, -1);
    target(*panel, 0, 0, "row", open);
    target(*panel, 0, 0, "behind the panel", {}, -1);
    target(*panel, 500, 0, "aside");

    tap({10, 10});
    // The topmost is asked first. Added last, "aside" is asked although it lies 500 away; "row"
    // lets the touch pass and "panel" swallows it. Without that, it goes on to the child behind
    // the panel, which swallows it in turn, so "below" is left out both times.
    EXPECT_EQ(lines, (Lines{"aside", "row", "panel", "row ended", "panel ended"}));

    lines.clear();
    listeners["panel"]->swallow = false;
    tap({10, 10});
    EXPECT_EQ(lines, (Lines{"aside", "row", "panel", "behind the panel", "row ended", "panel ended",
                            "behind the panel ended"}));
}

TEST_F(SceneTest, WhileAFingerRestsOnACoverAnotherOneReachesNothingBelow)
{
    target(*scene, 0, 0, "below");
    target(*scene, 0, 0, "cover");
    stage.touchBegan(1, {10, 10});
    lines.clear();
    tap({20, 20});
    EXPECT_EQ(lines, Lines());
    // A held touch shuts out other fingers where keeps says so, here left of x = 50. At 80 the
    // node below gets the tap and the cover is not even asked. With givesWay the first touch is
    // cancelled and the new finger let in.
    listeners["cover"]->keeps = [](Vec2 position) { return position.x < 50; };
    tap({80, 80});
    EXPECT_EQ(lines, (Lines{"below", "below ended"})) << "there is a hole";
    lines.clear();
    listeners["cover"]->givesWay = [] { return true; };
    tap({20, 20});
    EXPECT_EQ(lines, (Lines{"cover cancelled", "cover", "cover ended"}));
}

TEST_F(SceneTest, WhatIsTouchedBeforeTheNextSceneShowsBelongsToNobody)
{
    target(*scene, 0, 0, "before");
    stage.touchBegan(1, {10, 10});
    lines.clear();
    stage.show(std::make_unique<Scene>("next"));
    stage.touchBegan(0, {20, 20});
    stage.touchEnded(0, {20, 20});
    stage.touchEnded(1, {10, 10});
    EXPECT_EQ(lines, Lines{"before cancelled"});
}

TEST_F(SceneTest, AScrollViewHearsWhatItsChildSwallowedAndCanTakeItOver)
{
    TouchListener scroller;
    scroller.hearsDescendants = true;
    Node* view = target(*scene, 0, 0, "view", scroller);
    target(*view, 0, 0, "button");
    // This one wants to hear its descendants too, but the button is not among them, so the
    // swallowed touch does not reach it.
    target(*scene, 0, 0, "below", scroller, -1);

    stage.touchBegan(0, {10, 10});
    // Taking the touch over cancels it for the button, and its end then goes to the view alone.
    stage.takeTouch(*listeners["view"]);
    stage.touchEnded(0, {10, 40});
    EXPECT_EQ(lines, (Lines{"button", "view", "button cancelled", "view ended"}));
}

TEST_F(SceneTest, AFingerBesideASmallButtonMeansIt)
{
    const auto button = [this](float x, float width, const std::string& name, bool isOn = true) {
        TouchListener options;
        options.canPress = [isOn] { return isOn; };
        target(*scene, x, 200, name, options)->setSize({width, 40});
    };
    target(*scene, 0, 0, "ground")->setSize({1000, 1000});
    button(100, 40, "small");
    button(150, 40, "neighbour");
    button(300, 100, "wide");
    button(500, 40, "grey", false);
    button(550, 40, "beside the grey one");

    // The buttons reach from y = 200 to 240. A touch 22 beside a side of 40 still counts, one 26
    // away does not, and a side of 100 gets no margin. Between two buttons the nearer edge wins:
    // 144 is 4 from "small" and 6 from "neighbour". The grey button takes nothing but keeps its
    // part of the gap, so 544 goes to the ground.
    const std::map<std::string, std::vector<Vec2>> hits = {
        {"small", {{78, 220}, {120, 262}, {144, 220}}},
        {"neighbour", {{146, 220}, {151, 220}}},
        {"wide", {{350, 262}, {350, 178}}},
        {"beside the grey one", {{546, 220}}},
        {"ground", {{74, 220}, {120, 266}, {296, 220}, {520, 220}, {544, 220}}},
    };
    for (const auto& [name, places] : hits)
        for (const Vec2 place : places) {
            lines.clear();
            tap(place);
            EXPECT_EQ(lines.back(), name + " ended") << place.x << ", " << place.y;
        }
}

TEST_F(SceneTest, AListenerAddedDuringATouchDoesNotSeeThatTouch)
{
    TouchListener first;
    first.began = [this](const Touch&) {
        target(*scene, 0, 0, "new");
        return false;
    };
    scene->listenTouch(first);
    tap({10, 10});
    EXPECT_TRUE(lines.empty());
}

TEST_F(SceneTest, NodesScaledToNothingOrMirroredAreHitWhereTheyShow)
{
    Node* popup = scene->add<Node>();
    popup->setSize({200, 100});
    popup->setPosition(300, 0);
    // Mirrored about x = 300, the popup shows from 100 to 300, and 290 lies 10 inside it. A scale
    // of 0 has no way back to local coordinates, so then even its own position is no hit.
    popup->setScale(-1, 1);
    EXPECT_TRUE(popup->covers({150, 50}));
    EXPECT_FALSE(popup->covers({350, 50}));
    EXPECT_EQ(popup->toLocal({290, 20}), (Vec2{10, 20}));
    popup->setScale(0);
    EXPECT_FALSE(popup->covers({300, 0}));
}

TEST_F(SceneTest, EventsReachNodesOnStageTopmostFirstThenTheOthers)
{
    Node* low = scene->add<Node>();
    Node* high = low->add<Node>();
    Node away;
    auto note = [this](std::string text) {
        return [=](const Event& event) { lines.push_back(text + event.get<std::string>("what")); };
    };
    stage.events().listen("news", note("anybody "));
    // The order of registration does not decide here: "high" lies above "low", and the listener
    // without a node comes last. The one for "away" is not called, since that node is never on
    // stage.
    stage.events().listen("news", *low, note("low "));
    stage.events().listen("news", *high, note("high "));
    stage.events().listen("news", away, note("away "));
    stage.events().dispatch({"news", {{"what", "rain"}}});
    EXPECT_EQ(lines, (Lines{"high rain", "low rain", "anybody rain"}));
    high->remove();
    stage.events().dispatch({"news", {{"what", "sun"}}});
    EXPECT_EQ(lines.size(), 5u);
}

TEST_F(SceneTest, EventFieldsAreReadAsTheCallerNeedsThem)
{
    Event event("score", {{"gold", 1500}, {"share", 0.5f}, {"won", true}, {"player", scene}});
    EXPECT_EQ(event.get<long>("gold"), 1500);
    EXPECT_FLOAT_EQ(event.get<float>("gold"), 1500);
    EXPECT_DOUBLE_EQ(event.get<double>("share"), 0.5);
    EXPECT_TRUE(event.get<bool>("won"));
    EXPECT_EQ(event.get<Scene*>("player"), scene);
    // A missing field gives the default, but a number that is asked for as text throws.
    EXPECT_EQ(event.get<int>("missing", 7), 7);
    EXPECT_THROW(event.get<std::string>("gold"), std::invalid_argument);
}

TEST_F(SceneTest, AnErrorInACallbackIsReportedOnceWithItsStackAndTheOthersGoOn)
{
    int ticks = 0;
    scene->every(0.1f, [&] {
        if (++ticks == 2)
            throw std::runtime_error("lost the thread");
    });
    advance(0.5f);
    EXPECT_EQ(ticks, 5);
    ASSERT_EQ(errors.size(), 1u);
    EXPECT_EQ(errors[0].message, "lost the thread");
    EXPECT_NE(errors[0].stack.find("Scheduler::advance"), std::string::npos) << errors[0].stack;
    errors.clear();
}

TEST_F(SceneTest, ATimerStopsWhenItIsReplacedAndWithItsOwner)
{
    int first = 0, second = 0;
    {
        OwnTimer timer(stage.scheduler().schedule([&] { ++first; }, 1));
        // The assignment stops the timer held before, and the end of the block stops this one, so
        // the step after it calls nothing.
        timer = stage.scheduler().schedule([&] { ++second; }, 1);
        stage.advance(1);
    }
    stage.advance(1);
    EXPECT_EQ(first, 0);
    EXPECT_EQ(second, 1);
}

TEST_F(SceneTest, WhatIsCalledOnceIsLetGo)
{
    const auto calls = std::make_shared<int>(0);
    const Timer timer = stage.scheduler().once([calls] { ++*calls; }, 0.2f);
    EXPECT_TRUE(timer.running());
    advance(1);
    EXPECT_EQ(*calls, 1);
    EXPECT_FALSE(timer.running());
    // The handle still exists here, yet the callback and its copy of the pointer are already
    // destroyed.
    EXPECT_EQ(calls.use_count(), 1) << "it may hold who keeps the timer";
}

TEST_F(SceneTest, TimersKeepTheirPaceWhateverTheFrameRate)
{
    int fast = 0, slow = 0;
    Timer fastTimer = scene->every(1 / 60.0f, [&] { ++fast; });
    scene->every(1, [&] { ++slow; });
    // Each frame holds two periods of the fast timer, so it has to be called twice in one step to
    // reach 60.
    for (int frame = 0; frame < 30; ++frame)
        stage.advance(1 / 30.0f);
    EXPECT_EQ(fast, 60);
    EXPECT_EQ(slow, 1);

    fastTimer.stop();
    stage.setPaused(true);
    advance(5);
    stage.setPaused(false);
    // A single step of ten minutes must not bring 600 calls. Together with the second that
    // follows, it adds just one.
    stage.advance(600); // as after the system has frozen the program
    advance(1);
    EXPECT_EQ(fast, 60);
    EXPECT_EQ(slow, 2) << "a pause is not made up for";
}

} // namespace
