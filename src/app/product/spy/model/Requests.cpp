#include "app/product/spy/model/Requests.h"

#include "app/Globals.h"
#include "app/MyApp.h"
#include "app/utils/models/UserData.h"
#include "app/utils/network/HttpRpcCode.h"
#include "app/utils/network/RoomReply.h"

namespace spy {

void Requests::play(int hid, long long ante)
{
    HttpRequest{ACT_GET_PLAYER_BASE_CODE,
                HttpRequest::Joins,
                {{"playerId", app->userData->playerId}, {"hid", hid}, {"ante", ante}},
                enterOpenRoom}
        .post();
}

void Requests::playAnywhere()
{
    HttpRequest{kPlayAnywhere,
                HttpRequest::Joins,
                {{"language", LANGUAGE}, {"playerId", app->userData->playerId}},
                enterOpenRoom}
        .post();
}

} // namespace spy
