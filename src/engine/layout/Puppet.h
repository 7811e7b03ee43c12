#pragma once

#include "engine/scene/Node.h"

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

struct AnimationFile;
struct Pose;

/// A figure or an effect that moves as its animation file says (see docs/layouts.md). Anchored in its middle unless the
/// file says otherwise.
///
///     auto* pet = add<Puppet>("yahtzee_sd/animate/pet/vexo/vexo.skel");
///     pet->play("Standby");
class Puppet : public Node {
public:
    /// Makes the puppet of an animation, given by its path or, once it is loaded, by its name alone: "vexo". If the
    /// animation is missing, the puppet is empty, and its movements are over in the next frame.
    explicit Puppet(const std::string& animation);
    ~Puppet() override;

    enum class Loop { AsWritten, Once, Forever };
    /// Starts a movement from its beginning, in the place of the one on the same track. Where several movements change
    /// the same part, its moves, turns and scales add up, but its opacity, colour and picture follow the highest track.
    void play(const std::string& movement, Loop loop = Loop::AsWritten, int track = 0);
    /// Starts a movement by its number in the file, which counts from 1.
    void play(int movement, Loop loop = Loop::AsWritten, int track = 0);
    void setSpeed(float speed) { speed_ = speed; }

    enum class Moment {
        Started,
        Completed,     // a movement that does not loop is over
        TurnCompleted, // a movement that loops begins again
    };
    using Handler = std::function<void(Puppet&, Moment, const std::string& movement)>;
    /// Sets the function that is called at each `Moment`. To be called before play(), which reports `Started` at once,
    /// except to a handler that has itself called play(). The handler may set another one and remove the puppet.
    void setHandler(Handler handler) { handler_ = std::move(handler); }
    /// Removes the puppet once a movement is over, in the place of a handler: for effects that come and go.
    void removeWhenOver();

    void setColor(Color color) override;

    // ---- Loading. A puppet loads what it needs by itself; loading its animation earlier saves the wait.

    static bool load(const std::string& animation);
    /// Loads an animation and its pictures. Calls back in a later frame, even when they are loaded already.
    static void loadInBackground(const std::string& animation, std::function<void(bool loaded)> done);
    /// Forgets the animation's file. Puppets that use it go on.
    static void unload(const std::string& animation);

protected:
    void onEnter() override;

private:
    struct Part;
    struct Track;

    void advance();
    void advance(Track& track);
    void tell(Moment moment, const std::string& movement);
    void keepMoving();
    void showPose();

    std::shared_ptr<const AnimationFile> file_;
    std::vector<Part> parts_;
    std::map<int, Track> tracks_;
    Handler handler_;
    bool telling_ = false;
    float speed_ = 1;
    Timer timer_;
};
