#pragma once

#include "engine/base/Color.h"
#include "engine/base/Geometry.h"
#include "engine/scene/Action.h"
#include "engine/scene/Event.h"
#include "engine/scene/Ref.h"
#include "engine/scene/Timer.h"
#include "engine/scene/Touch.h"

#include <memory>
#include <string>
#include <utility>
#include <vector>

class Renderer;

enum class Key { Back, Home, Enter, Other };

/// A thing in the scene: it has a place in its parent, children of its own, and a life on stage.
///
/// A node belongs to its parent; everybody else keeps a Ref to it. Views build themselves in onEnter, which runs inside
/// the `add` that brings them on stage. `remove` takes a node away with its children, listeners, timers and actions;
/// their memory is freed at the end of the frame, so a node may remove itself, its parent or the whole scene from any
/// callback.
class Node : public Trackable {
public:
    Node();
    ~Node() override;
    static size_t count() { return count_; }

    // ---- The tree. Children are drawn by z, then in the order of adding; below z 0 they lie behind their parent.

    template <class T> T* add(std::unique_ptr<T> child, int z = 0, int tag = 0)
    {
        T* added = child.get();
        adopt(std::move(child), z, tag);
        return added;
    }
    template <class T, class... Args> T* add(Args&&... args)
    {
        return add(std::make_unique<T>(std::forward<Args>(args)...));
    }

    void remove();
    void removeChildren();
    void removeChild(int tag);
    /// Moves the node to another parent. If both parents are on stage, its actions, timers and listeners keep running.
    void moveTo(Node& newParent, int z = 0);

    Node* parent() const { return parent_; }
    /// A copy of the list of children, so that a loop over it may change the tree.
    std::vector<Node*> children() const;
    size_t childCount() const { return home().children_.size(); }
    Node* child(const std::string& name) const;
    Node* child(int tag) const;
    /// The nearest node below this one with this name and kind, or null.
    template <class T = Node> T* find(const std::string& name) const
    {
        return dynamic_cast<T*>(search([&](const Node& node) {
            if constexpr (std::is_same_v<T, Node>)
                return node.name_ == name;
            else
                return node.name_ == name && dynamic_cast<const T*>(&node);
        }));
    }
    /// Searches the nodes below this one, breadth first.
    Node* search(const std::function<bool(const Node&)>& fits) const;

    const std::string& name() const { return name_; }
    void setName(std::string name) { name_ = std::move(name); }
    int tag() const { return tag_; }
    void setTag(int tag) { tag_ = tag; }
    int z() const { return z_; }
    void setZ(int z);

    // ---- Position and appearance

    /// Where the anchor lies, counted from the lower left corner of the parent.
    Vec2 position() const { return position_; }
    void setPosition(Vec2 position) { setPosition(position.x, position.y); }
    void setPosition(float x, float y);
    /// The fixed point of scale and rotation, which lies at `position`: (0, 0) is lower left, (1, 1) upper right.
    Vec2 anchor() const { return anchor_; }
    void setAnchor(Vec2 anchor);
    Size size() const
    {
        if (sizeStale_)
            const_cast<Node*>(this)->refreshSize();
        return size_;
    }
    virtual void setSize(Size size);
    float scale() const { return scaleX_; }
    float scaleX() const { return scaleX_; }
    float scaleY() const { return scaleY_; }
    void setScale(float scale) { setScale(scale, scale); }
    void setScale(float x, float y);
    float rotation() const { return rotation_; }
    void setRotation(float degrees);

    bool visible() const { return visible_; }
    void setVisible(bool visible);
    /// Whether the node is on stage, and `visible` is true for it and for all its ancestors.
    bool visibleOnStage() const;
    /// 0 to 255. Even at 0 the node still takes touches.
    float opacity() const { return opacity_; }
    void setOpacity(float opacity);
    bool cascadesOpacity() const { return cascadesOpacity_; }
    void setCascadesOpacity(bool cascades);
    /// The colour that tints this node, but not its children.
    Color color() const { return color_; }
    virtual void setColor(Color color);
    /// Whether this node is drawn without colours. Its children are not affected.
    bool grey() const { return grey_; }
    void setGrey(bool grey);

    /// Converts a point of this node to screen coordinates: design points from the lower left corner of the screen.
    Vec2 toScreen(Vec2 local) const { return screenTransform().apply(local); }
    Vec2 toLocal(Vec2 screen) const;
    bool covers(Vec2 screen) const;
    /// Whether this node is drawn after the other one.
    bool liesAbove(const Node& other) const;
    const Affine& transform() const;
    Affine screenTransform() const;
    /// The area that the node and all that lies in it can cover, in its parent's coordinates.
    const Rect& reach() const;

    // ---- Life on stage

    bool onStage() const { return onStage_; }

    /// Starts an action. It waits until the node is on stage, and ends at the latest when the node leaves the stage.
    ActionRun run(const Action& action);
    void stopActions();
    void stopActions(int tag);
    size_t actionCount(int tag = 0) const;

    /// Calls back every `interval` seconds as long as the node is on stage.
    Timer every(float interval, std::function<void()> callback);

    TouchListenerPtr listenTouch(TouchListener listener);
    /// Whether the player can click the node, if code has made it a button. The class Button has setEnabled() instead.
    bool isClickable = true;
    /// Whether a tap by mistake would do harm. If so, the node ignores taps right after another one at the same place:
    /// the player has to pause first, so as to see what lies there now.
    bool needsPause = false;
    /// Calls back for keys that are released while the node is on stage.
    void listenKey(std::function<void(Key)> callback);
    void whenLeft(std::function<void()> callback);
    /// Calls back each time the window has taken another shape, after Placement::followScreen has placed this node and
    /// all that lies in it anew.
    void whenScreenChanges(std::function<void()> callback);
    /// Calls `fit` now, and each time the window has taken another shape: for positions and sizes that no layout file
    /// can describe.
    void fitToScreen(std::function<void()> fit);

protected:
    /// Called when the node has come on stage, after its children.
    virtual void onEnter() {}
    /// Called when the node leaves the stage, after its children.
    virtual void onExit() {}
    /// Draws the node itself, in its own coordinates. `alpha` is 0 to 1.
    virtual void draw(Renderer&, const Affine& toScreen, float alpha) {}
    virtual void drawTree(Renderer& renderer, const Affine& parentToScreen, float parentAlpha);
    /// Whether a picture that this node itself shows is still being read.
    virtual bool lacksPicture() const { return false; }
    /// Whether the node's actions run even before it shows, as those of a clock must.
    virtual bool keepsTime() const { return false; }
    /// Whether children may get a new touch at this point of the screen.
    virtual bool letsTouchIn(Vec2) const { return true; }
    /// The node that holds the children which others add to this one: a scroll view answers with its content.
    virtual const Node& home() const { return *this; }
    /// Called when a child was added, removed or resized.
    virtual void onChildrenChanged() {}
    /// The size that counts as 100% for the children's positions and sizes.
    virtual Size roomInside() const { return size(); }
    /// Returns the area that the node and all that lies in it can cover, in the node's own coordinates. To be
    /// overridden by nodes that draw beyond their size or show only a part of their children.
    virtual Rect ownReach() const;

    /// Works out the size from the content, such as a text. Called when the size is needed after invalidateSize().
    virtual Size measure() { return size_; }
    /// Has the size measured anew before its next use. To be called when the content has changed.
    void invalidateSize();
    /// Has the next frame drawn. To be called when the node looks different from now on.
    void changed();
    void drawChildren(Renderer& renderer, const Affine& toScreen, float alpha, bool behind);
    float ownAlpha(float parentAlpha) const { return parentAlpha * opacity_ / 255; }
    /// Draws any node with its children, unless it still waits for its pictures.
    static void drawTreeOf(Node& node, Renderer& renderer, const Affine& parentToScreen, float parentAlpha)
    {
        if (!node.isHeldBack_)
            node.drawTree(renderer, parentToScreen, parentAlpha);
    }
    /// Draws a node from another part of the tree, where it lies on the screen.
    void drawBorrowed(Node& node, Renderer& renderer, const Affine& toScreen) const;

private:
    friend class Opening;
    friend class Placement;
    friend class Stage;
    friend class TouchDispatcher;
    struct Extras;

    void adopt(std::unique_ptr<Node> child, int z, int tag);
    Node& home() { return const_cast<Node&>(std::as_const(*this).home()); }
    void insertChild(std::unique_ptr<Node> child);
    std::unique_ptr<Node> releaseChild(Node& child);
    std::vector<Node*> ownChildren() const;
    void enterStage();
    void leaveStage();
    void retire();
    void startActing();
    void refreshSize();
    template <class T> bool change(T& field, T value);
    template <class T> bool move(T& field, T value);
    Extras& extras();

    static size_t count_;

    Node* parent_ = nullptr;
    std::vector<std::unique_ptr<Node>> children_;
    std::unique_ptr<Extras> extras_;
    std::string name_;

    mutable Affine transform_;
    mutable Rect reach_;
    mutable bool transformStale_ = true;
    mutable bool reachStale_ = true;
    bool sizeStale_ = false;
    Vec2 position_;
    Vec2 anchor_{0, 0};
    Size size_;
    float scaleX_ = 1;
    float scaleY_ = 1;
    float rotation_ = 0;
    float opacity_ = 255;
    Color color_;
    int z_ = 0;
    int tag_ = 0;
    bool visible_ = true;
    bool cascadesOpacity_ = false;
    bool grey_ = false;
    bool onStage_ = false;
    bool retired_ = false;
    bool isHeldBack_ = false; // hidden until its pictures are there
    bool placed_ = false;     // whether code has placed the node since the window last changed
};
