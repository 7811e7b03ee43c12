#pragma once

#include "app/utils/views/lobby/LobbyPopup.h"

class ListView;

/// How to play, or what else a game explains: the pages of a RulesStyle.
class Rules : public LobbyPopup {
public:
    /// `page` counts from 1.
    static Rules* open(Node& over, int page = 1, int z = kZ) { return over.add(std::make_unique<Rules>(page), z); }

    explicit Rules(int page = 1, const RulesStyle& style = LobbyStyle::current().rules) : first_(page), style_(style) {}

protected:
    void onEnter() override;

private:
    void showPage(const RulesStyle::Page& page) const;
    std::unique_ptr<Node> makeRow(const RulesStyle::Row& row) const;
    std::unique_ptr<Node> makeText(const RulesStyle::Row& row) const;
    std::unique_ptr<Node> makePicture(const std::string& name) const;
    std::unique_ptr<Node> makeTable(const RulesStyle::Row& row) const;

    int first_;
    const RulesStyle& style_;
};
