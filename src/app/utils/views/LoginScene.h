#pragma once

#include "app/utils/views/LoginReply.h"
#include "engine/scene/Node.h"

/// The login on phones. It has no view of its own, since the host app has said who the player is and what to open.
class LoginScene {
public:
    /// Logs in with the session of the host app, and goes where the web server's answer leads. Tries again three
    /// seconds later if the answer cannot be read, and after some refusals. If `Call::current` leads to another game,
    /// the game that runs changes only once the server has agreed, since the player may still use its hall. If the
    /// server refuses twice, the call is dropped.
    static void logIn();

private:
    static void send(const Call& call);
    static void prepareSplash();
    static void retry(const Call& call);
    static std::function<void()> wayOn(const Call& call);
    static void showNetworkError(const Call& call);

    static inline Ref<Node> splash_;
    static inline Ref<Node> leaving_;
    static inline Ref<Node> errorAlert_;
    static inline std::weak_ptr<bool> underWay_;
    static inline int triedAgain_ = 0; // how often the login was repeated after the player had read of a failure
};
