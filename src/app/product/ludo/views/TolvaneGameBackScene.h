#pragma once

#include "app/product/ludo/views/TolvaneGameScene.h"

class Label;

namespace ludo {

/// Plays a recorded match again: the messages of its server, one each second. A touch on the count below holds it, and
/// so does the info button.
///
/// The record is the preference "b", a JSON list of [direction, command, payload]. Direction 1 came from the server;
/// what the client sent is passed over.
class TolvaneGameBackScene : public TolvaneGameScene {
public:
    explicit TolvaneGameBackScene(const GameEntryArgs& args);

    // ---- There is no server to get back in step with

    void onClientErrorHandle() override {}
    void qelGlobalfunctionOnPause() override {}
    void qelGlobalfunctionOnResume() override {}
    void qelGlobalOnNetworkStateChanged(int) override {}

    void onMenuItemClick(const std::string& item) override;

protected:
    void loadComplete() override;
    void onInfoClickHandle() override;

private:
    static std::vector<json> readLog();
    static GameEntryArgs openRoom(GameEntryArgs args, const std::vector<json>& log);

    void togglePause();
    void playNext();

    const std::vector<json> log_;
    size_t played_ = 0;
    bool paused_ = false;
    Label* progress_ = nullptr;
    Timer tick_;
};

} // namespace ludo
