#include "app/utils/views/chat/ChatGameSoundView.h"

#include "app/Platform.h"
#include "app/utils/common/Effects.h"
#include "app/utils/common/KW.h"
#include "engine/nodes/Label.h"
#include "engine/nodes/NineSlice.h"
#include "engine/nodes/Sheets.h"
#include "engine/nodes/Sprite.h"
#include "engine/scene/Stage.h"

namespace {

constexpr float kSide = 282;
constexpr float kLongest = 60;

std::string sign(int number)
{
    return "#com_chat_volume_" + std::to_string(number) + ".png";
}

Sprite* addSign(Node& parent, int number, Vec2 position)
{
    auto* sprite = parent.add<Sprite>(sign(number));
    sprite->setPosition(position);
    return sprite;
}

} // namespace

void ChatGameSoundView::onEnter()
{
    Sheets::use(*this, "common/com_chat common/kit");
    const Size screen = Stage::get().size();
    auto* square = add<NineSlice>("#kit_plate.png");
    square->setSize({kSide, kSide});
    square->setPosition(screen.width / 2, screen.height / 2);

    auto* seconds = square->add<Label>("0\"", 30);
    seconds->setPosition(90, 40);
    Ref<Sprite> recording = addSign(*square, 6, {85, 160});
    Ref<Sprite> volume = addSign(*square, 1, {210, 100});
    volume->setAnchor({0.5f, 0});
    volume->run(forever(showFrames({sign(1), sign(2), sign(3), sign(4), sign(5)}, 0.25f)));

    auto count = [seconds](float left) { seconds->setText(std::to_string(int(kLongest - left)) + "\""); };
    auto stop = [square, recording, volume] {
        Platform::stopRecord();
        KW::remove(recording);
        KW::remove(volume);
        addSign(*square, 7, {135, 160});
    };
    setTimeOut(square, stop, count, kLongest, 1);
}
