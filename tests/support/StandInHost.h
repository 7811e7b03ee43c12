#pragma once

#include "app/host/AndroidHost.h"
#include "app/host/IosHost.h"
#include "engine/scene/Stage.h"

/// Stands in for the host app of a phone: writes down how it is called, and answers as the test says.
class StandInHost {
public:
    enum Phone { Android, Ios };

    explicit StandInHost(Phone phone)
    {
        if (phone == Android)
            installAndroid();
        else
            Host::set(std::make_unique<IosHost>([this](auto&&... call) { return calledIos(call...); }));
    }
    ~StandInHost() { Host::set(nullptr); }
    StandInHost(const StandInHost&) = delete;
    StandInHost& operator=(const StandInHost&) = delete;

    /// The last call: "method [arguments] signature" on Android, "method {arguments} keys of the callbacks" on iOS.
    std::string lastCall;
    /// What each call returns to the client: whether it has reached the host app.
    bool reachable = true;
    /// Returns the answer to a call, which the client receives a frame later, or null for no answer. `values` come by
    /// position on Android, and by key on iOS.
    std::function<nlohmann::json(const std::string& method, const nlohmann::json& values)> serve;
    /// Called instead of `serve`, if set. It can answer a call later, or several times.
    std::function<void(const std::string& method, const nlohmann::json& values, const HostReply& reply)> listen;

    void answer(const nlohmann::json& reply, const std::string& key = "scriptHandler")
    {
        if (android_)
            answerAndroid(lastCallback_, reply);
        else
            callbacks_.at(key)(reply);
    }

    /// Returns the last call's callback, so that a test can answer the call after later ones. iOS only.
    HostReply later(const std::string& key = "scriptHandler") const { return callbacks_.at(key); }

private:
    void answerAndroid(int callback, const nlohmann::json& reply)
    {
        android_->answer(callback, reply.is_string() ? reply.get<std::string>() : reply.dump());
    }
    void serveCall(const std::string& method, const nlohmann::json& values, const HostReply& callback)
    {
        const HostReply reply = [alive = std::weak_ptr<int>(alive_), callback](const nlohmann::json& answer) {
            if (!alive.expired())
                callback(answer);
        };
        if (listen)
            return listen(method, values, reply);
        if (const nlohmann::json answer = serve ? serve(method, values) : nlohmann::json(); !answer.is_null())
            Stage::get().later([=] { reply(answer); });
    }
    void installAndroid()
    {
        auto host = std::make_unique<AndroidHost>([this](auto&&... call) { return calledAndroid(call...); });
        android_ = host.get();
        Host::set(std::move(host));
    }

    bool calledAndroid(const std::string&, const std::string& method, std::vector<nlohmann::json> positions,
                       const std::string& signature)
    {
        lastCall = method + " " + nlohmann::json(positions).dump() + " " + signature;
        // The last argument is the callback's number, if the call has a callback.
        lastCallback_ = !positions.empty() && positions.back().is_number() ? positions.back().get<int>() : 0;
        serveCall(method, positions,
                  [this, callback = lastCallback_](const nlohmann::json& reply) { answerAndroid(callback, reply); });
        return reachable;
    }
    bool calledIos(const std::string&, const std::string& method, const nlohmann::json& values,
                   const std::map<std::string, HostReply>& callbacks)
    {
        lastCall = method + " " + values.dump();
        for (const auto& [key, callback] : callbacks)
            lastCall += " " + key;
        callbacks_ = callbacks;
        const auto callback = callbacks.find(method == "startPay" ? "callback" : "scriptHandler");
        serveCall(method, values, callback == callbacks.end() ? [](const nlohmann::json&) {} : callback->second);
        return reachable;
    }

    AndroidHost* android_ = nullptr;
    int lastCallback_ = 0;
    std::map<std::string, HostReply> callbacks_;
    const std::shared_ptr<int> alive_ = std::make_shared<int>();
};
