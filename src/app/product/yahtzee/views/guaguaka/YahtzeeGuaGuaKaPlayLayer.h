#pragma once

#include "app/product/yahtzee/config/YahtzeeConfigHelp.h"
#include "app/utils/views/common/PopUpBase.h"

#include <nlohmann/json.hpp>

namespace yahtzee {

class Foil;

/// A scratch card. The server has chosen what lies under its foil: the player's prize, three times, and other prizes.
class YahtzeeGuaGuaKaPlayLayer : public PopUpBase {
public:
    /// Opens a scratch card of this kind over the view `over`, once the server has chosen what lies under the foil.
    static void play(Node& over, int card);

    struct Prize {
        ItemId item = 0;
        int count = 0;
        bool operator==(const Prize& other) const { return item.text() == other.item.text() && count == other.count; }
    };
    YahtzeeGuaGuaKaPlayLayer(int card, Prize prize, const std::vector<Prize>& others);

    void onBack() override;

protected:
    void onEnter() override;
    void onExit() override;

private:
    void fillFields();
    void fill(Node& field, const Prize& prize) const;
    void listen();
    void rub(const Touch& touch, Vec2 from);
    void reveal();
    void claim();
    void followCards();
    void receivePrize();
    void showPrize();
    void finish();

    const int card_;
    const Prize prize_;
    std::vector<Prize> fields_;
    Node* area_ = nullptr;
    Foil* foil_ = nullptr;
    Ref<Node> dust_;
    ActionRun scrape_;
    bool isOpen_ = false;
    /// Whether the prize has been claimed. False again after a claim that has failed.
    bool isClaiming_ = false;
    bool hasPrize_ = false;
    int level_ = 0; // the player's level; 0 until the reply to the claim has named it
};

} // namespace yahtzee
