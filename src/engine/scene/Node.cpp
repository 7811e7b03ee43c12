/*
 * Keeps the tree of nodes, their looks and their life on stage. A parent owns its children and
 * keeps them sorted by z, which drawing and liesAbove() rely on. A setter that finds a new value
 * calls changed(), which marks the cached reach stale up the tree and asks for a redraw;
 * transform() and reach() work out their values again when asked. A node enters the stage after
 * its parent and leaves it after its children. Removal is final: exit hooks run first, then the
 * branch is retired and handed to the Stage.
 */
#include "engine/scene/Node.h"

#include "engine/base/Errors.h"
#include "engine/layout/Placement.h"
#include "engine/scene/NodeExtras.h"
#include "engine/scene/Stage.h"

#include <algorithm>
#include <cmath>
#include <deque>
#include <stdexcept>

size_t Node::count_ = 0;

Node::Node()
{
    ++count_;
}

Node::~Node()
{
    --count_;
}

// ---- The tree

void Node::adopt(std::unique_ptr<Node> child, int z, int tag)
{
    if (!child)
        throw std::invalid_argument("added a node that does not exist");
    Node& added = *child;
    // A z or tag of 0 means that none was given, and the node keeps its own.
    added.z_ = z ? z : added.z_;
    added.tag_ = tag ? tag : added.tag_;
    Node& parent = home();
    parent.insertChild(std::move(child));
    if (parent.onStage_)
        Stage::get().opening().enter(added);
}

void Node::insertChild(std::unique_ptr<Node> child)
{
    child->parent_ = this;
    // The child goes after those with the same z: into 0, 0, 5 a new 0 is put third, and so is
    // drawn later than its equals.
    auto behind = std::upper_bound(children_.begin(), children_.end(), child->z_,
                                   [](int z, const std::unique_ptr<Node>& other) { return z < other->z_; });
    children_.insert(behind, std::move(child));
    changed();
    onChildrenChanged();
}

// `child` must be in this node's list. Its onStage_ stays as it was, so moveTo() and setZ() can
// put it elsewhere without triggering the stage hooks.
std::unique_ptr<Node> Node::releaseChild(Node& child)
{
    auto it = std::find_if(children_.begin(), children_.end(), [&](const auto& c) { return c.get() == &child; });
    std::unique_ptr<Node> released = std::move(*it);
    children_.erase(it);
    released->parent_ = nullptr;
    changed();
    onChildrenChanged();
    return released;
}

// The exit hooks run while the node still has its parent. Retiring comes before the release, so
// the node can be neither moved nor brought on stage again.
void Node::remove()
{
    if (!parent_ || retired_)
        return;
    if (onStage_)
        leaveStage();
    retire();
    if (parent_) // an exit hook may have removed this node already
        Stage::get().bury(parent_->releaseChild(*this));
}

void Node::removeChildren()
{
    for (Node* child : children())
        child->remove();
}

void Node::removeChild(int tag)
{
    if (Node* found = child(tag))
        found->remove();
}

void Node::moveTo(Node& newParent, int z)
{
    if (!parent_ || retired_)
        return;
    std::unique_ptr<Node> self = parent_->releaseChild(*this);
    z_ = z;
    Node& parent = newParent.home();
    parent.insertChild(std::move(self));
    // Only a real change of state calls the hooks: between two parents on stage, the node's timers
    // and actions run on.
    if (parent.onStage_ && !onStage_)
        enterStage();
    else if (!parent.onStage_ && onStage_)
        leaveStage();
}

std::vector<Node*> Node::children() const
{
    return home().ownChildren();
}

std::vector<Node*> Node::ownChildren() const
{
    std::vector<Node*> list;
    list.reserve(children_.size());
    for (const auto& child : children_)
        list.push_back(child.get());
    return list;
}

Node* Node::child(const std::string& name) const
{
    for (const auto& child : home().children_)
        if (child->name_ == name)
            return child.get();
    return nullptr;
}

Node* Node::child(int tag) const
{
    for (const auto& child : home().children_)
        if (child->tag_ == tag)
            return child.get();
    return nullptr;
}

Node* Node::search(const std::function<bool(const Node&)>& fits) const
{
    std::deque<const Node*> waiting{this};
    while (!waiting.empty()) {
        const Node* node = waiting.front();
        waiting.pop_front();
        for (const auto& child : node->children_) {
            if (fits(*child))
                return child.get();
            waiting.push_back(child.get());
        }
    }
    return nullptr;
}

// Takes the node out and puts it in again, to keep the list sorted. It ends up last among those
// with its new z.
void Node::setZ(int z)
{
    if (z == z_)
        return;
    z_ = z;
    if (parent_)
        parent_->insertChild(parent_->releaseChild(*this));
}

// Compares the paths from the root and looks at the place where they part. If one node contains
// the other, the z of the child on the way decides, as children below 0 are drawn behind their
// parent. Otherwise the two branches are siblings, and the one later in the list is on top. Nodes
// in separate trees give false both ways.
bool Node::liesAbove(const Node& other) const
{
    auto pathFromRoot = [](const Node* node) {
        std::vector<const Node*> path;
        for (; node; node = node->parent_)
            path.insert(path.begin(), node);
        return path;
    };
    auto mine = pathFromRoot(this), theirs = pathFromRoot(&other);
    size_t fork = 0;
    while (fork < mine.size() && fork < theirs.size() && mine[fork] == theirs[fork])
        ++fork;
    if (fork == mine.size()) // `other` is this node, or lies in it
        return fork < theirs.size() && theirs[fork]->z_ < 0;
    if (fork == theirs.size())
        return mine[fork]->z_ >= 0;
    if (fork == 0)
        return false;
    for (const auto& child : mine[fork - 1]->children_)
        if (child.get() == mine[fork] || child.get() == theirs[fork])
            return child.get() == theirs[fork];
    return false;
}

// ---- Position and appearance

template <class T> bool Node::change(T& field, T value)
{
    if (field == value)
        return false;
    field = value;
    changed();
    return true;
}

template <class T> bool Node::move(T& field, T value)
{
    if (field == value)
        return false;
    transformStale_ = true;
    return change(field, value);
}

void Node::setPosition(float x, float y)
{
    placed_ = true;
    move(position_, {x, y});
}

void Node::setAnchor(Vec2 anchor)
{
    move(anchor_, anchor);
}

void Node::setSize(Size size)
{
    if (!move(size_, size))
        return;
    Placement::fitChildren(*this);
    if (parent_)
        parent_->onChildrenChanged();
}

void Node::setScale(float x, float y)
{
    move(scaleX_, x);
    move(scaleY_, y);
}

void Node::setRotation(float degrees)
{
    move(rotation_, degrees);
}

void Node::setVisible(bool visible)
{
    change(visible_, visible);
}

void Node::setOpacity(float opacity)
{
    // Clamped before the comparison, so 300 on a node at 255 causes no redraw.
    change(opacity_, std::clamp(opacity, 0.0f, 255.0f));
}

void Node::setCascadesOpacity(bool cascades)
{
    change(cascadesOpacity_, cascades);
}

void Node::setColor(Color color)
{
    change(color_, color);
}

void Node::setGrey(bool grey)
{
    change(grey_, grey);
}

bool Node::visibleOnStage() const
{
    for (const Node* node = this; node; node = node->parent_)
        if (!node->visible_)
            return false;
    return onStage_;
}

// Measures nothing yet. The transform becomes stale, too, because the anchor is a fraction of the
// size.
void Node::invalidateSize()
{
    sizeStale_ = true;
    transformStale_ = true;
    changed();
    if (parent_)
        parent_->onChildrenChanged();
}

void Node::refreshSize()
{
    sizeStale_ = false;
    size_ = measure();
}

const Affine& Node::transform() const
{
    if (transformStale_) {
        transformStale_ = false;
        Size box = size();
        float sine = 0, cosine = 1;
        if (rotation_ != 0) {
            float radians = -rotation_ * 3.14159265f / 180;
            sine = std::sin(radians);
            cosine = std::cos(radians);
        }
        transform_ = {cosine * scaleX_, sine * scaleX_, -sine * scaleY_, cosine * scaleY_, position_.x, position_.y};
        // Moves the origin so that the anchor lands on the position. With size 100 x 40, anchor
        // (0.5, 0.5), scale 2, no rotation and position (200, 100), the node's point (0, 0) comes
        // to (100, 60).
        Vec2 corner = transform_.apply({-anchor_.x * box.width, -anchor_.y * box.height});
        transform_.tx = corner.x;
        transform_.ty = corner.y;
    }
    return transform_;
}

Affine Node::screenTransform() const
{
    Affine whole = transform();
    for (const Node* node = parent_; node; node = node->parent_)
        whole = node->transform() * whole;
    return whole;
}

Vec2 Node::toLocal(Vec2 screen) const
{
    Affine whole = screenTransform();
    // A node that is scaled to nothing, as popups are when they begin to open, has no point under the finger.
    return whole.invertible() ? whole.inverse().apply(screen) : Vec2{-1e9f, -1e9f};
}

// Tests in the node's own coordinates, so rotation and scale are taken into account. Children that
// stick out of the box do not count.
bool Node::covers(Vec2 screen) const
{
    Size box = size();
    return Rect{0, 0, box.width, box.height}.contains(toLocal(screen));
}

// The box, in the parent's coordinates, that holds the node and its visible descendants. It is
// kept until changed() marks it stale.
const Rect& Node::reach() const
{
    if (reachStale_) {
        reachStale_ = false;
        reach_ = transform().bounds(ownReach());
    }
    return reach_;
}

Rect Node::ownReach() const
{
    Size box = size();
    Rect whole{0, 0, box.width, box.height};
    for (const auto& child : children_) {
        // Hidden children work out their reach, too. While it is stale, changed() stops at the child, and this node
        // would not learn that the child is shown.
        const Rect& reach = child->reach();
        if (child->visible_)
            whole = whole | reach;
    }
    return whole;
}

// ---- Life on stage

Node::Extras& Node::extras()
{
    if (!extras_)
        extras_ = std::make_unique<Extras>();
    return *extras_;
}

// onStage_ is set first, so that children added by the hooks are brought on stage. The present
// children enter before this node's onEnter() runs, which thus finds them on stage.
void Node::enterStage()
{
    if (onStage_ || retired_)
        return;
    onStage_ = true;
    startActing();
    if (extras_)
        for (Timer& timer : extras_->timers)
            timer.setPaused(false);
    // Children that an onEnter() adds meanwhile are not in this list: `add` has brought them on stage.
    for (Node* child : ownChildren())
        if (child->parent_ == this)
            child->enterStage();
    guarded([this] { onEnter(); });
}

void Node::leaveStage()
{
    if (!std::exchange(onStage_, false)) // cleared first: a hook that removes the node must not make it leave twice
        return;
    for (Node* child : ownChildren())
        if (child->parent_ == this)
            child->leaveStage();
    guarded([this] { onExit(); });
    if (extras_)
        for (const auto& hook : std::vector<std::function<void()>>(extras_->left))
            guarded(hook);
    // Comes after the hooks, so that timers, touch listeners and actions they started are ended as
    // well. Key, leave and screen callbacks stay for a later return to the stage.
    if (extras_) {
        for (Timer& timer : extras_->timers)
            timer.stop();
        extras_->timers.clear();
        for (const auto& listener : extras_->touches)
            listener->remove();
        extras_->actions.stop();
    }
}

void Node::retire()
{
    retired_ = true;
    endTracking();
    for (const auto& child : children_)
        child->retire();
}

ActionRun Node::run(const Action& action)
{
    ActionRun started = extras().actions.run(action);
    startActing();
    return started;
}

// Does nothing off stage; enterStage() calls it again, so actions given to the node earlier start
// then. The acting flag keeps the node from being listed twice.
void Node::startActing()
{
    if (!onStage_ || !extras_ || extras_->acting || extras_->actions.empty())
        return;
    extras_->acting = true;
    Stage::get().acting_.push_back(this);
}

void Node::stopActions()
{
    if (extras_)
        extras_->actions.stop();
}

void Node::stopActions(int tag)
{
    if (extras_)
        extras_->actions.stop(tag);
}

size_t Node::actionCount(int tag) const
{
    return extras_ ? extras_->actions.count(tag) : 0;
}

Timer Node::every(float interval, std::function<void()> callback)
{
    auto& timers = extras().timers;
    // Ended timers are cleared away here, so they do not pile up. A new timer made off stage
    // starts paused, until enterStage() lets it run.
    timers.erase(std::remove_if(timers.begin(), timers.end(), [](const Timer& timer) { return !timer.running(); }),
                 timers.end());
    timers.push_back(Stage::get().scheduler().schedule(std::move(callback), interval, !onStage_));
    return timers.back();
}

TouchListenerPtr Node::listenTouch(TouchListener listener)
{
    auto& touches = extras().touches;
    touches.erase(std::remove_if(touches.begin(), touches.end(), [](const auto& l) { return l->removed(); }),
                  touches.end());
    touches.push_back(std::make_shared<TouchListener>(std::move(listener)));
    return touches.back();
}

void Node::listenKey(std::function<void(Key)> callback)
{
    extras().keys.push_back(std::move(callback));
}
void Node::whenLeft(std::function<void()> callback)
{
    extras().left.push_back(std::move(callback));
}
void Node::whenScreenChanges(std::function<void()> callback)
{
    extras().screenChanged.push_back(std::move(callback));
}
void Node::fitToScreen(std::function<void()> fit)
{
    fit();
    whenScreenChanges(std::move(fit));
}

// ---- Drawing

void Node::changed()
{
    // Stops at a node whose reach is stale already: each reach above that depends on it is stale, too.
    for (const Node* node = this; node && !node->reachStale_; node = node->parent_)
        node->reachStale_ = true;
    if (onStage_)
        Stage::get().requestDrawing();
}

void Node::drawTree(Renderer& renderer, const Affine& parentToScreen, float parentAlpha)
{
    if (!visible_)
        return;
    Affine toScreen = parentToScreen * transform();
    float alpha = ownAlpha(parentAlpha);
    // Without cascading, children take the parent's alpha and pass over this node's own opacity.
    float childAlpha = cascadesOpacity_ ? alpha : parentAlpha;
    drawChildren(renderer, toScreen, childAlpha, true);
    draw(renderer, toScreen, alpha);
    drawChildren(renderer, toScreen, childAlpha, false);
}

/// Goes by the other node's position relative to this one. Positions on the screen would be wrong while this node
/// is drawn into a picture.
void Node::drawBorrowed(Node& node, Renderer& renderer, const Affine& toScreen) const
{
    const Affine here = screenTransform();
    // The inverse takes out this node's own screen transform, which leaves the other node's place
    // relative to it. Starting with alpha 1 leaves out the opacity of the other node's ancestors.
    if (here.invertible() && node.parent_)
        drawTreeOf(node, renderer, toScreen * here.inverse() * node.parent_->screenTransform(), 1);
}

// Called twice by drawTree(), before and after the node itself. For z -1, 0, 3 the first call
// draws -1 and ends at 0, and the second passes over -1 and draws the other two.
void Node::drawChildren(Renderer& renderer, const Affine& toScreen, float alpha, bool behind)
{
    for (const auto& child : children_) {
        if (behind && child->z_ >= 0)
            return; // children are sorted by z
        if (behind || child->z_ >= 0)
            drawTreeOf(*child, renderer, toScreen, alpha);
    }
}
