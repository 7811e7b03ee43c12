#pragma once

#include "engine/scene/Event.h"
#include "engine/scene/Opening.h"
#include "engine/scene/Scene.h"
#include "engine/scene/TextTarget.h"
#include "engine/scene/Timer.h"

#include <functional>
#include <memory>
#include <mutex>
#include <vector>

class Renderer;
class TouchDispatcher;

constexpr const char* kEnteredBackground = "entered background";
constexpr const char* kEnteredForeground = "entered foreground";
/// What was drawn into a Snapshot is gone, and has to be drawn again.
constexpr const char* kGraphicsLost = "graphics lost";

/// Runs the scene that shows: gives it time, input and events. The program makes one stage and feeds it; a test makes
/// its own, without a window.
class Stage {
public:
    Stage();
    ~Stage();
    /// The stage that was made last and still exists.
    static Stage& get();

    // ---- Screen

    enum class Fit { Height, Width };
    /// Sets the size for which views are designed. `fit` says whether its height or its width fills the window; in the
    /// other direction, as much shows as there is room for.
    void setDesign(Size design, Fit fit);
    void setWindow(Size pixels);
    /// The size of the window in design points.
    Size size() const { return size_; }
    float pixelsPerPoint() const { return pixelsPerPoint_; }

    // ---- Scenes

    /// Puts the scene in the place of the current one, not at once but when the next frame begins.
    Scene* show(std::unique_ptr<Scene> scene);
    /// The current scene or, once show() was called, the next one.
    Scene* scene() const { return next_ ? next_.get() : scene_.get(); }

    Opening& opening() { return opening_; }

    // ---- Time. advance() plays a frame: its tasks, timers and actions, all on the thread that calls it.

    void advance(float seconds);
    /// Seconds that the stage has played.
    double time() const { return time_; }
    Scheduler& scheduler() { return scheduler_; }
    const Scheduler& scheduler() const { return scheduler_; }
    size_t actingCount() const { return acting_.size(); }
    /// Runs a task at the start of the next frame, or in this one if its tasks have not run yet. The only call here
    /// that other threads may make.
    void later(std::function<void()> task);
    /// While paused, no action and no timer runs; tasks and input still arrive, and nothing is made up for afterwards.
    void setPaused(bool paused);
    bool paused() const { return paused_; }
    /// Ends the program after this frame.
    void end() { ended_ = true; }
    bool ended() const { return ended_; }

    // ---- Picture

    bool needsDrawing() const { return needsDrawing_ && !next_ && !opening_.keepsPicture(); }
    void requestDrawing() { needsDrawing_ = true; }
    void draw(Renderer& renderer);
    /// Runs a task once: the next time that the scene has been drawn, before the picture is on the screen.
    void whenDrawn(std::function<void(Renderer&)> task);

    // ---- Input and events

    void touchBegan(int id, Vec2 position);
    void touchMoved(int id, Vec2 position);
    void touchEnded(int id, Vec2 position);
    void touchCancelled(int id);
    /// Handles a turn of the mouse wheel, by so many notches to the right and up.
    void wheelTurned(Vec2 position, Vec2 notches);
    /// Takes this listener's touch away from all others that have claimed it. A scroll view does so when a tap turns
    /// out to be a drag.
    void takeTouch(TouchListener& listener);
    void keyReleased(Key key);
    /// Whether the player has a real keyboard, and not one on the screen.
    bool hasKeys = false;
    /// Gives the keyboard to a text field, or takes it away with null. A touch beside `owner` takes it away, too; with
    /// a real keyboard, only a touch on a button does.
    void setTextTarget(Node* owner, TextTarget* target);
    /// Takes the keyboard from a text field that lies below this node.
    void endTextBelow(const Node& cover);
    /// Cancels touches of what lies below this node, except those that outlast it (TouchListener::outlasts).
    void endTouchesBelow(const Node& cover);
    TextTarget* textTarget() const { return textOwner_ ? textTarget_ : nullptr; }

    EventSource& events() { return events_; }
    const EventSource& events() const { return events_; }

private:
    friend class Node;
    friend class Opening;

    bool writesOn(Vec2 position) const;
    void fit();
    void switchScene();
    void runTasks();
    void runActions(float seconds);
    void tidyUp();
    /// Keeps a removed node until the frame is over.
    void bury(std::unique_ptr<Node> node);

    Stage* previous_;
    Size design_{720, 1280};
    Fit fit_ = Fit::Height;
    Size window_{720, 1280};
    Size size_{720, 1280};
    float pixelsPerPoint_ = 1;

    Scheduler scheduler_;
    EventSource events_;
    std::unique_ptr<TouchDispatcher> touches_;
    std::vector<Node*> acting_;
    std::vector<std::unique_ptr<Node>> removed_;
    std::mutex tasksMutex_;
    std::vector<std::function<void()>> tasks_;
    std::vector<std::function<void(Renderer&)>> whenDrawn_;
    Ref<Node> textOwner_;
    TextTarget* textTarget_ = nullptr;

    double time_ = 0;
    bool paused_ = false;
    bool wasPaused_ = false;
    bool ended_ = false;
    bool needsDrawing_ = true;

    std::unique_ptr<Scene> scene_;
    std::unique_ptr<Scene> next_;
    Opening opening_;
};
