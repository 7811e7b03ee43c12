#include "app/product/yahtzee/views/common/YahtzeeSound.h"

void YahtzeeSound::scoreboardFlip(int category)
{
    switch (category) {
    case 9: return playYahtzeeEffect("fullhouse");
    case 10: return playYahtzeeEffect("small-straight");
    case 11: return playYahtzeeEffect("large-straight");
    case 12: return playYahtzeeEffect("five-score");
    default: return playYahtzeeEffect("points");
    }
}

void YahtzeeSound::achievement(int page)
{
    if (page == 1 || page == 6)
        stopAllYahtzeeMusic();
    else
        playYahtzeeMusic("achievement_" + std::to_string(page));
}
