#pragma once

#include "app/product/yahtzee/views/hall/ModeLayer.h"

struct PveInfo;

namespace yahtzee {

class YahtzeePVEDevilLayer;

/// The campaign: the realms that are open, side by side, and how far the player has got on the season's road.
class YahtzeePVELayer : public ModeLayer {
public:
    /// `stage`: the stage that the player has just played, whose realm opens at once; 0 for none.
    explicit YahtzeePVELayer(int stage = 0) : stage_(stage) {}

protected:
    void onEnter() override;

private:
    void showTexts() const;
    void openRoad();
    void showRoad() const;
    void addRealms();
    void addRealm(const PveInfo& realm);
    void openRealm(int realm, int stage = 0);

    void onSecond();
    void beginSeason();

    const int stage_;
    Ref<YahtzeePVEDevilLayer> stages_;
    /// When the season ends that the page shows, by the server's clock.
    long long end_ = 0;
    /// Whether the season is over, and the account does not have the next one yet.
    bool isWaiting_ = false;
    /// Whether the tutorial has to say something before a realm can be opened.
    bool isQuiet_ = false;
};

} // namespace yahtzee
