#include "app/product/ludo/views/result/ResultHead.h"

#include "app/utils/common/Avatars.h"
#include "app/utils/common/KW.h"
#include "app/utils/common/TextTools.h"
#include "engine/nodes/Clip.h"

namespace ludo {

void showResultHead(Node& row, const GameUser& room, long long playerId, const std::string& shape, float size)
{
    auto mask = std::make_unique<Sprite>(shape), ground = std::make_unique<Sprite>("#ludo_result_head.png");
    for (Sprite* sprite : {mask.get(), ground.get()})
        sprite->setSize({size, size});
    auto* clip = row.find("head")->add<Clip>(std::move(mask));
    clip->add(std::move(ground));
    const PlayerInfo* player = room.getPlayerInfo(playerId);
    GlobalLoadHeadHandle(clip, playerId, player ? player->getIcon() : "", size);
}

void showResultName(Label& label, const std::string& name, float width)
{
    constexpr int kLongest = 12; // characters
    label.setText(cutToFit(name, [](const std::string& shown) { return utfstrlen(shown) <= kLongest; }));
    fitText(label, width);
}

} // namespace ludo
