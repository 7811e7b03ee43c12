#include "app/utils/views/party/LogPanel.h"

#include "app/utils/common/Clicks.h"
#include "app/utils/common/KW.h"
#include "app/utils/common/ScreenLog.h"
#include "app/utils/views/common/AutoScrollView.h"
#include "engine/nodes/ColorLayer.h"
#include "engine/nodes/Label.h"
#include "engine/scene/Stage.h"

namespace {

constexpr Color kRed{255, 0, 0}, kLogGreen{0, 255, 64};
constexpr int kLogZ = 2320;
constexpr float kPitch = 60, kTop = 80, kPlate = 220;

std::string logText()
{
    std::string text;
    for (auto line = ScreenLog::lines.rbegin(); line != ScreenLog::lines.rend(); ++line)
        text += *line + "\n";
    return text;
}

} // namespace

void LogPanel::onEnter()
{
    addButton("开启日志", [this](Label& button) { toggleLog(button); });
    addButton("清空日志", [](Label&) { ScreenLog::lines.clear(); });
    addButton("重新连接", [this](Label&) { scene_.qelGlobalfunctionOnResume(); });
    addButton("断开重连", [this](Label&) { scene_.qelGlobalfunctionOnPause(); });
}

void LogPanel::addButton(const std::string& text, std::function<void(Label&)> onClick)
{
    const Size screen = Stage::get().size();
    const float y = screen.height - kTop - kPitch * float(childCount());
    auto* button = add<Label>(text, 30);
    button->setColor(kRed);
    button->setPosition(screen.width / 2, y);
    button->add(std::make_unique<ColorLayer>(Color::white(), kPlate, button->size()), -1);
    addClickEventListener(button, [=] { onClick(*button); });
}

void LogPanel::toggleLog(Label& button)
{
    ScreenLog::isOn = true;
    if (log_) {
        KW::remove(log_);
        return button.setText("显示日志");
    }
    auto log = std::make_unique<AutoScrollView>(Stage::get().size(), 20, kLogGreen);
    log->setString(logText());
    log->setPosition(Stage::get().size().width / 2, Stage::get().size().height / 2);
    log_ = scene_.add(std::move(log), kLogZ);
    button.setText("关闭日志");
}
