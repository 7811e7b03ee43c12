#include "app/utils/views/lobby/Face.h"

#include "app/Globals.h"
#include "app/MyApp.h"
#include "app/utils/common/Avatars.h"
#include "app/utils/common/KW.h"
#include "app/utils/models/UserData.h"
#include "app/utils/views/common/HeadUrl0.h"
#include "engine/io/Files.h"
#include "engine/nodes/RoundSprite.h"
#include "engine/scene/Stage.h"

#include <deque>
#include <memory>

std::string faceAddress(const std::string& icon)
{
    const bool isWhole = icon.find("http") != std::string::npos || icon.find("HTTP") != std::string::npos;
    return isWhole ? icon : app->userData->getAccountIcon(icon);
}

void showFace(Node& place, long long playerId, const std::string& icon, float size, std::function<void()> onSettled)
{
    place.removeChildren();
    const auto show = [face = Ref<Sprite>(place.add<RoundSprite>()), size](const std::string& path) {
        if (face && face->setPicture(path))
            face->setSize({size, size});
    };
    const auto settle = [onSettled = std::move(onSettled)] {
        if (onSettled)
            Stage::get().later(onSettled);
    };
    if (const std::string kept = playerHeadIcon(playerId); Files::exists(kept) && !image_file_ok(kept))
        removePlayerHeadIcon(playerId);
    const HeadUrl0 loader(
        playerId, faceAddress(icon),
        [=](const std::string& path) {
            show(path);
            settle();
        },
        [=](const std::string&) { settle(); });
    show(loader.getHeadImgPath());
}

namespace {

bool isKept(long long playerId)
{
    return PLAYER_ICON_UPDATE_LIST.count(playerId) > 0 && Files::exists(playerHeadIcon(playerId));
}

void showNext(const std::shared_ptr<std::deque<WaitingFace>>& faces)
{
    while (!faces->empty() && !faces->front().place)
        faces->pop_front();
    if (faces->empty())
        return;
    const WaitingFace face = faces->front();
    faces->pop_front();
    showFace(*face.place, face.playerId, face.icon, face.size, [faces] { showNext(faces); });
}

} // namespace

void showFaces(std::vector<WaitingFace> faces)
{
    const auto waiting = std::make_shared<std::deque<WaitingFace>>();
    for (const WaitingFace& face : faces) {
        if (!face.place)
            continue;
        if (isKept(face.playerId)) {
            showFace(*face.place, face.playerId, face.icon, face.size);
            continue;
        }
        face.place->add<RoundSprite>(HeadUrl0::kPlaceholder)->setSize({face.size, face.size});
        waiting->push_back(face);
    }
    showNext(waiting);
}
