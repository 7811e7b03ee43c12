#include "app/utils/views/chat/ChatGameSoundView.h"

#include "app/Game.h"
#include "app/Platform.h"
#include "app/utils/common/Effects.h"
#include "engine/layout/Puppet.h"
#include "engine/nodes/Label.h"
#include "engine/nodes/Progress.h"
#include "engine/nodes/Sprite.h"
#include "engine/scene/Stage.h"

namespace {

constexpr float kLongest = 60;

} // namespace

void ChatGameSoundView::onEnter()
{
    const Size screen = Stage::get().size();
    auto* square = add<Puppet>("animate/common/Recording.ExportJson");
    square->setPosition(screen.width / 2, screen.height / 2);
    square->find<Sprite>("panel")->setPicture("common/voice/" + Game::current().name + ".png");
    square->play("listen");

    auto* seconds = square->find<Label>("seconds");
    auto* time = square->find<Progress>("time");
    const auto show = [=](int passed) {
        seconds->setText(std::to_string(passed) + "\"");
        time->setPercent(100 * float(passed) / kLongest);
    };
    show(0);
    const auto stop = [=] {
        Platform::stopRecord();
        square->play("over");
    };
    setTimeOut(
        square, stop, [=](float left) { show(int(kLongest - left)); }, kLongest, 1);
}
