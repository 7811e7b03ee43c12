#pragma once

#include "app/utils/views/LoginReply.h"
#include "engine/scene/Node.h"

/// The login on phones. It has no view of its own: the host has said who the player is and what to open.
class LoginScene {
public:
    /// Trades the host's session for an account and goes where the server's answer leads. While the server is busy it
    /// asks again every three seconds.
    static void logIn();

private:
    static void logIn(const Call& call);
    static void prepareSplash();
    static void retry(const Call& call);
    static std::function<void()> wayOn(const Call& call);
    static void showNetworkError(const Call& call);

    static inline Ref<Node> splash_;
    static inline Ref<Node> leaving_; // the question whether he does
    static inline Ref<Node> errorAlert_;
    static inline std::weak_ptr<bool> underWay_;
    static inline int triedAgain_ = 0; // after the player has read that the login has failed
};
