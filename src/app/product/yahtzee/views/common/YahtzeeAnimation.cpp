#include "app/product/yahtzee/views/common/YahtzeeAnimation.h"

#include "app/product/yahtzee/views/common/YahtzeeSound.h"
#include "app/utils/common/Effects.h"
#include "app/utils/common/KW.h"
#include "engine/nodes/Sprite.h"
#include "engine/scene/Stage.h"

namespace {

constexpr const char* kElfFolder = "pet/Elf_Prince/special/";

Vec2 centreOf(const Node& node)
{
    return {node.size().width / 2, node.size().height / 2};
}

Puppet::Handler whenMoved(std::function<void(Puppet&)> then)
{
    return [then = std::move(then)](Puppet& puppet, Puppet::Moment, const std::string&) { then(puppet); };
}

} // namespace

// ---- Making effects

std::string YahtzeeAnimation::fileOf(const std::string& effect)
{
    return "yahtzee_sd/animate/" + effect + "/" + effect.substr(effect.rfind('/') + 1) + ".ExportJson";
}

YahtzeeAnimation::Effect YahtzeeAnimation::armature(const std::string& effect)
{
    auto puppet = std::make_unique<Puppet>(fileOf(effect));
    puppet->play(1);
    return puppet;
}

YahtzeeAnimation::Effect YahtzeeAnimation::armature(const std::string& effect, Callback whenOver)
{
    Effect puppet = armature(effect);
    puppet->setHandler(whenMoved([whenOver = std::move(whenOver)](Puppet&) {
        if (whenOver)
            whenOver();
    }));
    return puppet;
}

YahtzeeAnimation::Effect YahtzeeAnimation::skeleton(const std::string& figure, const std::string& movement,
                                                    Puppet::Loop loop)
{
    auto puppet = std::make_unique<Puppet>(fileOf(figure));
    if (!movement.empty())
        puppet->play(movement, loop);
    return puppet;
}

YahtzeeAnimation::Effect YahtzeeAnimation::repeated(const std::string& figure, const std::string& movement,
                                                    float seconds)
{
    Effect puppet = skeleton(figure);
    auto play = [movement, puppet = puppet.get()] { puppet->play(movement, Puppet::Loop::Once); };
    puppet->run(forever(sequence(call(play), wait(seconds))));
    return puppet;
}

void YahtzeeAnimation::loadFor(const Ref<Node>& parent, const std::string& effect,
                               std::function<void(Node& parent)> then)
{
    Puppet::loadInBackground(fileOf(effect), [parent, then = std::move(then)](bool loaded) {
        if (loaded && parent)
            then(*parent);
    });
}

// ---- The effects

void YahtzeeAnimation::rollDice(const Ref<Sprite>& sprite, int skin, int face, Callback callback)
{
    if (!sprite)
        return;
    const std::string name = "#ya_" + std::to_string(skin) + "_";
    std::vector<std::string> frames;
    for (int i = 0; i < 10; ++i)
        frames.push_back(name + "dong" + std::to_string(i % 5 + 1) + ".png");
    if (face >= 1 && face <= 6)
        frames.push_back(name + std::to_string(face) + ".png");
    sprite->setPicture(frames.front()); // the action begins a frame later: until then, the old face would show
    sprite->run(sequence(showFrames(frames, 0.05f), call([callback = std::move(callback)] {
                             if (callback)
                                 callback();
                         })));
}

void YahtzeeAnimation::playBanner(const Ref<Node>& parent, const std::string& banner)
{
    loadFor(parent, banner, [banner](Node& parent) {
        Puppet* puppet = parent.add(armature(banner), 10);
        puppet->setPosition(centreOf(parent));
        puppet->setHandler(whenMoved([parent = Ref<Node>(&parent)](Puppet& puppet) {
            delayCallBack(parent, 0.5f, [banner = Ref<Node>(&puppet)] { KW::remove(banner); });
        }));
    });
}

/// Gives the dice of an effect the skin and the face that a player has, if there are such dice.
void YahtzeeAnimation::dressDice(const Puppet& effect, int skin, int face)
{
    const std::string picture = "#ya_" + std::to_string(skin) + "_" + std::to_string(face) + ".png";
    for (int number = 1; auto* die = effect.find<Sprite>("die" + std::to_string(number)); ++number)
        die->setPicture(picture);
}

void YahtzeeAnimation::playYahzeeAnimation(const Ref<Node>& parent, Callback callback, std::optional<Vec2> point,
                                           int skin, int face)
{
    const std::string banner = "anim_unbelievable";
    loadFor(parent, banner, [=](Node& parent) {
        Puppet* puppet = parent.add(armature(banner), 25);
        puppet->setPosition(point.value_or(centreOf(parent)));
        dressDice(*puppet, skin, face);
        puppet->setHandler(whenMoved([callback](Puppet& puppet) {
            Ref<Node> banner = &puppet;
            if (callback)
                callback();
            KW::remove(banner);
        }));
    });
}

YahtzeeAnimation::Effect YahtzeeAnimation::playScoreAnimation(Callback callback)
{
    Effect puppet = armature("yahzee_shuzixing");
    puppet->setHandler(whenMoved([callback = std::move(callback)](Puppet& puppet) {
        Ref<Node> score = &puppet;
        if (callback)
            callback();
        delayCallBack(score, 1, [score] { KW::remove(score); });
    }));
    return puppet;
}

YahtzeeAnimation::Effect YahtzeeAnimation::playSumScoreAnimation(Callback callback)
{
    return armature("yahzee_SHUjinxing", std::move(callback));
}

YahtzeeAnimation::Effect YahtzeeAnimation::playBlueStarAnimation(Callback callback)
{
    return armature("yahzee_lanxxing", std::move(callback));
}

std::unique_ptr<Node> YahtzeeAnimation::playSkillEffectAnimation()
{
    auto glow = std::make_unique<Node>();
    glow->add(armature("skill_effect/quan"));
    glow->add(armature("skill_effect/xing"));
    return glow;
}

YahtzeeAnimation::Effect YahtzeeAnimation::victoryAnimation(int skin)
{
    Effect party = armature("anim_victory");
    dressDice(*party, skin, 6);
    party->removeWhenOver();
    party->play("dice", Puppet::Loop::Once, 1);
    return party;
}

YahtzeeAnimation::Effect YahtzeeAnimation::openingPrincess(const std::string& action)
{
    return action.empty() ? skeleton("princess", "happy") : skeleton("princess", action, Puppet::Loop::Once);
}

YahtzeeAnimation::Effect YahtzeeAnimation::openingBurn()
{
    Effect fire = skeleton("burn", "open", Puppet::Loop::Once);
    fire->play("sway", Puppet::Loop::Forever, 1);
    return fire;
}

YahtzeeAnimation::Effect YahtzeeAnimation::pveAchCamelAnimation()
{
    Effect camel = skeleton("camel", "walk");
    camel->find("seat")->add(skeleton("huhu", "ride"))->setAnchor({0.5f, 0});
    return camel;
}

YahtzeeAnimation::Effect YahtzeeAnimation::pveAchLizardAnimation()
{
    Effect lizard = skeleton("lizard", "breathe");
    const auto play = [puppet = lizard.get()](const char* movement) { return call([=] { puppet->play(movement); }); };
    lizard->run(forever(sequence(wait(5), play("attack"), wait(0.5f), play("breathe"))));
    return lizard;
}

void YahtzeeAnimation::playSpecialAction5029(const Ref<Node>& parent, Callback callback)
{
    const std::string folder = kElfFolder;
    loadFor(parent, folder + "E_vortex", [=](Node& parent) {
        const Size screen = Stage::get().size();
        const Vec2 middle{screen.width / 2, screen.height * 0.45f};
        auto shown = std::make_shared<std::vector<Ref<Node>>>();
        auto show = [stage = &parent, shown](Effect effect, Vec2 place, int z) {
            effect->setPosition(place);
            shown->push_back(stage->add(std::move(effect), z));
        };

        show(armature(folder + "E_vortex"), middle, 100);
        YahtzeeSound::chuanSong();
        delayCallBack(&parent, 0.5f, [=] {
            Effect prince = skeleton(folder + "Elf_Princecen", "specific", Puppet::Loop::Once);
            prince->setAnchor({0.5f, 0});
            show(std::move(prince), middle - Vec2{0, 150}, 100);
        });
        delayCallBack(&parent, 2.8f, [=] {
            show(armature(folder + "anim_jianyu"), middle + Vec2{0, 140}, 90);
            YahtzeeSound::fangJian();
        });
        delayCallBack(&parent, 3, [=] {
            show(armature("anim_unbelievable"), {screen.width / 2, screen.height * 0.7f}, 100);
            YahtzeeSound::yahtzee();
        });
        delayCallBack(&parent, 5, [=] {
            if (callback)
                callback();
            for (const Ref<Node>& effect : *shown)
                KW::remove(effect);
        });
    });
}

void YahtzeeAnimation::twinkle(const Node& view)
{
    constexpr float kGrow = 0.7f, kSmall = 0.3f, kPause = 0.35f;
    float delay = 0;
    for (Node* spark : view.children())
        if (spark->name() == "spark") {
            const float scale = spark->scale();
            spark->run(sequence(wait(delay += kPause), call([spark, scale] {
                                    spark->run(
                                        forever(sequence(ease(Ease::SineInOut, scaleTo(kGrow, scale * kSmall)),
                                                         ease(Ease::SineInOut, scaleTo(kGrow, scale)), wait(kPause))));
                                })));
        }
}

void YahtzeeAnimation::removeStroxAnimation(const std::string& effect)
{
    Puppet::unload(fileOf(effect));
}
