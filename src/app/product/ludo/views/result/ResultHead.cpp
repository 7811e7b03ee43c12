#include "app/product/ludo/views/result/ResultHead.h"

#include "app/utils/common/Avatars.h"
#include "app/utils/common/KW.h"
#include "app/utils/common/TextTools.h"
#include "engine/nodes/Sprite.h"

namespace ludo {

void showResultHead(Node& row, const GameUser& room, long long playerId, float size)
{
    Node* head = row.find("head");
    head->add<Sprite>("#ludo_result_head.png")->setSize({size, size});
    const PlayerInfo* player = room.getPlayerInfo(playerId);
    GlobalLoadHeadHandle(head, playerId, player ? player->getIcon() : "", size);
}

void showResultName(Label& label, const std::string& name, float width)
{
    constexpr int kLongest = 12; // characters
    label.setText(cutToFit(name, [](const std::string& shown) { return utfstrlen(shown) <= kLongest; }));
    fitText(label, width);
}

} // namespace ludo
