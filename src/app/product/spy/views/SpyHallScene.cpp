#include "app/product/spy/views/SpyHallScene.h"

#include "app/GameIds.h"
#include "app/MyApp.h"
#include "app/product/spy/common/SpyEntry.h"
#include "app/product/spy/config/SpyConfigHelp.h"
#include "app/product/spy/model/Account.h"
#include "app/product/spy/model/GameUser.h"
#include "app/product/spy/model/Requests.h"
#include "app/utils/common/Avatars.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/ExitFlow.h"
#include "app/utils/common/Layout.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/common/Sounds.h"
#include "app/utils/event/GameEvent.h"
#include "app/utils/network/HttpRpcCode.h"
#include "app/utils/views/common/LightSweep.h"
#include "app/utils/views/common/NetworkNotice.h"
#include "app/utils/views/lobby/Profile.h"
#include "app/utils/views/lobby/Rules.h"
#include "app/utils/views/lobby/Settings.h"
#include "engine/nodes/Label.h"
#include "engine/nodes/Sprite.h"

namespace spy {

namespace {

constexpr float kFace = 94;

/// The kinds of rooms, in the order of the account's list: the dossier of each in the layout, and the name of its
/// pictures.
constexpr std::pair<const char*, const char*> kRooms[] = {
    {"character_room", "6words"},
    {"character_room_double", "8words"},
    {"voice_room", "6voice"},
    {"voice_room_double", "8voice"},
};

} // namespace

void SpyHallScene::onEnter()
{
    loadSpyEffect("spy_click");
    layout_ = add(Layout::loadLayer("layout/spy/Scene_Spy_HallView.csb"));
    part("voice_room_double").setVisible(false); // rooms for eight voices are not offered yet
    connectButtons();
    showOn({GameEvent::EVENT_CHANGE_LANGUAGE}, [this] { changeLanguage(); });
    showAccount();
    if (!args_.isLogin)
        HttpRpcCode::updatePlayerInfo(whileAlive(this, [this] { showAccount(); }));
    if (sendOn() != Bound::Match && args_.get<HallEntry>().isTooPoor)
        onNotEnoughCoinsHandle();
}

void SpyHallScene::connectButtons()
{
    for (size_t place = 0; place < std::size(kRooms); ++place)
        addClickEventListener(&part(kRooms[place].first), [this, place] { joinHall(place); });
    addClickEventListener(&part("btn_begin"), [this] { startQuickly(); });
    addClickEventListener(&part("btn_back"), exitGame);
    addClickEventListener(&part("btn_setting"), [this] { Settings::open(*this); });
    addClickEventListener(&part("btn_rule"), [this] { Rules::open(*this); });
    addClickEventListener(&part("player_icon"), [this] { Profile::open(*this); });

    constexpr float kShadow = 23;
    const Size begin = part("btn_begin").size();
    part("btn_begin").add<LightSweep>(LightSweep::Shape::Large, Size{begin.width - kShadow, begin.height - kShadow});
}

void SpyHallScene::changeLanguage()
{
    constexpr float kStartWidth = 130, kBeginWidth = 440, kWinsShare = 0.31f;
    const auto& tip = SpyConfigHelp::getTip;
    part<Sprite>("title_bg").setPicture("#spy_hall_logo.png");
    for (const auto& [room, picture] : kRooms) {
        part(room).find<Sprite>("title")->setPicture(std::string("#spy_hall_") + picture + "_title.png");
        showText(part(room), "ttf_start", tip("START"), kStartWidth);
    }
    showText(part("btn_begin"), "ttf", tip("QUICK_START"), kBeginWidth);
    const float winsWidth = part("wins").size().width * kWinsShare;
    showText(*layout_, "civilian_ttf", tip("CIVILIAN_WIN"), winsWidth);
    showText(*layout_, "spy_ttf", tip("SPY_WIN"), winsWidth);
}

void SpyHallScene::showAccount() const
{
    const UserData& user = *app->userData;
    const Account& own = user.of<Account>();
    part<Label>("civilian_num").setText(std::to_string(own.wonAsCivilian));
    part<Label>("spy_num").setText(std::to_string(own.wonAsSpy));
    GlobalLoadHeadHandle(&part("face"), user.playerId, user.getAccountIcon(), kFace, true);
}

void SpyHallScene::joinHall(size_t place)
{
    const std::vector<UserData::HallRow> halls = app->userData->getHallData(GAME_SPY_ID);
    if (place >= halls.size())
        return NetworkNotice::sayNoRoom();
    if (app->userData->getGold() < halls[place].ante)
        onNotEnoughCoinsHandle();
    else
        Requests::play(halls[place].hid, halls[place].ante);
}

void SpyHallScene::startQuickly()
{
    if (app->userData->getGold() < GameUser::kLeastGold)
        onNotEnoughCoinsHandle();
    else
        Requests::playAnywhere();
}

void SpyHallScene::joinRoom(long long roomId)
{
    HttpRpcCode::rpcJoinOpenRoom(roomId, whileAlive(this, [this] {
                                     if (app->userData->getGold() < GameUser::kLeastGold)
                                         onNotEnoughCoinsHandle();
                                 }));
}

REGISTER_VIEW("app.product.spy.views.SpyHallScene", SpyHallScene);

} // namespace spy
