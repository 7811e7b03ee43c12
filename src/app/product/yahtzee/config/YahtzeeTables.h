#pragma once

#include "app/utils/config/ContentField.h"
#include "app/utils/config/ShopPack.h"
#include "engine/base/Color.h"
#include "engine/base/Geometry.h"

/// What pets, dice skins and scratch cards have in common. Scratch cards have ids from 1000 on, dice skins from 2000
/// on, and pets from 5000 on.
struct ItemConfig {
    int id = rowKey();
    std::string name = field("name").textKey();
    std::string desc = field("desc").textKey();
};

struct PetConfig : ItemConfig {
    /// What the pet says when the player taps it.
    std::string lines1 = field("lines1").textKey();
    std::string lines2 = field("lines2").textKey();
    std::string lines3 = field("lines3").textKey();
    std::string icon = field("icon").picture("icon_*.png");
    /// Size and place of the head picture in its round frame.
    float headScale = field("headScale");
    Vec2 headPos = field("headPos");
    int skillId = field("skillId").rowOf("petSkill/*");
    /// 1 if the backpack lists the pet.
    int isShow = field("isShow");
    int sort = field("sort");
    /// Where a player can get the pet: an Address in YahtzeePackageInfoView.cpp.
    int address = field("address");
    std::string standbyFile = field("standbyFile").animation("yahtzee_sd/animate/pet/*/*.skel");
    std::string standbyAction = field("standbyAction").movement();
    std::string winFile = field("winFile").animation("yahtzee_sd/animate/pet/*/*.skel");
    std::string winAction = field("winAction").movement();
    std::string failFile = field("failFile").animation("yahtzee_sd/animate/pet/*/*.skel");
    std::string failAction = field("failAction").movement();
};

struct SkillConfig {
    int id = rowKey();
    std::string name = field("name").textKey();
    std::string desc = field("desc").textKey();
    /// The words for what the skill counts or asks for, such as "Five sixes scored: ".
    std::string aimDesc = field("aimDesc").textKey();
};

/// A scratch card.
struct PetCardConfig : ItemConfig {
    std::string icon = field("icon").picture("*.png");
};

struct DiceSkinConfig : ItemConfig {
    std::string icon = field("icon").picture("*.png");
    // The skin's id, which is part of the names of the pictures for a die's six faces.
    std::string faces = rowKey().picture("ya_*_[1-6].png");
};

/// What an item costs in the shop. At a price of 0, it is not for sale in that currency.
struct ShopInfo {
    int id = rowKey().item();
    int gold = field("gold");
    int diamond = field("diamond");
    /// The prices that the player pays. When they are lower than `gold` and `diamond`, the shop also shows those,
    /// struck through.
    int rebateGold = field("rebateGold");
    int rebateDiamond = field("rebateDiamond");
    int index = field("index");
};

struct YahtzeeShopPack : ShopPack {
    std::string ya_icon = field("ya_icon").picture("*.png");
};

/// A realm of the campaign: what its screen looks like.
struct PveInfo {
    int id = rowKey();
    std::string icon = field("icon").picture("*");
    std::string title = field("title").picture("*");
    std::string titleBg = field("titleBg").picture("*");
    std::string challengeBg = field("challengeBg").picture("*");
    /// The colour of the opponents' names.
    Color color = field("color");
};

/// Realms for which the code, not the tables, chooses some of the pictures.
enum OwnLand { DragonsGate = 0, IcePalace = 10, DragonsKeep = 12 };

/// A stage of the campaign, which is one match.
struct PveStage {
    int orderId = rowKey();
    int rid = field("rid");
    /// The id of the stage's realm.
    int pveId = field("pveId").rowOf("pveList/*");
    /// How well the opponent plays, from 0 to 5.
    int difficulty = field("difficulty");
    int costGold = field("costGold");
    /// The opponent's pet and dice.
    int petId = field("petId").rowOf("pet/*");
    int skinId = field("skinId").rowOf("diceSkin/*");
    /// "1" if the opponent is the realm's boss.
    std::string boss = field("boss");
    /// Backdrop of the match, 1 to 5.
    int bossbg = field("bossbg");
    /// The prizes for a win, each an ItemId with its count.
    std::vector<std::pair<std::string, int>> award = field("award").item();
};

/// One row of pictures in the preview of what a scratch card can hold.
struct GuaGuaKaShow {
    std::vector<std::string> icon = field("icon").item();
};
