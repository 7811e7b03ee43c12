#include "app/product/baloot/views/BalootGameOfflineScene.h"

#include "app/product/baloot/model/Questions.h"
#include "app/utils/common/Effects.h"

namespace baloot {

void BalootGameOfflineScene::begin()
{
    constexpr long long kOthers = 111111;
    RoomInfo info;
    info.entry_id = info.room_id = 654321;
    info.room_type = 1;
    info.room_gold = 4;
    for (int seat = 1; seat <= 4; ++seat) {
        PlayerRow player;
        player.aid = player.playerId = seat == 1 ? room().playerId : kOthers * seat;
        player.nickname = "Player " + std::to_string(seat);
        player.seat = seat;
        player.gold = 1000;
        info.players.push_back(player);
    }
    feed(info);
    feed(RoomState{Dealing, 0});
    feed(Dealer{info.players[3].playerId});
    for (const PlayerRow& player : info.players)
        feed(CardsDealt{player.playerId, 5, 5, player.seat == 1 ? Cards{308, 309, 310, 311, 401} : Cards()});
    feed(FaceUpCard{312});
    feed(RoomState{FirstBids, 0});
    feed(Turn{room().playerId, 10});
    feed(BidMenu{room().playerId, {1, 1, 1, 1}});
}

void BalootGameOfflineScene::onAsked(int command, const json& data)
{
    const int choice = int(toInteger(data, 0));
    const long long me = room().playerId;
    if (command == AskBid::command) {
        feed(BidMade{me, choice});
        feed(SuitMenu{me, {1, 1, 1, 1}});
    } else if (command == AskSuit::command) {
        feed(ContractMade{me, HokomName, choice});
        delayCallBack(this, 1, [this, me] { feed(DoubleMenu{me, Double}); });
    } else if (command == AskDouble::command) {
        feed(Doubled{me, choice, int(toInteger(data, 1))});
        feed(CardTaken{me, room().openCard});
        feed(RoomState{Playing, 0});
        feed(PlayTurn{me, {{Diamonds, Clubs, Hearts, Spades}, {}}});
    } else if (command == AskCard::command) {
        feed(CardPlayed{me, choice});
        feed(PlayTurn{me, {{Diamonds, Clubs, Hearts, Spades}, {}}});
    }
}

REGISTER_VIEW("app.product.baloot.views.BalootGameOfflineScene", BalootGameOfflineScene);

} // namespace baloot
