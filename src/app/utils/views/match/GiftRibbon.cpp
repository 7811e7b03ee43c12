#include "app/utils/views/match/GiftRibbon.h"

#include "app/MyApp.h"
#include "app/utils/common/Formats.h"
#include "app/utils/common/Layout.h"
#include "app/utils/common/Placeholders.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/common/TextTools.h"
#include "app/utils/config/ClientTexts.h"
#include "app/utils/models/BaseUser.h"
#include "app/utils/views/common/PlayerSlot.h"
#include "app/utils/views/gift/GiftStyle.h"
#include "engine/nodes/Label.h"
#include "engine/nodes/Sprite.h"
#include "engine/scene/Places.h"

#include <algorithm>

namespace {

constexpr float kNumberWidth = 84;
constexpr size_t kLongestName = 40, kShortestName = 6; // bytes

} // namespace

void GiftRibbon::onEnter()
{
    constexpr float kComes = 0.2f, kGoes = 0.2f, kShows = 3 - kComes - kGoes, kSmall = 0.8f;
    const GiftStyle& style = GiftStyle::current();
    Node& ribbon = *add(Layout::loadLayer(style.ribbon))->find("ribbon");
    const BasePlayer& giver = *app->gameUser->getRoomPlayerInfo(gift_.sender);
    const BasePlayer& receiver = *app->gameUser->getRoomPlayerInfo(gift_.receiver);
    showPlayerInSlot(*ribbon.find("giver"), giver.playerId, giver.getIcon());
    showPlayerInSlot(*ribbon.find("receiver"), receiver.playerId, receiver.getIcon());
    fitToScreen([this, from = giver.nickname, to = receiver.nickname] { showSentence(from, to); });
    if (const GiftItem* gift = style.find(gift_.giftId))
        ribbon.find<Sprite>("gift")->setPicture(style.picture(*gift));
    showText(ribbon, "number", timesText(gift_.count), kNumberWidth);

    ribbon.setScale(kSmall);
    ribbon.run(sequence(ease(Ease::BackOut, scaleTo(kComes, 1)), wait(kShows), ease(Ease::BackIn, scaleTo(kGoes, 0)),
                        call([this] { remove(); })));
}

/// Shortens the names until the sentence fits into its two lines, but first tries smaller letters.
void GiftRibbon::showSentence(const std::string& giver, const std::string& receiver)
{
    auto& text = *find<Label>("text");
    const auto fits = [&](size_t longest) {
        const auto shorten = [&](const std::string& name) { return ownWay(tab_cutText(name, int(longest))); };
        showText(*this, "text",
                 fillMarkers(clientTexts.get("GIVES"), {{"GIVER", shorten(giver)}, {"RECEIVER", shorten(receiver)}}));
        return !text.isCut() && !text.breaksWord();
    };
    size_t longest = std::min(std::max(giver.size(), receiver.size()) + 1, kLongestName);
    for (const float size : {25, 22, 20}) {
        text.setTextSize(size);
        if (fits(longest))
            return;
    }
    while (longest > kShortestName && !fits(longest))
        --longest;
}

Vec2 GiftRibbon::getFacePosition(long long playerId) const
{
    const Node& face = *find(playerId == gift_.sender ? "giver" : "receiver");
    return middleOf(face);
}
