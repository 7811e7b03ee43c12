#pragma once

#include "app/host/HostCall.h"
#include "engine/scene/Ref.h"
#include "engine/scene/Timer.h"

#include <deque>
#include <functional>
#include <memory>
#include <nlohmann/json.hpp>
#include <string>
#include <vector>

class Node;

/// Carries chat, invitations and gifts between the clients on a desktop, by way of the development server.
class DesktopExchange {
public:
    DesktopExchange();
    ~DesktopExchange();
    DesktopExchange(const DesktopExchange&) = delete;
    /// The exchange of this program. Null if there is none, or if the server has no such service.
    static DesktopExchange* current() { return current_; }

    /// Sends news to other players. `to`: their accounts in the host app, or null for everybody. `news` is the name of
    /// a function of HostNews, or "invitation", or an answer to an invitation: "promise" (to come later) or "refusal".
    void send(const std::string& news, const nlohmann::json& record, const nlohmann::json& to = nullptr);
    /// Tells the server what the player has bought.
    void pay(long long productId, std::function<void()> done);
    /// Tells the server that the player has seen an advert.
    void watch(std::function<void()> done);
    /// Pays for a gift, if the player can afford it.
    void give(const nlohmann::json& gift, HostReply answered);
    void befriend(long long aid);

private:
    void forgetOthers();
    void ask();
    void post(nlohmann::json call, HostReply done = nullptr);
    void receive(const nlohmann::json& news);
    void takeInvitation(const nlohmann::json& invitation);
    void showInvitation();
    void askAbout(const nlohmann::json& invitation);
    void answer(bool isAccepted);
    void letPass();
    void accept(const nlohmann::json& invitation);
    void reply(const std::string& news, const nlohmann::json& invitation);
    /// Whether the player has accepted this invitation and is yet to follow it.
    bool isPromised(const nlohmann::json& invitation) const;
    /// Drops an invitation that the player can't follow any more, since the table is full or gone.
    void takeBack(const nlohmann::json& invitation);
    void tellTooLate();
    void end();

    static inline DesktopExchange* current_ = nullptr;
    OwnTimer asking_;
    long long aid_ = 0; // the account that the invitations below are for, or 0
    std::weak_ptr<bool> underWay_;
    double askedAt_ = 0;                     // when the client last asked for news, by the stage's clock
    std::deque<nlohmann::json> invitations_; // not yet answered by the player
    nlohmann::json promised_;                // the last invitation accepted for later, or null
    std::string tooLate_;                    // the notice that it is too late for a table, until it can be shown
    Ref<Node> question_;
    bool asksForLater_ = false; // whether the question is about the time after the present match
    // Invitations that the player has not answered when asked. The question comes again after the match, or in another
    // scene.
    std::vector<nlohmann::json> passed_;
    Ref<Node> askedIn_; // the scene of the last question
};
