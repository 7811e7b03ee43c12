#pragma once

#include "engine/scene/Node.h"

#include <functional>
#include <map>
#include <string>

class AutoScrollView;

/// Base of every scene that AppBase::enterScene shows.
///
/// The back key closes what lies on top (see Cover), and otherwise asks whether to leave. News from the host app, the
/// network and the error reporter reach the running scene through the hooks below. They do nothing unless a scene
/// overrides them.
class ViewBase : public Node {
public:
    /// The exit flow recognises scenes by their name.
    explicit ViewBase(std::string name = {});

    /// The view name with which the scene was entered.
    std::string sceneName;
    /// Whether the scene needs the server. A match on one device alone goes on when the session has expired.
    virtual bool isOnline() const { return true; }
    /// Whether the scene is a match: only what the player has opened may lie over its board.
    virtual bool isMatch() const { return false; }
    /// Whether it is the player's turn: then what comes by itself has to wait.
    virtual bool isAsked() const { return false; }

    // ---- What others hang onto the running scene

    Ref<Node> httpNetErrorAlert;    // says that the session has expired
    Ref<Node> network_loading;      // the waiting view while the connection comes back
    Ref<AutoScrollView> autoScroll; // the log on the screen

    // For the talk button
    Ref<Node> drawBg;       // the overlay while a voice message is recorded
    ActionRun volumeAction; // runs while the button is held, but not yet long enough
    double soundTime = 0;   // when the last recording ended

    // ---- Hooks

    /// An error that was new in this run has been reported.
    virtual void onClientErrorHandle() {}
    /// The program leaves the screen, or the session has expired.
    virtual void qelGlobalfunctionOnPause() {}
    /// The program came back to the screen 0.3 s ago.
    virtual void qelGlobalfunctionOnResume() {}
    /// 0: the network is gone, 1: it is back.
    virtual void qelGlobalOnNetworkStateChanged(int state) {}
    /// How loudly people speak, by their accounts in the host app.
    virtual void qelGlobalOnSpyVoiceVolume(const std::map<std::string, int>& volumes) {}
    /// The line was lost, or could not be opened.
    virtual void onNetWorkError() {}
    /// The player does not want to wait any longer until the connection is back.
    virtual void onConnectionGivenUp() {}
    /// Called for the back key when no cover is open. True when the scene deals with leaving by itself.
    virtual bool onEndToQelFunc() { return false; }
    /// The player has switched the music on.
    virtual void playMusicBg() {}
    virtual void onMenuItemClick(const std::string& item) {}
    /// The player wants to buy gold, or has too little gold or diamonds for something. `gift`: for a gift.
    virtual void onChargeClickHandle() {}
    virtual void onNotEnoughCoinsHandle() {}
    virtual void onNotEnoughDiamondsHandle(bool gift) {}
};
