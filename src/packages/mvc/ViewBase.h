#pragma once

#include "engine/scene/Node.h"

#include <functional>
#include <map>
#include <string>

class AutoScrollView;

/// Base of every scene that AppBase::enterScene shows.
///
/// The back key goes to the topmost cover (see Cover::onBack). When none is open, onEndToQelFunc() decides.
class ViewBase : public Node {
public:
    /// `name` is the node's name, by which other code recognises the scene.
    explicit ViewBase(std::string name = {});

    /// The view name with which the scene was entered.
    std::string sceneName;
    /// Whether the scene needs the server. A match on one device alone goes on when the session has expired.
    virtual bool isOnline() const { return true; }
    /// Whether the scene is a match: notices should not interrupt the player there.
    virtual bool isMatch() const { return false; }
    /// Whether the player has to act now, as in their turn: what opens by itself then has to wait.
    virtual bool isAsked() const { return false; }

    // ---- Set by other code while the scene runs

    Ref<Node> httpNetErrorAlert;    // the popup that says that the session has expired
    Ref<Node> network_loading;      // the waiting view over the scene
    Ref<AutoScrollView> autoScroll; // the log on the screen

    // Set by the talk button
    Ref<Node> drawBg;       // the overlay while a voice message is recorded
    ActionRun volumeAction; // runs from the press until the button has been held long enough to record
    double soundTime = 0;   // when the last recording ended, by Clock::monotonic()

    // ---- For scenes to override

    /// Called when an error that nobody caught is reported, unless the same one came before.
    virtual void onClientErrorHandle() {}
    /// Called when the program leaves the screen, or when the session has expired.
    virtual void qelGlobalfunctionOnPause() {}
    /// Called 0.3 s after the program has come back to the screen. Some scenes also call it when the network is back.
    virtual void qelGlobalfunctionOnResume() {}
    /// Called when the phone has lost its network (0) or has found one (1).
    virtual void qelGlobalOnNetworkStateChanged(int state) {}
    /// Called when the host app says how loudly people speak. Key: a person's account in the host app.
    virtual void qelGlobalOnSpyVoiceVolume(const std::map<std::string, int>& volumes) {}
    /// Called when the line was lost, or could not connect.
    virtual void onNetWorkError() {}
    /// Called when the player does not want to wait any longer for the connection.
    virtual void onConnectionGivenUp() {}
    /// Called before the player is asked whether to leave the client. Returns true when the scene has a way out of its
    /// own, and the question must not come.
    virtual bool onEndToQelFunc() { return false; }
    /// Called when the player has switched the music on in Yahtzee's settings.
    virtual void playMusicBg() {}
    virtual void onMenuItemClick(const std::string& item) {}
    /// Called when the player wants to buy gold or diamonds, or has too little of them for something. `gift`: they
    /// wanted to give a gift.
    virtual void onChargeClickHandle() {}
    virtual void onNotEnoughCoinsHandle() {}
    virtual void onNotEnoughDiamondsHandle(bool gift) {}
};
