#pragma once

#include "engine/layout/Puppet.h"

#include <functional>
#include <memory>
#include <optional>
#include <string>

class Sprite;

/// The effects of the dice game. Functions with a `parent` add the effect to it, and remove it at the end. Where a
/// function returns the effect, the caller adds and places it.
class YahtzeeAnimation {
public:
    using Callback = std::function<void()>;
    using Effect = std::unique_ptr<Puppet>;

    static void rollDice(const Ref<Sprite>& sprite, int skin, int face, Callback callback = nullptr);
    /// Celebrates five of a kind for the Elf Prince.
    static void playSpecialAction5029(const Ref<Node>& parent, Callback callback = nullptr);

    // ---- Praise for a score, across the middle of the parent

    static void playWowAnimation(const Ref<Node>& parent) { playBanner(parent, "anim_WOW"); }
    static void playSmallAnimation(const Ref<Node>& parent) { playBanner(parent, "anim_AMAZING"); }
    static void fullhouseAnimation(const Ref<Node>& parent) { playBanner(parent, "anim_great"); }
    static void largeAnimation(const Ref<Node>& parent) { playBanner(parent, "anim_excellent"); }
    /// Praises five of a kind, in the middle of the parent or at a point of it. Dice with this skin and
    /// face jump for joy.
    static void playYahzeeAnimation(const Ref<Node>& parent, Callback callback = nullptr,
                                    std::optional<Vec2> point = {}, int skin = 0, int face = 0);

    // ---- The match. The first three call back when they are over.

    /// Stars that burst over a score. The effect removes itself.
    static Effect playScoreAnimation(Callback callback = nullptr);
    static Effect playSumScoreAnimation(Callback callback = nullptr);
    static Effect playBlueStarAnimation(Callback callback = nullptr);
    static Effect playRollButtonBombAnimation() { return armature("yahzee_lanxing"); }
    static Effect playPingZiAnimation() { return armature("pingzi"); }
    static Effect play63Animation() { return armature("anim_WISDOM"); }
    static Effect pveAlarmClockAnimation() { return armature("Alarm_Clock"); }
    /// The glow around the button of a pet's skill.
    static std::unique_ptr<Node> playSkillEffectAnimation();

    // ---- Prizes, shop and scratch cards

    static Effect winPiaoHua() { return armature("anim_shengli"); }
    /// Celebrates a won match with confetti and the player's dice. The effect removes itself.
    static Effect victoryAnimation(int skin);
    static Effect shopGoldMoney() { return armature("money"); }
    static Effect shopBuyGlod() { return armature("anim_jinbi"); }
    static Effect shopBuyDiamond() { return armature("anim_diamond"); }
    static Effect rankingAcquisitionAnimation() { return armature("anim_acquisition"); }
    static Effect rankingPiaoAnimation() { return armature("animB_piao"); }
    static Effect rankingSleepAnimation() { return skeleton("sleep", "fall"); }
    static Effect JiFenBangShanAnimation() { return armature("anim_jifenbang"); }
    static Effect playGuaJinXingAnimation() { return armature("yahzee_jinxing"); }
    static Effect playGuaXingAnimation() { return armature("yahzee_xing"); }
    static Effect playGuaXingKuangAnimation() { return armature("xingkuangbs"); }
    static Effect playGuaAnimation() { return skeleton("penxing", "1"); }
    static Effect ggkFanShuAnimation() { return armature("kabao"); }
    static Effect GuaguakashanAnimation() { return armature("anim_guaguakashan"); }
    /// Lets the parts of a view that are named "spark" twinkle, one after the other.
    static void twinkle(const Node& view);

    // ---- Tutorials, loading, hall and opening story

    static Effect hallTreasureBoxAnimation() { return armature("treasure_box"); }
    static Effect firstCanGetReward() { return armature("yahtzee_anim_first"); }
    static Effect shanAnimation() { return armature("anim_shan"); }
    static Effect annAnimation() { return armature("anim_ann"); }
    static Effect openingHuhu() { return skeleton("huhu", "happy"); }
    static Effect openingHuhuq() { return skeleton("huhuq", "chace"); }
    /// Plays an action of the princess once. Without an action, she is happy without end.
    static Effect openingPrincess(const std::string& action = {});
    static Effect openingDragon() { return skeleton("Dragon", "flying"); }
    static Effect openingBurn();
    static Effect beeAnimation() { return skeleton("bee", "flies"); }
    static Effect move_CAnimation() { return skeleton("Move_C", "move_C"); }
    static Effect move_HAnimation() { return skeleton("Move_H", "move"); }
    static Effect move_WAnimation() { return skeleton("Move_W", "move"); }
    static Effect fishAnimation(float seconds) { return repeated("fish", "Diving", seconds); }

    // ---- The pages of achievements

    static Effect pveAchCandlelightAnimation() { return armature("candlelight"); }
    static Effect pveAchTelephoneAnimation() { return repeated("telephone", "telephone", 2); }
    static Effect pveAchVergenceAnimation() { return repeated("vergence", "vergence", 1); }
    static Effect pveAchRaiseEyebrowAnimation() { return repeated("raise_eyebrow", "raise_eyebrow", 5); }
    static Effect pveAchTwinklebrowAnimation() { return repeated("twinkle", "twinkle", 3); }
    static Effect pveAchCamelAnimation();
    static Effect pveAchLizardAnimation();
    static Effect pveAchDesertfoxAnimation(float seconds) { return repeated("desert_fox", "wag", seconds); }
    static Effect pveAchSwallowAnimation() { return repeated("swallow", "fly", 3); }
    static Effect pveAchBaoxiangshanAnimation() { return repeated("baoxiangshan", "1", 3); }
    static Effect pveAchFlameAnimation() { return skeleton("flame", "hhuo"); }
    static Effect pveAchYellowflameAnimation() { return skeleton("yellow_flame", "huoh"); }
    static Effect pveAchSadAnimation() { return skeleton("sad", "Sflying"); }
    static Effect pveAchGuangtuanAnimation() { return skeleton("guangtuan", "victory"); }

    // ---- Unloading. An effect is named like its file: "penxing", or "skill_effect/quan" in a subfolder.

    /// Unloads the pictures of an effect. Views do so when they close.
    static void removeStroxAnimation(const std::string& effect);
    /// Unloads the pictures of a figure, which is an effect with several movements.
    static void removePngAnimation(const std::string& figure) { removeStroxAnimation(figure); }

private:
    static std::string fileOf(const std::string& effect);
    static Effect armature(const std::string& effect);
    static Effect armature(const std::string& effect, Callback whenOver);
    static Effect skeleton(const std::string& figure, const std::string& movement = {},
                           Puppet::Loop loop = Puppet::Loop::Forever);
    static Effect repeated(const std::string& figure, const std::string& movement, float seconds);
    static void dressDice(const Puppet& effect, int skin, int face);
    static void playBanner(const Ref<Node>& parent, const std::string& banner);
    static void loadFor(const Ref<Node>& parent, const std::string& effect, std::function<void(Node& parent)> then);
};
