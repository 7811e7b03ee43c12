#pragma once

#include "app/utils/views/lobby/LobbyPopup.h"

#include <nlohmann/json.hpp>
#include <set>

class Letter;
class ListView;

/// A letter of the host app's mail box.
struct MailItem {
    long long id = 0;
    bool isRead = false;
    /// 1: its reward can be claimed.
    int flag = 0;
    std::string title, text;
    long long gold = 0, diamonds = 0;
    /// The prizes that are neither gold nor diamonds, and how many there are of each.
    std::vector<std::pair<std::string, long long>> things{};
    bool hasReward() const { return gold > 0 || diamonds > 0 || !things.empty(); }
};

/// The player's mail, which the host app keeps. The rewards in it come from the web server.
class MailBox : public LobbyPopup {
public:
    using json = nlohmann::json;

    static MailBox* open(Node& over, int z = kZ) { return over.add(std::make_unique<MailBox>(), z); }

protected:
    void onEnter() override;

private:
    void makeTabs();
    void showMail();
    void fetch();
    void endWait();
    void take(const json& reply);
    void showNone(bool isEmpty) const;
    void addRow(MailItem mail);
    void read(Node& row, MailItem& mail);
    static void showRead(const Node& row, const MailItem& mail);
    void forget(long long mail) const;
    void askToDelete();

    ListView& list() const;

    const MailStyle& style_ = LobbyStyle::current().mail;
    bool showsMail_ = true;
    /// Letters whose reward the player has got. The host app may not know it yet.
    std::set<long long> claimed_;
    Ref<Node> waiting_;
    Ref<Letter> letter_;
};

/// One letter, and what it brings.
class Letter : public LobbyPopup {
public:
    Letter(MailItem mail, std::function<void(bool isClaimed)> answered, std::function<void()> removed)
        : mail_(std::move(mail)), answered_(std::move(answered)), removed_(std::move(removed))
    {
    }
    /// Shows whether the reward can still be claimed, after the host app has sent the mail anew. Does nothing if `mail`
    /// is another letter.
    void update(const MailItem& mail);

protected:
    void onEnter() override;

private:
    Node& showContent() const;
    void arrange(Node& text, const std::vector<Node*>& prizes) const;
    void offer() const;
    void claim();
    void throwAway();

    const MailStyle& style_ = LobbyStyle::current().mail;
    MailItem mail_;
    const std::function<void(bool isClaimed)> answered_;
    const std::function<void()> removed_;
};
