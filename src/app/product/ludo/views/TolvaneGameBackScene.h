#pragma once

#include "app/product/ludo/views/TolvaneGameScene.h"
#include "app/utils/views/match/MatchRecord.h"

namespace ludo {

/// Plays a match again from a MatchRecord, for developers. The info button also pauses the match, or lets it go on.
class TolvaneGameBackScene : public TolvaneGameScene {
public:
    explicit TolvaneGameBackScene(const GameEntryArgs& args) : TolvaneGameBackScene(args, MatchRecord()) {}

    bool onEndToQelFunc() override
    {
        onMenuItemClick("exit");
        return true;
    }
    void qelGlobalfunctionOnPause() override {}
    void qelGlobalOnNetworkStateChanged(int) override {}
    void onMenuItemClick(const std::string& item) override;

protected:
    void begin() override;
    void openInfo() override;

private:
    TolvaneGameBackScene(const GameEntryArgs& args, const MatchRecord& record);

    MatchRecord record_;
};

} // namespace ludo
