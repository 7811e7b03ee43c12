#include "app/product/yahtzee/views/match/Celebrations.h"

#include "app/product/yahtzee/views/common/PetAnimation.h"
#include "app/product/yahtzee/views/common/YahtzeeAnimation.h"
#include "app/product/yahtzee/views/match/Seat.h"
#include "app/utils/common/Effects.h"
#include "app/utils/common/KW.h"
#include "app/utils/views/common/Dusk.h"
#include "engine/nodes/ColorLayer.h"
#include "engine/nodes/Label.h"
#include "engine/nodes/Sprite.h"
#include "engine/scene/Places.h"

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
    constexpr float kWindow = 11.5f; // the radius of the window in its picture
    constexpr float kWide = 4;       // how many times larger it is at first
    constexpr float kClosing = 0.2f, kShown = 2, kFade = 0.3f;
    if (seat.player->petId == kElfPrince)
        return showMagic(layout);
    const Rect panel = areaOf(seat.part("player_bg"));
    const float scale = panel.width / 2 / kWindow;
    Node* dark = layout.add(std::make_unique<Sprite>("#ya_spotlight.png"), kDimZ);
    dark->setColor(duskOfGame());
    dark->setOpacity(kDim);
    dark->setPosition(layout.toLocal({middleOf(panel).x, seat.pet()->toScreen({0, 100}).y}));
    dark->setScale(kWide * scale);
    dark->run(sequence(scaleTo(kClosing, scale), wait(kShown), fadeOut(kFade), removeSelf()));
    seat.pet()->winAnimation();
    YahtzeeAnimation::playYahzeeAnimation(&layout, nullptr, {}, seat.player->skinId, seat.player->dice[0]);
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
