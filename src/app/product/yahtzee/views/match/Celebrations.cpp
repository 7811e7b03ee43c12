#include "app/product/yahtzee/views/match/Celebrations.h"

#include "app/product/yahtzee/views/common/PetAnimation.h"
#include "app/product/yahtzee/views/common/YahtzeeAnimation.h"
#include "app/product/yahtzee/views/match/Seat.h"
#include "app/utils/common/Effects.h"
#include "app/utils/common/KW.h"
#include "app/utils/views/common/Dusk.h"
#include "engine/nodes/Clip.h"
#include "engine/nodes/ColorLayer.h"
#include "engine/nodes/Label.h"
#include "engine/nodes/Sprite.h"
#include "engine/scene/Stage.h"

#include <algorithm>

namespace yahtzee {

namespace {

/// The drawing order of the darkness and of the effects. The banner of the five of a kind lies between them.
enum { kDimZ = 20, kEffectZ = 40 };

constexpr float kDim = 170;

void showMagic(Node& layout)
{
    Node* dim = layout.add(std::make_unique<ColorLayer>(duskOfGame(), kDim), kDimZ);
    YahtzeeAnimation::playSpecialAction5029(&layout, [dim = Ref<Node>(dim)] { KW::remove(dim); });
}

} // namespace

void showFiveOfAKind(Node& layout, const Seat& seat)
{
    constexpr float kWindow = 2, kClosing = 0.2f, kShown = 2, kFade = 0.3f;
    if (seat.player->petId == kElfPrince)
        return showMagic(layout);
    const Size screen = Stage::get().size();
    auto window = std::make_unique<Sprite>("#ya_head_bg.png");
    window->setPosition(seat.pet()->toScreen({0, 100}));
    window->setScale(2 * std::max(screen.width, screen.height) / window->size().width);
    window->run(scaleTo(kClosing, kWindow));
    Node* dim = layout.add(std::make_unique<Clip>(std::move(window), 0.5f, true), kDimZ);
    Node* dark = dim->add<ColorLayer>(duskOfGame(), kDim);
    dark->run(sequence(wait(kClosing + kShown), fadeOut(kFade), call([dim] { dim->remove(); })));
    seat.pet()->winAnimation();
    YahtzeeAnimation::playYahzeeAnimation(&layout);
}

void showBanner(Node& layout, const ScoredTurn& turn)
{
    if (isFiveOfAKind(turn.dice))
        YahtzeeAnimation::playWowAnimation(&layout);
    else if (turn.score > 0 && turn.category == FullHouse)
        YahtzeeAnimation::fullhouseAnimation(&layout);
    else if (turn.score > 0 && turn.category == SmallStraight)
        YahtzeeAnimation::playSmallAnimation(&layout);
    else if (turn.score > 0 && turn.category == LargeStraight)
        YahtzeeAnimation::largeAnimation(&layout);
}

void raisePoints(Node& layout, int points, Vec2 from)
{
    auto* label =
        layout.add(std::make_unique<Label>("+" + std::to_string(points), 60, "fonts/yahtzee_score_add.fnt"), kEffectZ);
    label->setPosition(layout.toLocal(from));
    shakeAction(label, 0.2f, 15);
    label->run(sequence(together(moveBy(1, {0, 100}), sequence(wait(0.8f), fadeOut(0.2f))), removeSelf()));
}

void showBonus(Node& layout)
{
    Node* words = layout.add(std::make_unique<Node>(), kEffectZ);
    words->setCascadesOpacity(true);
    words->setPosition(layout.size().width / 2, layout.size().height / 2);
    words->add(YahtzeeAnimation::playBlueStarAnimation());
    words->add(YahtzeeAnimation::play63Animation());
    words->setOpacity(0);
    words->run(sequence(fadeIn(0.5f), moveBy(2, {0, 100}), fadeOut(0.5f), removeSelf()));
}

void releaseCelebrations()
{
    for (const char* effect : {"anim_WOW", "anim_AMAZING", "yahzee_lanxing", "pingzi", "yahzee_shuzixing",
                               "yahzee_lanxxing", "anim_WISDOM", "anim_unbelievable", "anim_excellent", "anim_great",
                               "yahzee_SHUjinxing", "skill_effect/quan", "skill_effect/xing"})
        YahtzeeAnimation::removeStroxAnimation(effect);
}

} // namespace yahtzee
