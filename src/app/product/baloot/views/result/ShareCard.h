#pragma once

#include "app/product/baloot/model/GameUser.h"
#include "app/product/baloot/views/popup/TablePopup.h"

namespace baloot {

/// The picture that a player shares of his own game. Whoever shows it takes it away.
class ShareCard : public TablePopup {
public:
    ShareCard(const GameUser& room, const GameResult& result) : room_(room), result_(result) {}

protected:
    void onEnter() override;

private:
    Node& part(const std::string& name) const { return *find(name); }
    void showFigure(const std::string& name, const std::string& key, const std::string& figure);
    void showGold();
    void showHead(const std::string& name, const ResultPlayer& player, float size);
    std::vector<ResultPlayer> ownFirst() const;

    const GameUser& room_;
    const GameResult result_;
};

} // namespace baloot
