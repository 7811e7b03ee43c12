#pragma once

#include "app/utils/views/lobby/LobbyPopup.h"

#include <nlohmann/json.hpp>
#include <set>

class ListView;

/// A letter of the host's mail box.
struct MailItem {
    long long id = 0;
    bool isRead = false;
    /// 1: its reward can be claimed.
    int flag = 0;
    std::string title, text;
    long long gold = 0, diamonds = 0;
    /// What else it brings, and how many.
    std::vector<std::pair<std::string, long long>> things{};
    bool hasReward() const { return gold > 0 || diamonds > 0 || !things.empty(); }
};

/// The mail that the host keeps for the player. The game server gives what is in it.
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
    void take(const json& reply);
    void showNone(bool isEmpty) const;
    void addRow(const MailItem& mail);
    void read(Node& row, const MailItem& mail);
    static void showRead(const Node& row, const MailItem& mail);
    void forget(const Ref<Node>& row) const;
    void askToDelete();

    ListView& list() const;

    const MailStyle& style_ = LobbyStyle::current().mail;
    bool showsMail_ = true;
    /// The host may not know yet.
    std::set<long long> claimed_;
    Ref<Node> waiting_;
};

/// One letter, and what it brings.
class Letter : public LobbyPopup {
public:
    Letter(MailItem mail, std::function<void()> claimed, std::function<void()> removed)
        : mail_(std::move(mail)), claimed_(std::move(claimed)), removed_(std::move(removed))
    {
    }

protected:
    void onEnter() override;

private:
    Node& showContent() const;
    void arrange(Node& text, const std::vector<Node*>& prizes) const;
    void offer() const;
    void claim();
    void throwAway();

    const MailStyle& style_ = LobbyStyle::current().mail;
    const MailItem mail_;
    const std::function<void()> claimed_, removed_;
};
