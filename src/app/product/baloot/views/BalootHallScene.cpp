#include "app/product/baloot/views/BalootHallScene.h"

#include "app/GameIds.h"
#include "app/GlobalFun.h"
#include "app/MyApp.h"
#include "app/product/baloot/model/BalootType.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/Layout.h"
#include "app/utils/models/UserData.h"
#include "app/utils/network/HttpRpcCode.h"

#include <algorithm>

namespace baloot {

void BalootHallScene::onEnter()
{
    for (const char* sheet : {"baloot_hall", "baloot_game"})
        GlobalFun::load(sheet);
    Node* layout = add(Layout::loadScene("layout/baloot/Scene_Baloot_Hall.csb"));
    int number = 0;
    for (const UserData::HallRow& hall : app->userData->getHallData(GAME_BALOOT_ID))
        addClickEventListenerBaloot(layout->find("ck_" + std::to_string(++number)), [hall] {
            const long long ante = std::max(hall.ante, BalootType::getAwardList()[0]);
            HttpRpcCode::rpcJoinRoom(hall.hid, ante, hall.hall_type, std::nullopt);
        });
    if (sendOn() == Bound::Hall)
        refreshAccount();
}

REGISTER_VIEW("app.product.baloot.views.BalootHallScene", BalootHallScene);

} // namespace baloot
