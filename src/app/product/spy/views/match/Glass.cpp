#include "app/product/spy/views/match/Glass.h"

#include "app/product/spy/model/GameUser.h"

#include <utility>

namespace spy {

Glass::Glass(const GameUser& room, Node& layout, const std::vector<SeatView*>& seats)
    : LayoutParts(layout), room_(room), seats_(seats)
{
    layout.whenScreenChanges([this] {
        if (!beside_)
            return;
        Node& glass = part("glass");
        glass.stopActions();
        glass.setPosition(glass.parent()->toLocal(beside_->placeBeside()));
    });
}

void Glass::refresh()
{
    constexpr float kMove = 0.5f;
    Node& glass = part("glass");
    if (room_.guesser) { // whose face lies there
        comes_.stop();
        return glass.setVisible(false);
    }
    if (room_.isVoiceRoom())
        return showToListeners();
    const SeatView* place = nullptr;
    for (const SeatView* seat : seats_)
        if (seat->isQuiet() && (!place || (room_.room_state > 0 && place->isSuspect() && !seat->isSuspect())))
            place = seat;
    glass.setVisible(place);
    if (!place || std::exchange(beside_, place) == place)
        return;
    glass.stopActions();
    glass.run(ease(Ease::SineInOut, moveTo(kMove, glass.parent()->toLocal(place->placeBeside()))));
}

void Glass::showToListeners()
{
    constexpr float kNextSpeaker = 0.8f;
    Node& glass = part("glass");
    if (room_.room_state == 0 || room_.phase.kind != Phase::Judging) {
        comes_.stop();
        glass.setVisible(false);
    } else if (!glass.visible() && !comes_.running()) {
        comes_ = glass.run(sequence(wait(kNextSpeaker), show()));
    }
}

} // namespace spy
