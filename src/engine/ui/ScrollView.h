#pragma once

#include "engine/nodes/NineSlice.h"

#include <functional>
#include <vector>

/// A window onto content that may be larger than the window. Anchored in its middle.
///
/// What is added here lives in the content, and `children`, `child` and `removeChildren` speak of the content's
/// children. They are placed from the content's lower left corner.
class ScrollView : public Node {
public:
    enum class Direction { Vertical, Horizontal, Both };

    explicit ScrollView(Direction direction = Direction::Vertical);

    void setDirection(Direction direction);
    void setSize(Size size) override;
    /// Sets the size of the content, which is at least as large as the view. The content grows downwards and to the
    /// right, and its children move along with its lower left corner.
    void setInnerSize(Size size);
    Size innerSize() const { return content_->size(); }
    /// Adds room for new children at the top of the content. What shows does not jump.
    void growOnTop(float height);

    /// Sets whether the content can be pulled a little beyond its ends.
    void setBounce(bool bounce) { bounce_ = bounce; }
    void setBar(bool bar);
    /// Sets whether a finger or the mouse wheel can move the content. What lies in it can be tapped in any case.
    void setTouchEnabled(bool enabled);
    /// Sets whether the view keeps its touches from what lies below it. By default it does.
    void setSwallow(bool swallow) { touch_->swallow = swallow; }
    /// Lets the content come to rest only at multiples of `points`. A flick, or a notch of the mouse wheel, then moves
    /// it on by one.
    void setStep(float points) { step_ = points; }
    void setBackground(const std::string& picture);
    /// Sets the part of the background that stretches; see NineSlice.
    void setMiddle(Rect middle);

    /// The lower left corner of the content in the view: 0 or less, except while it is pulled beyond an end.
    Vec2 offset() const { return content_->position(); }
    /// How far the content is scrolled: 0 is the left end and the top, 100 the right end and the bottom.
    Vec2 percent() const;
    bool isMoving() const { return movement_.running(); }
    void scrollTo(Vec2 percent, float seconds = 0, Ease ease = Ease::SineOut);
    void scrollToTop(float seconds = 0) { scrollTo({percent().x, 0}, seconds); }
    void scrollToBottom(float seconds = 0) { scrollTo({percent().x, 100}, seconds); }
    void scrollToRight(float seconds = 0) { scrollTo({100, percent().y}, seconds); }

    /// Called when the content has been scrolled, by the player or by code.
    std::function<void()> onScroll;
    std::function<void()> onRest;

protected:
    /// Called when the children or the view have changed.
    virtual void placeChildren() {}
    /// The size that counts as 100% for a child's position and size.
    virtual Size roomOfChild() const { return innerSize(); }
    virtual void rest();
    /// How far the places lie apart at which the content can rest, or 0 if it can rest anywhere.
    virtual float step() const { return step_; }

    bool vertical() const { return direction_ != Direction::Horizontal; }
    bool horizontal() const { return direction_ != Direction::Vertical; }
    /// How many points of the content lie left of the view and above it.
    Vec2 scrolled() const;
    void setScrolled(Vec2 scrolled);
    /// The most that scrolled() can be while the content is at rest.
    Vec2 scrollable() const;

    bool lacksPicture() const override { return isAwaited(background_.frame()); }
    void drawTree(Renderer& renderer, const Affine& parentToScreen, float parentAlpha) override;
    bool letsTouchIn(Vec2 point) const override;
    const Node& home() const override;
    Rect ownReach() const override;

private:
    class Content;
    struct Moment {
        double time;
        Vec2 scrolled;
    };

    void resize(Size view, Size wanted);
    void play(const Action& movement);
    void halt();
    void drawBars(Renderer& renderer, const Affine& toScreen, float alpha);

    bool touchBegan(const Touch& touch);
    void touchMoved(const Touch& touch);
    void touchLeft();
    void letGo(Vec2 speed);
    void turn(Vec2 speed);
    bool wheelTurned(Vec2 notches);
    bool isDrag(Vec2 travel) const;
    Vec2 fingerSpeed() const;

    Direction direction_;
    bool bounce_ = true;
    bool bar_ = true;
    bool touchEnabled_ = true;
    Size wanted_;
    NineSlice background_;
    Node* content_ = nullptr;

    ActionRun movement_;
    bool gliding_ = false;
    float lastStep_ = 0; // points by which the glide has moved the content in the last frame
    float step_ = 0;
    Vec2 turnedTo_;
    ActionRun turning_;
    float grown_ = 0; // height added on top since the movement began
    TouchListenerPtr touch_;
    bool caught_ = false;
    bool dragging_ = false;
    std::vector<Moment> trail_;
};
