#include "app/utils/common/Avatars.h"

#include "app/utils/views/common/HeadUrl0.h"
#include "engine/io/Files.h"
#include "engine/nodes/RoundSprite.h"
#include "engine/render/Pictures.h"

namespace {

constexpr int kAvatarTag = 100;

std::string withSuffix(const std::string& address, const std::string& suffix)
{
    const size_t dot = address.rfind('.');
    return dot == std::string::npos ? address : address.substr(0, dot) + suffix + address.substr(dot);
}

} // namespace

Sprite* GlobalLoadHeadHandle(const Ref<Node>& node, long long playerId, const std::string& iconUrl, float size,
                             bool forceDownload, Vec2 position, int zOrder)
{
    if (!node)
        return nullptr;
    node->removeChild(kAvatarTag);
    Sprite* avatar = node->add(std::make_unique<RoundSprite>(), zOrder, kAvatarTag);
    avatar->setPosition(position);
    // A picture that arrives late is dropped if the node shows another player by then.
    const auto show = [avatar = Ref<Sprite>(avatar), size](const std::string& path) {
        if (!avatar || !avatar->setPicture(path))
            return;
        const Size own = avatar->size();
        if (own.width > 0 && own.height > 0)
            avatar->setScale(size / own.width, size / own.height);
    };
    show(HeadUrl0(playerId, iconUrl, show).getHeadImgPath(forceDownload));
    return avatar;
}

std::string headIconX128(const std::string& address)
{
    return withSuffix(address, "_128x128");
}

std::string playerHeadIcon(long long playerId)
{
    return Files::writableFolder() + std::to_string(playerId) + ".png";
}

void removePlayerHeadIcon(long long playerId)
{
    Files::remove(playerHeadIcon(playerId));
    Pictures::releaseFile(playerHeadIcon(playerId));
}

void removeOldHeadIcons()
{
    Files::clear(Files::writableFolder(), [](const std::string& name) {
        const size_t id = name.find_first_not_of("0123456789");
        return id == 0 || id == std::string::npos || name.compare(id, 4, ".png") != 0;
    });
}

void GlobalLoadCountryHandle(const Ref<Sprite>& sprite, const std::string& countryCode)
{
    if (sprite)
        sprite->setVisible(!countryCode.empty() && sprite->setPicture("#flag_" + countryCode + ".png"));
}
