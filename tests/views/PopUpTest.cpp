#include "app/product/ludo/views/popup/PopUpLudoAlert.h"
#include "app/utils/views/common/PopUpBase.h"
#include "engine/render/Texture.h"
#include "engine/ui/Button.h"
#include "tests/support/AppTest.h"
#include "tests/support/Screen.h"

namespace {

template <class Base> class Popup : public Base {
public:
    explicit Popup(bool withPanel) : withPanel_(withPanel) {}

    void onEnter() override
    {
        if (!withPanel_)
            return;
        Node* panel = this->template add<Node>();
        panel->setSize({400, 400});
        panel->setPosition(160, 440);
        this->node_bg = panel;
    }
    using Base::node_bg;

private:
    bool withPanel_;
};

class PopUpTest : public AppTest {
protected:
    PopUpTest()
    {
        Node* below = scene->add<Node>();
        TouchListener listener;
        listener.began = [this](const Touch&) {
            ++reachedBelow;
            return false;
        };
        below->listenTouch(std::move(listener));
    }
    bool letsThrough(Vec2 point)
    {
        const int before = reachedBelow;
        tap(point);
        return reachedBelow > before;
    }

    int reachedBelow = 0;
    const Vec2 beside{50, 50}, inside{360, 640};
};

TEST_F(PopUpTest, OnlyATapThatBeginsAndEndsBesideThePanelCloses)
{
    Ref<Node> popup = scene->add<Popup<PopUpBaseMask>>(true);
    tap(inside);
    drag(beside, inside);
    drag(inside, beside);
    EXPECT_TRUE(popup);
    EXPECT_FALSE(letsThrough(beside));
    EXPECT_FALSE(popup);
}

TEST_F(PopUpTest, TheLastPictureOfAClosedPopupDoesNotStayInMemory)
{
    screen().draw(stage); // without a screen, there would be no picture
    Ref<Node> popup = scene->add<Popup<PopUpBaseMask>>(true);
    advance(0.5f);
    const size_t before = Texture::count();
    popup->remove();
    EXPECT_EQ(Texture::count(), before + 1);
    advance(0.3f);
    EXPECT_EQ(Texture::count(), before);
}

TEST_F(PopUpTest, WhoTapsTwiceReachesNothingInTheViewThatTheFirstTapBrought)
{
    constexpr float kLater = 0.4f;
    const Vec2 elsewhere{650, 50};
    Ref<Node> popup;
    Button* button = scene->add<Button>();
    button->setSize({100, 100});
    button->setPosition(beside);
    button->onClick = [&] { popup = scene->add<Popup<PopUpBaseMask>>(true); };
    tap(beside);
    tap(beside);
    EXPECT_TRUE(popup) << "opened, and closed at once";
    tap(beside);
    EXPECT_FALSE(popup) << "the third one counts";
    tap(beside);
    EXPECT_FALSE(popup) << "what lies below a closed one opens nothing";

    advance(kLater);
    tap(beside);
    tap(elsewhere);
    EXPECT_FALSE(popup) << "only at one place do two taps belong together";
    advance(kLater);
    tap(beside);
    advance(kLater);
    tap(beside);
    EXPECT_FALSE(popup);
}

TEST_F(PopUpTest, AFingerThatRestsOnAButtonPressesNothingThroughIt)
{
    int clicks = 0;
    Button* button = scene->add<Button>();
    button->setSize({100, 100});
    button->setPosition(beside);
    button->onClick = [&] { ++clicks; };
    stage.touchBegan(0, beside);
    const Ref<Node> popup = scene->add<Popup<PopUpBaseMask>>(true);
    advance(0.1f);
    stage.touchEnded(0, beside);
    EXPECT_EQ(clicks, 0);
    EXPECT_TRUE(popup);

    advance(1);
    stage.touchBegan(0, beside);
    scene->add(std::make_unique<Popup<PopUpBaseMask>>(true), -1);
    advance(0.1f);
    stage.touchEnded(0, beside);
    EXPECT_FALSE(popup) << "what opens below it leaves its touch alone";
}

TEST_F(PopUpTest, WhoHoldsAButtonToTalkGoesOnWhenSomethingOpens)
{
    std::vector<TouchPhase> phases;
    Button* button = scene->add<Button>();
    button->setSize({100, 100});
    button->setPosition(beside);
    button->onPhase = [&](TouchPhase phase) { phases.push_back(phase); };
    stage.touchBegan(0, beside);
    scene->add<Popup<PopUpBaseMask>>(true);
    advance(0.1f);
    stage.touchEnded(0, beside);
    EXPECT_EQ(phases, (std::vector<TouchPhase>{TouchPhase::Press, TouchPhase::Release}));
}

TEST_F(PopUpTest, WithoutAPanelItStays)
{
    auto* blocker = scene->add<Popup<PopUpBase>>(true);
    blocker->node_bg->remove();
    EXPECT_FALSE(letsThrough(beside));
    EXPECT_TRUE(blocker->onStage());
}

TEST_F(PopUpTest, TakesAllTouchesWhileItShows)
{
    auto* bright = scene->add<Popup<PopUpBase>>(false);
    auto* dim = scene->add<Popup<PopUpBaseMask>>(false);
    EXPECT_EQ(bright->color().a, 0);
    advance(0.1f);
    EXPECT_NEAR(dim->opacity(), 127, 1);
    EXPECT_FALSE(letsThrough(inside));
    dim->setVisible(false);
    EXPECT_FALSE(letsThrough(inside));
    bright->setVisible(false);
    EXPECT_TRUE(letsThrough(inside));
}

TEST_F(PopUpTest, ButtonsThatWaitForAReplyWorkAgainAfterTenSeconds)
{
    auto* popup = scene->add<PopUpBase>();
    popup->setIsCanClick(false);
    advance(5);
    popup->setIsCanClick(false);
    advance(9.9f);
    EXPECT_FALSE(popup->getIsCanClick());
    advance(0.2f);
    EXPECT_TRUE(popup->getIsCanClick());
}

class LudoAlertTest : public PopUpTest {
protected:
    LudoAlertTest() { logIn(); }

    PopUpLudoAlert& ask(const std::string& kind)
    {
        answers.clear();
        auto* alert = scene->add<PopUpLudoAlert>(kind);
        alert->setClickHandle([this](int answer) { answers.push_back(answer); });
        advance(0.5f);
        return *alert;
    }
    void tapButtons(PopUpLudoAlert& alert)
    {
        tap(beside);
        for (const char* name : {"btn_sure", "btn_cancel"})
            if (alert.find(name)->visible())
                tap(alert.find(name));
    }

    std::vector<int> answers;
};

TEST_F(LudoAlertTest, EachKindHasItsTextsAndButtons)
{
    struct Case {
        const char* kind;
        const char* sure;
        std::vector<int> answers;
    };
    const Case cases[] = {
        {"ExitRoom", "YES", {1, 0}},
        {"KillEnter", "OK", {1}},
        {"LevelUp", "Thanks!", {1}},
    };
    for (const Case& c : cases) {
        PopUpLudoAlert& alert = ask(c.kind);
        EXPECT_EQ(alert.find<Button>("btn_sure")->title().text(), c.sure);
        EXPECT_EQ(alert.find<Label>("ttf_content")->text().find('@'), std::string::npos);
        tapButtons(alert);
        EXPECT_EQ(answers, c.answers) << c.kind;
        alert.remove();
    }
}

} // namespace
