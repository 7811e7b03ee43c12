#include "app/utils/views/common/Stamp.h"

#include "app/Game.h"
#include "engine/base/Errors.h"

void stamp(Node& part, float delay, std::function<void()> onLanded)
{
    constexpr float kHeight = 2.2f;
    const float scale = part.scale();
    part.setScale(0); // hides the part also where its view makes it visible again meanwhile
    part.run(sequence(wait(delay), scaleTo(0, kHeight * scale), ease(Ease::QuadIn, scaleTo(kStampFalls, scale)),
                      call([onLanded = std::move(onLanded)] {
                          playIfOn(Game::current().sounds.isOn, "sound/ludo/stamp.mp3");
                          notify(onLanded);
                      })));
}
