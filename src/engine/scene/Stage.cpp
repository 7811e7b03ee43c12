#include "engine/scene/Stage.h"

#include "engine/audio/Audio.h"
#include "engine/base/Errors.h"
#include "engine/layout/Placement.h"
#include "engine/render/PictureReader.h"
#include "engine/render/Renderer.h"
#include "engine/scene/NodeExtras.h"
#include "engine/scene/TouchDispatcher.h"

#include <algorithm>
#include <cstdint>
#include <stdexcept>

namespace {

Stage* current_ = nullptr;

} // namespace

Stage::Stage() : previous_(current_), touches_(std::make_unique<TouchDispatcher>())
{
    current_ = this;
}

Stage::~Stage()
{
    next_.reset();
    opening_.clear();
    if (scene_)
        scene_->leaveStage();
    scene_.reset();
    removed_.clear();
    scheduler_.clear();
    current_ = previous_;
}

Stage& Stage::get()
{
    if (!current_)
        throw std::logic_error("there is no stage yet");
    return *current_;
}

// ---- Screen

void Stage::setDesign(Size design, Fit fit)
{
    design_ = design;
    fit_ = fit;
    this->fit();
}

void Stage::setWindow(Size pixels)
{
    window_ = {std::max(pixels.width, 1.0f), std::max(pixels.height, 1.0f)};
    fit();
}

void Stage::fit()
{
    const Size before = size_;
    pixelsPerPoint_ = fit_ == Fit::Height ? window_.height / design_.height : window_.width / design_.width;
    size_ = window_ * (1 / pixelsPerPoint_);
    for (Scene* scene : {scene_.get(), next_.get()})
        if (scene && size_ != before)
            Placement::followScreen(*scene, before, size_);
    requestDrawing();
}

// ---- Scenes

Scene* Stage::show(std::unique_ptr<Scene> scene)
{
    next_ = std::move(scene);
    TouchDispatcher::viewChanged();
    requestDrawing();
    return next_.get();
}

void Stage::switchScene()
{
    if (!next_)
        return;
    if (scene_) {
        opening_.keepPictureOf(*scene_);
        scene_->leaveStage();
        scene_->retire();
        bury(std::move(scene_));
    }
    scene_ = std::move(next_);
    touches_->sceneChanged();
    opening_.enter(*scene_);
}

void Stage::bury(std::unique_ptr<Node> node)
{
    removed_.push_back(std::move(node));
}

// ---- Time

void Stage::advance(float seconds)
{
    constexpr float kStandstill = 1;
    if (std::exchange(wasPaused_, paused_))
        seconds = 0; // the time of a pause does not count: the system may have frozen the program
    const bool hasStoodStill = seconds > kStandstill;
    // When the program has stood still, the lost time must not count for timers that begin only now.
    const size_t timers = hasStoodStill ? scheduler_.size() : SIZE_MAX;
    time_ += seconds;
    touches_->frameEnded();
    switchScene();
    if (hasStoodStill)
        runActions(seconds); // those that run already, before the tasks begin new ones
    runTasks();
    if (!paused_) {
        scheduler_.advance(seconds, timers);
        runActions(hasStoodStill ? 0 : seconds);
    }
    if (PictureReader::takeOver())
        requestDrawing();
    opening_.advance();
    tidyUp();
    Audio::endFrame();
}

void Stage::setPaused(bool paused)
{
    paused_ = paused;
    wasPaused_ |= paused;
}

void Stage::later(std::function<void()> task)
{
    std::lock_guard<std::mutex> lock(tasksMutex_);
    tasks_.push_back(std::move(task));
}

void Stage::runTasks()
{
    std::vector<std::function<void()>> due;
    {
        std::lock_guard<std::mutex> lock(tasksMutex_);
        due.swap(tasks_);
    }
    for (const auto& task : due)
        guarded(task);
}

void Stage::runActions(float seconds)
{
    // An action may make another node join the list. That node begins in this frame, too: what replaces a popup would
    // otherwise be missing in one picture.
    const size_t before = acting_.size();
    for (size_t i = 0; i < acting_.size(); ++i)
        if (Node* node = acting_[i]; node->onStage_ && (node->keepsTime() || !opening_.holds(*node)))
            node->extras_->actions.advance(*node, i < before ? seconds : 0);
}

void Stage::tidyUp()
{
    auto idle = [](Node* node) {
        node->extras_->acting = node->onStage_ && !node->extras_->actions.empty();
        return !node->extras_->acting;
    };
    acting_.erase(std::remove_if(acting_.begin(), acting_.end(), idle), acting_.end());
    while (!removed_.empty())
        std::exchange(removed_, {}).clear();
}

// ---- Picture

void Stage::draw(Renderer& renderer)
{
    needsDrawing_ = false;
    if (scene_ && !opening_.hidesScene())
        guarded([&] { scene_->drawTree(renderer, Affine{}, 1); });
    guarded([&] { opening_.draw(renderer); });
    if (opening_.hidesScene())
        return;
    for (const auto& task : std::exchange(whenDrawn_, {}))
        guarded(task, renderer);
}

void Stage::whenDrawn(std::function<void(Renderer&)> task)
{
    whenDrawn_.push_back(std::move(task));
    requestDrawing();
}

// ---- Input

void Stage::touchBegan(int id, Vec2 position)
{
    if (!scene_ || next_ || opening_.hidesScene())
        return touches_->passOver(position); // the player means the old scene, which still shows
    if (!touches_->accepts(*scene_, id, position))
        return;
    if (textTarget() && !textOwner_->covers(position) && !writesOn(position))
        setTextTarget(nullptr, nullptr);
    touches_->began(*scene_, id, position);
}

bool Stage::writesOn(Vec2 position) const
{
    return hasKeys && !TouchDispatcher::buttonAt(*scene_, position);
}

void Stage::touchMoved(int id, Vec2 position)
{
    touches_->moved(id, position);
}
void Stage::touchEnded(int id, Vec2 position)
{
    if (!next_)
        return touches_->ended(id, position);
    touches_->cancelled(id);
    touches_->passOver(position);
}
void Stage::touchCancelled(int id)
{
    touches_->cancelled(id);
}
void Stage::wheelTurned(Vec2 position, Vec2 notches)
{
    if (scene_ && !opening_.hidesScene())
        TouchDispatcher::wheelTurned(*scene_, position, notches);
}
void Stage::takeTouch(TouchListener& listener)
{
    touches_->takeOver(listener);
}

void Stage::keyReleased(Key key)
{
    if (!scene_ || next_ || opening_.hidesScene())
        return;
    std::vector<Ref<Node>> listening;
    std::function<void(Node&)> collect = [&](Node& node) {
        for (auto it = node.children_.rbegin(); it != node.children_.rend(); ++it)
            collect(**it);
        if (node.extras_ && !node.extras_->keys.empty())
            listening.push_back(&node);
    };
    collect(*scene_);
    for (const Ref<Node>& node : listening) {
        if (!node)
            continue;
        for (const auto& callback : std::vector<std::function<void(Key)>>(node->extras_->keys))
            guarded(callback, key);
    }
}

void Stage::endTextBelow(const Node& cover)
{
    if (textTarget() && cover.liesAbove(*textOwner_))
        setTextTarget(nullptr, nullptr);
}

void Stage::endTouchesBelow(const Node& cover)
{
    touches_->takeBack(cover);
}

void Stage::setTextTarget(Node* owner, TextTarget* target)
{
    TextTarget* before = textTarget();
    textOwner_ = owner;
    textTarget_ = target;
    if (before && before != target)
        guarded([&] { before->loseKeyboard(); });
}
