#include "app/utils/models/BasePlayer.h"

#include "app/MyApp.h"
#include "app/utils/models/BaseUser.h"
#include "config/Config.h"

std::string BasePlayer::getIcon() const
{
    return player_icon.empty() ? "" : config.URL_HEAD_ICON_FILE + player_icon;
}

bool BasePlayer::isMine() const
{
    return app->gameUser && app->gameUser->playerId == playerId;
}
