#include "engine/scene/Opening.h"

#include "engine/nodes/Sprite.h"
#include "engine/render/PictureReader.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Stage.h"
#include "engine/scene/TouchDispatcher.h"

#include <algorithm>

void Opening::enter(Node& node)
{
    const bool isScene = !node.parent_;
    ++depth_;
    node.enterStage();
    --depth_;
    if (isScene)
        isSceneHidden_ = false;
    if (depth_ == 0 && !isSceneHidden_ && PictureReader::isAwaited() && lacksPicture(node))
        hide(node);
    else if (isScene && cover_) {
        showSign(false); // in case the player has just seen one
        end();
    }
}

bool Opening::lacksPicture(const Node& node)
{
    return node.lacksPicture() || std::any_of(node.children_.begin(), node.children_.end(),
                                              [](const auto& child) { return lacksPicture(*child); });
}

void Opening::hide(Node& node)
{
    if (hidden_.empty())
        since_ = Stage::get().time();
    isSceneHidden_ = !node.parent_;
    node.isHeldBack_ = true;
    hidden_.push_back(&node);
}

void Opening::show(Node& node)
{
    node.isHeldBack_ = false;
    node.changed();
    TouchDispatcher::viewChanged(); // the player's last tap was made before the node could be seen
}

void Opening::advance()
{
    constexpr double kPatience = 0.5;
    if (hidden_.empty())
        return;
    for (const Ref<Node>& node : hidden_)
        if (node && !lacksPicture(*node))
            show(*node);
    hidden_.erase(std::remove_if(hidden_.begin(), hidden_.end(),
                                 [](const Ref<Node>& node) { return !node || !node->isHeldBack_; }),
                  hidden_.end());
    if (sign_ && !lacksPicture(*sign_))
        sign_->isHeldBack_ = false;
    if (hidden_.empty())
        end();
    else if (!sign_)
        showSign(Stage::get().time() - since_ > kPatience);
}

bool Opening::holds(const Node& node) const
{
    if (hidden_.empty())
        return false;
    const Node* held = &node;
    while (held && !held->isHeldBack_)
        held = held->parent_;
    return held != nullptr;
}

void Opening::keepPictureOf(Scene& scene)
{
    if (isSceneHidden_) // the picture of the scene before it still shows
        return;
    if (ownSign)
        ownSign->isHeldBack_ = true;
    keepPicture([&](Renderer& renderer) {
        scene.drawTree(renderer, {}, 1);
        draw(renderer);
    });
}

/// Covers the scene with a picture of what `paint` draws.
void Opening::keepPicture(const std::function<void(Renderer& renderer)>& paint)
{
    Renderer* renderer = Renderer::current();
    if (!renderer)
        return setCover(nullptr);
    const Stage& stage = Stage::get();
    auto frame = std::make_shared<Frame>();
    frame->size = stage.size();
    frame->density = stage.pixelsPerPoint();
    renderer->beginTarget(frame->size, frame->density);
    paint(*renderer);
    frame->texture = renderer->endTarget();
    frame->area = {0, 0, float(frame->texture->width()), float(frame->texture->height())};
    auto cover = std::make_unique<Scene>("the last scene");
    cover->add<Sprite>(frame)->setAnchor({0, 0});
    setCover(std::move(cover));
}

void Opening::showSign(bool isLong)
{
    std::unique_ptr<Node> sign = makeSign ? makeSign(isLong) : nullptr;
    if (!sign)
        return;
    if (!cover_)
        setCover(std::make_unique<Scene>("a wait"));
    const Ref<Node> own = ownSign; // kept, since adding `sign` may change `ownSign`
    ++depth_;                      // so that enter() does not hide the sign, too
    sign_ = cover_->add(std::move(sign));
    --depth_;
    ownSign = own;
    sign_->isHeldBack_ = lacksPicture(*sign_);
}

void Opening::setCover(std::unique_ptr<Scene> cover)
{
    if (cover_) {
        cover_->leaveStage();
        cover_->retire();
        Stage::get().bury(std::move(cover_));
    }
    cover_ = std::move(cover);
    if (cover_)
        cover_->enterStage();
}

/// Lets what the player has seen last fade out over what has opened.
void Opening::end()
{
    constexpr float kFade = 0.2f;
    isSceneHidden_ = false;
    if (!cover_ || !cover_->childCount())
        return;
    keepPicture([this](Renderer& renderer) { draw(renderer); });
    if (cover_)
        cover_->children().front()->run(sequence(ease(Ease::QuadOut, fadeOut(kFade)), removeSelf()));
}

void Opening::draw(Renderer& renderer)
{
    if (cover_)
        cover_->drawTree(renderer, {}, 1);
}
