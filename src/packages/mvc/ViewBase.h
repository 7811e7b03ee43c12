#pragma once

#include "engine/scene/Node.h"

#include <functional>
#include <map>
#include <string>

class AutoScrollView;

/// Base of every scene that AppBase::enterScene shows.
///
/// The back key closes what lies on top (see Cover), and otherwise asks whether to leave. News from the host, the
/// network and the error reporter reach whichever scene runs through the hooks below, which do nothing unless a scene
/// cares.
class ViewBase : public Node {
public:
    /// The exit flow recognises scenes by their name.
    explicit ViewBase(std::string name = {});

    /// The view name it was entered with.
    std::string sceneName;
    /// A server plays along. What is played on one device alone goes on without a session.
    virtual bool isOnline() const { return true; }
    /// Nothing may lie over the board but what the player has opened.
    virtual bool isMatch() const { return false; }
    /// It is the player's turn: what comes by itself has to wait.
    virtual bool isAsked() const { return false; }

    // ---- What others hang onto the running scene

    Ref<Node> httpNetErrorAlert;    // the session has expired
    Ref<Node> network_loading;      // the waiting view while the connection comes back
    Ref<AutoScrollView> autoScroll; // the log on the screen

    // The talk button's
    Ref<Node> drawBg;       // the overlay while a voice message is recorded
    ActionRun volumeAction; // the talk button is held, but not yet long enough
    double soundTime = 0;   // when the last recording ended

    // ---- Hooks

    /// An error that was new in this run has been reported.
    virtual void onClientErrorHandle() {}
    /// The program left the screen, and came back 0.3 s ago.
    virtual void qelGlobalfunctionOnPause() {}
    virtual void qelGlobalfunctionOnResume() {}
    /// 0: the network is gone, 1: it is back.
    virtual void qelGlobalOnNetworkStateChanged(int state) {}
    /// Who speaks how loudly, by host account.
    virtual void qelGlobalOnSpyVoiceVolume(const std::map<std::string, int>& volumes) {}
    /// The connection was lost or did not come about.
    virtual void onNetWorkError() {}
    /// The player does not want to wait any longer until it is back.
    virtual void onConnectionGivenUp() {}
    /// The back key, when nothing is open. Scenes with an exit of their own take it, and return true.
    virtual bool onEndToQelFunc() { return false; }
    /// The player has switched the music on.
    virtual void playMusicBg() {}
    virtual void onMenuItemClick(const std::string& item) {}
    /// The player wants to buy gold, or has too little for what he wants. `gift` says that it is one.
    virtual void onChargeClickHandle() {}
    virtual void onNotEnoughCoinsHandle() {}
    virtual void onNotEnoughDiamondsHandle(bool gift) {}
};
