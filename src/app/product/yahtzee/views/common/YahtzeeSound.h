#pragma once

#include "app/utils/common/Sounds.h"

/// The sounds of the dice game. They keep to the player's switches for effects and for music.
class YahtzeeSound {
public:
    static void buttonClick() { playYahtzeeEffect("click"); }

    /// For each die that is thrown, until it lies.
    static void diceRoll() { playYahtzeeEffect("dice-roll"); }
    static void yahtzee() { playYahtzeeEffect("five"); }
    static void scoreBoard() { playYahtzeeEffect("scoreboard"); }
    /// For a score that is written into the sheet. `category`: 1 to 13, or 0 if it has brought no points.
    static void scoreboardFlip(int category);
    /// The bonus of the upper section.
    static void shuiPing() { playYahtzeeEffect("shuiping"); }
    static void doDo() { playYahtzeeEffect("last_sec"); }
    static void victory() { playYahtzeeEffect("victory"); }
    static void fails() { playYahtzeeEffect("lost"); }

    /// For currencies and experience that the player gets.
    static void rewardGold() { playYahtzeeEffect("reward-others"); }
    /// For pets, dice and scratch cards that the player gets.
    static void rewardPrecious() { playYahtzeeEffect("reward-hero"); }
    /// For a finger on a card's foil.
    static void scratch() { playYahtzeeEffect("scratch"); }
    static void cardShow() { playYahtzeeEffect("card-show"); }
    static void cardReward() { playYahtzeeEffect("card-reward"); }

    /// The opening story: the cage lands, the dragon comes nearer, and a ball of its fire hits the land.
    static void opLongziluodi() { playYahtzeeEffect("op_longziluodi"); }
    static void opHuoqiu() { playYahtzeeEffect("op_huoqiu"); }
    static void opBurn() { playYahtzeeEffect("op_burn"); }
    /// The Elf Prince steps through his portal, and shoots.
    static void chuanSong() { playYahtzeeEffect("chuansong"); }
    static void fangJian() { playYahtzeeEffect("fangjian"); }

    /// Changes the music for a page of achievements, 1 to 7. Some pages are silent.
    static void achievement(int page);
    static void telephoneBell() { playYahtzeeMusicOnce("telephone_bell"); }
    /// The dragon rattles at the cages on page 6.
    static void longZiZhuang() { playYahtzeeMusicOnce("achievement_6"); }
    /// Stops the music of the pages of achievements.
    static void bgMusic() { stopAllYahtzeeMusic(); }
};
