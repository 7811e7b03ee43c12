/*
 * Plays the movements of an animation file on the nodes that the file describes. The constructor
 * builds the nodes and notes each one's state at rest as a Part; play() then ties the changes of a
 * movement to parts by name. While the puppet is on stage, a timer calls advance(), which moves
 * the time of the tracks on, tells the handler what has ended and shows the new pose. Poses are
 * worked out afresh from all tracks and laid over the state at rest, so errors do not add up.
 */
#include "engine/layout/Puppet.h"

#include "engine/base/Errors.h"
#include "engine/base/Log.h"
#include "engine/layout/AnimationFile.h"
#include "engine/layout/Placement.h"
#include "engine/nodes/Sheets.h"
#include "engine/nodes/Sprite.h"
#include "engine/render/Pictures.h"
#include "engine/scene/Stage.h"

#include <algorithm>

namespace {

/// A movement counts as over this many seconds before its end, so that rounding does not cost it another frame.
constexpr double kRounding = 1e-5;

// A wash of 255 leaves a channel as it is, and 0 takes it away.
Color tinted(Color color, Color wash)
{
    return {color.r * wash.r / 255, color.g * wash.g / 255, color.b * wash.b / 255};
}

} // namespace

// A node with its state at rest, to which the poses are relative, and the pose it was last given.
// The node may be gone, so `node` is checked before it or `sprite` is used.
struct Puppet::Part {
    explicit Part(Node& node)
        : node(&node),
          sprite(dynamic_cast<Sprite*>(&node)),
          position(node.position()),
          scale{node.scaleX(), node.scaleY()},
          rotation(node.rotation()),
          opacity(node.opacity()),
          color(node.color())
    {
        if (sprite)
            frame = sprite->frame();
    }

    void tint(Color wash) const
    {
        if (node)
            node->setColor(tinted(now.color.value_or(color), wash));
    }
    void show(const Pose& pose, Color wash);

    Ref<Node> node;
    Sprite* sprite;
    Vec2 position;
    Vec2 scale;
    float rotation;
    float opacity;
    Color color;
    FramePtr frame;
    Pose now;
};

/// Puts the part into a pose. Changes only what differs from the last pose, so that parts at rest cost nothing and keep
/// what code has set.
void Puppet::Part::show(const Pose& pose, Color wash)
{
    // The new pose is stored first because tint() reads its color from `now`.
    Pose before = std::exchange(now, pose);
    if (!node)
        return;
    if (pose.offset != before.offset)
        node->setPosition(position + pose.offset);
    if (pose.scale != before.scale)
        node->setScale(scale.x * pose.scale.x, scale.y * pose.scale.y);
    if (pose.rotation != before.rotation)
        node->setRotation(rotation + pose.rotation);
    if (pose.opacity != before.opacity)
        node->setOpacity(pose.opacity.value_or(opacity));
    if (pose.color != before.color)
        tint(wash);
    // Compares the pointers, not the names: a picture is set again only when another key's string
    // takes over.
    if (!sprite || pose.picture == before.picture)
        return;
    if (pose.picture)
        sprite->setPicture(*pose.picture);
    else
        sprite->setFrame(frame);
}

// What is playing under one track number. `changes` pairs a change with the index of a part in
// parts_. `starts` counts on when the movement is replaced, which lets advance() notice a restart.
struct Puppet::Track {
    std::string name;
    std::vector<std::pair<const MovementTrack*, size_t>> changes;
    float seconds = 0;
    bool loop = false;
    bool over = false;
    double time = 0;
    double lastAdvance = 0;
    int starts = 0;
};

Puppet::Puppet(const std::string& animation) : file_(AnimationFile::open(AnimationFile::nameFor(animation)))
{
    setAnchor({0.5f, 0.5f});
    setCascadesOpacity(true);
    if (!file_)
        return;
    file_->figure.furnish(*this);
    // Must come before the parts are made, since they copy the positions as the state at rest.
    Placement::fit(*this);
    std::function<void(Node&)> addParts = [&](Node& parent) {
        for (Node* child : parent.children()) {
            parts_.emplace_back(*child);
            addParts(*child);
        }
    };
    addParts(*this);
    setColor(color());
}

Puppet::~Puppet() = default;

// The first track to complete removes the puppet, even if others still run. A looping movement
// does not complete, so it keeps the puppet.
void Puppet::removeWhenOver()
{
    setHandler([](Puppet& puppet, Moment moment, const std::string&) {
        if (moment == Moment::Completed)
            puppet.remove();
    });
}

// Numbers count from 1. One that is out of range is played as a name, such as "7"; if no movement
// has that name, the track has no length and is over at the next advance.
void Puppet::play(int number, Loop loop, int track)
{
    bool known = file_ && number > 0 && size_t(number) <= file_->movements.size();
    play(known ? file_->movements[size_t(number) - 1].name : std::to_string(number), loop, track);
}

void Puppet::play(const std::string& name, Loop loop, int trackNumber)
{
    Track& track = tracks_[trackNumber];
    int starts = track.starts;
    track = Track{name};
    track.starts = starts + 1;
    track.lastAdvance = Stage::get().time();
    if (const Movement* movement = file_ ? file_->movement(name) : nullptr) {
        track.seconds = movement->seconds;
        // A movement without length must not loop: taking 0 seconds off its time would keep the
        // loop in advance() running forever.
        track.loop = movement->seconds > 0 && (loop == Loop::AsWritten ? movement->loop : loop == Loop::Forever);
        for (const MovementTrack& change : movement->tracks)
            for (size_t part = 0; part < parts_.size(); ++part)
                if (parts_[part].node && parts_[part].node->name() == change.part())
                    track.changes.emplace_back(&change, part);
    }
    // The first pose is shown before the handler hears of the start, as the handler may itself
    // play something else.
    showPose();
    keepMoving();
    tell(Moment::Started, name);
}

void Puppet::onEnter()
{
    // Time spent off the stage does not count as played.
    for (auto& [number, track] : tracks_)
        track.lastAdvance = Stage::get().time();
    keepMoving();
}

void Puppet::keepMoving()
{
    if (onStage() && !timer_.running())
        timer_ = every(0, [this] { advance(); });
}

void Puppet::advance()
{
    if (Stage::get().opening().holds(*this)) { // still hidden: a puppet begins to move when it shows
        for (auto& [number, track] : tracks_)
            track.lastAdvance = Stage::get().time();
        return;
    }
    for (auto& [number, track] : tracks_)
        if (onStage()) // a handler may have removed the puppet
            advance(track);
    showPose();
    // A handler may have started a new movement by now; its track is not over, so the timer goes
    // on. Once stopped, the timer is started again by play() or onEnter().
    if (std::all_of(tracks_.begin(), tracks_.end(), [](const auto& entry) { return entry.second.over; }))
        timer_.stop();
}

void Puppet::advance(Track& track)
{
    double now = Stage::get().time();
    double passed = (now - std::exchange(track.lastAdvance, now)) * speed_;
    if (track.over)
        return;
    track.time += passed;
    // One long step may finish several turns. With a loop of 0.5 seconds and a time of 1.2, the
    // handler hears of two turns and 0.2 seconds remain. A movement that does not loop stops
    // exactly at its end, so its last pose stays.
    while (!track.over && track.time >= track.seconds - kRounding) {
        track.over = !track.loop;
        track.time = track.loop ? track.time - track.seconds : track.seconds;
        int start = track.starts;
        tell(track.loop ? Moment::TurnCompleted : Moment::Completed, track.name);
        if (track.starts != start || !onStage()) // the handler has replaced the movement or removed the puppet
            return;
    }
}

void Puppet::tell(Moment moment, const std::string& movement)
{
    // Moments that arise while the handler runs are dropped, so a handler that calls play() is not
    // told of that start.
    if (!handler_ || telling_)
        return;
    telling_ = true;
    // Works on copies, because the handler may set another handler, or replace the track that
    // `movement` refers to.
    guarded(Handler(handler_), *this, moment, std::string(movement));
    telling_ = false;
}

// A part that no track changes gets an empty pose, and so returns to rest when a movement is
// replaced.
void Puppet::showPose()
{
    std::vector<Pose> poses(parts_.size());
    for (const auto& [number, track] : tracks_)
        for (const auto& [change, part] : track.changes)
            change->apply(float(track.time), poses[part]);
    for (size_t part = 0; part < parts_.size(); ++part)
        parts_[part].show(poses[part], color());
}

// Tints the parts directly, since show() sets a color only when the pose's own color changes.
void Puppet::setColor(Color color)
{
    Node::setColor(color);
    for (const Part& part : parts_)
        part.tint(color);
}

// The result tells whether the animation file could be opened, not whether its sheets are there.
bool Puppet::load(const std::string& animation)
{
    auto file = AnimationFile::open(AnimationFile::nameFor(animation));
    if (file)
        for (const std::string& sheet : file->sheets)
            Sheets::readAhead(sheet);
    return bool(file);
}

void Puppet::loadInBackground(const std::string& animation, std::function<void(bool loaded)> done)
{
    // Everything is captured by value, as the function has returned long before the last look.
    // `done` is called once: with false if the file cannot be opened, otherwise with true when no
    // sheet is awaited any more.
    Stage::get().later([=] {
        const auto file = AnimationFile::open(AnimationFile::nameFor(animation));
        if (!file)
            return done(false);
        bool isReady = true;
        for (const std::string& name : file->sheets) {
            const std::string sheet = Sheets::fileOf(name);
            // A sheet that cannot be loaded is not awaited: a puppet moves even without its pictures.
            if (Pictures::loadSheet(sheet, Pictures::Haste::Ahead) && !Pictures::sheetLoaded(sheet))
                isReady = false;
        }
        if (isReady)
            done(true);
        else
            loadInBackground(animation, done); // looks again in the next frame
    });
}

void Puppet::unload(const std::string& animation)
{
    AnimationFile::release(AnimationFile::nameFor(animation));
}
