#pragma once

#include "app/host/HostCall.h"
#include "engine/scene/Ref.h"
#include "engine/scene/Timer.h"

#include <deque>
#include <functional>
#include <memory>
#include <nlohmann/json.hpp>
#include <string>

class Node;

/// Carries what players say and send to each other between the clients on a desktop, by way of the development server.
/// While there is none of these, or the server knows nothing of it, DesktopHost keeps it to itself.
class DesktopExchange {
public:
    DesktopExchange();
    ~DesktopExchange();
    DesktopExchange(const DesktopExchange&) = delete;
    static DesktopExchange* current() { return current_; }

    /// `news` is a function of HostNews, "invitation", or "promise" or "refusal", which answer one. Goes to these
    /// accounts at the host, or to everybody.
    void send(const std::string& news, const nlohmann::json& record, const nlohmann::json& to = nullptr);
    /// Tells the server what has been bought, or that an advert has been seen. Then the client may ask for what it
    /// brings.
    void pay(long long productId, std::function<void()> done);
    void watch(std::function<void()> done);
    /// The player pays for a gift, if he can. The answer is that of the host.
    void give(const nlohmann::json& gift, HostReply answered);
    /// Who has this account at the host agrees to be his friend.
    void befriend(long long aid);

private:
    void ask();
    void post(nlohmann::json call, HostReply done = nullptr);
    void receive(const nlohmann::json& news);
    void takeInvitation(const nlohmann::json& invitation);
    void showInvitation();
    void putOff(double seconds);
    void accept(const nlohmann::json& invitation);
    void reply(const std::string& news, const nlohmann::json& invitation);
    /// He has said that he will come after this match.
    bool isPromised(const nlohmann::json& invitation) const;
    /// Nobody can follow it any more.
    void takeBack(const nlohmann::json& invitation);
    void tellTooLate();
    void end();

    static inline DesktopExchange* current_ = nullptr;
    OwnTimer asking_;
    std::weak_ptr<bool> underWay_;
    double askedAt_ = 0;                     // by the time of the stage
    std::deque<nlohmann::json> invitations_; // not answered yet
    nlohmann::json promised_;                // the last one that he has put off until his match is over
    std::string tooLate_;                    // what he hears after his match, if that one could not wait so long
    Ref<Node> question_;
    // The player has sent the question away with the back key, or their turn has. The next scene asks again.
    Ref<Node> putOffIn_;
    double putOffUntil_ = 0; // by the time of the stage; this scene asks again, too
};
