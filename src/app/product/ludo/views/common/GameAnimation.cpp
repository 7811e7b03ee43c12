#include "app/product/ludo/views/common/GameAnimation.h"

#include "app/product/ludo/views/common/BoardPicture.h"
#include "app/utils/common/KW.h"
#include "app/utils/common/Sounds.h"
#include "engine/base/Errors.h"

#include <vector>

namespace ludo {

namespace {

constexpr float kFrameSeconds = 0.05f;
constexpr int kTurnFrames = 6; // while the die turns over once
constexpr float kLifted = 1.5f;

std::string dieShowing(int value)
{
    return value ? "#dicetop" + std::to_string(value) + ".png" : "#dice0.png";
}

std::vector<std::string> tumbling(int turns)
{
    std::vector<std::string> pictures;
    for (int picture = 0; picture < turns * kTurnFrames; ++picture)
        pictures.push_back("#diceroll" + std::to_string(picture % kTurnFrames + 1) + ".png");
    return pictures;
}

/// Plays the rattle of a tumbling die, once for each turn.
Action rattle(int turns)
{
    const Action once = call([] { playLudoEffect("sound/ludo/dice_roll.mp3"); });
    return repeat(sequence(once, wait(kTurnFrames * kFrameSeconds)), turns);
}

/// The die hits its dish and is squashed for a moment, while its foot stays where it is.
Action hitDish()
{
    constexpr float kFlat = 0.78f, kWide = 1.16f;
    constexpr Vec2 kSink{0, -10};
    return sequence(together(scaleTo(0.03f, kWide, kFlat), moveBy(0.03f, kSink)),
                    together(scaleTo(0.07f, 1), moveBy(0.07f, -kSink)));
}

} // namespace

void GameAnimation::shaizi(Sprite& die, int value, Done onDone)
{
    die.stopActions();
    if (value == 0) {
        defaultShaiZi(die, 0);
        return notify(std::move(onDone));
    }
    constexpr int kTurns = 2;
    std::vector<std::string> pictures = tumbling(kTurns);
    pictures.push_back(dieShowing(value));
    die.run(rattle(kTurns));
    die.run(sequence(ease(Ease::QuadOut, scaleTo(0.3f, kLifted)), ease(Ease::QuadIn, scaleTo(0.3f, 1)),
                     call([] { playLudoEffect("sound/ludo/dice_land.mp3"); }), hitDish()));
    die.run(sequence(showFrames(std::move(pictures), kFrameSeconds), call([onDone] { notify(onDone); })));
}

void GameAnimation::defaultShaiZi(Sprite& die, int value)
{
    die.stopActions();
    die.setScale(1);
    die.setPicture(dieShowing(value));
}

void GameAnimation::shaiziAuto(Sprite& die)
{
    constexpr int kHeardTurns = 5; // on a slow line, the die then goes on in silence
    die.run(rattle(kHeardTurns));
    die.run(scaleTo(0.2f, kLifted));
    die.run(forever(showFrames(tumbling(1), kFrameSeconds)));
}

std::string GameAnimation::fileOf(const std::string& name)
{
    return "animate/ludo/" + name + "/" + name + ".ExportJson";
}

void GameAnimation::cartoon(const Ref<Node>& node, const std::string& name, Callback onLoaded, Callback onComplete,
                            int movement)
{
    Puppet::loadInBackground(fileOf(name), [=](bool) {
        if (!node)
            return;
        constexpr const char* kField = "armature_";
        KW::remove(node->child(kField));
        auto* armature = node->add<Puppet>(fileOf(name));
        armature->setName(kField);
        armature->setHandler([onComplete](Puppet& armature, Puppet::Moment moment, const std::string&) {
            if (moment == Puppet::Moment::Completed && onComplete)
                onComplete(armature);
        });
        armature->play(movement);
        if (onLoaded)
            onLoaded(*armature);
    });
}

} // namespace ludo
