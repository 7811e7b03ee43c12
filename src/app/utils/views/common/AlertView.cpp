#include "app/utils/views/common/AlertView.h"

#include "app/Game.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/Effects.h"
#include "app/utils/common/ExitFlow.h"
#include "app/utils/common/Layout.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/views/common/AutoScrollView.h"
#include "app/utils/views/common/Toast.h"
#include "engine/base/Errors.h"
#include "engine/nodes/Label.h"
#include "engine/scene/Stage.h"
#include "engine/ui/Button.h"
#include "packages/mvc/AppBase.h"

namespace {

constexpr float kAlertTitleWidth = 390;
constexpr float kCaptionWidth = 180;

} // namespace

Node* AlertView::show(Args args, Type type, int zOrder)
{
    Scene* scene = Stage::get().scene();
    if (!scene)
        return nullptr;
    if (type == Toast)
        return scene->add(std::make_unique<::Toast>(args.content, args.callback), zOrder);
    return scene->add(std::make_unique<AlertView>(std::move(args), type), zOrder);
}

Node* AlertView::ask(Node& owner, Args args, Type type)
{
    Node* question = show(std::move(args), type);
    if (question)
        dynamic_cast<AlertView&>(*question).belongTo(owner);
    return question;
}

Node* AlertView::tell(const std::string& title, const std::string& content)
{
    constexpr int kOverWaits = 1001;
    const ViewBase* scene = AppBase::getRunningScene();
    return show({title, content}, scene && scene->isMatch() ? Toast : Message, kOverWaits);
}

void AlertView::clear()
{
    Scene* scene = Stage::get().scene();
    for (Node* node : scene ? scene->children() : std::vector<Node*>())
        if (dynamic_cast<AlertView*>(node) || dynamic_cast<::Toast*>(node))
            node->remove();
}

AlertView::AlertView(Args args, Type type) : args_(std::move(args)), type_(type) {}

void AlertView::onEnter()
{
    const Game::Alerts& alerts = Game::current().alerts;
    Node* layout = add(Layout::loadPopup(type_ == LeaveGame ? alerts.leaving : alerts.layout));
    Node* panel = layout->find("btn_sure")->parent();
    fill(*panel);
    GlobalPopViewAction(panel);
}

void AlertView::fill(Node& panel)
{
    const Game& game = Game::current();
    const Game::Alerts& alerts = game.alerts;
    showText(panel, "btn_sure", game.text(type_ == Message ? "CONFIRM" : type_ == LeaveGame ? alerts.leave : "YES"));
    showText(panel, "btn_cancel", game.text(type_ == LeaveGame ? alerts.stay : "NO"));
    showTexts(panel);
    const std::function<void()> yes = type_ == LeaveGame ? [this] { leaveGame(); } : answer(args_.callback);
    const std::function<void()> no =
        type_ == Message ? yes : answer(type_ == LeaveGame ? nullptr : args_.cancelCallback);
    setClickHandle([yes, no](int isAgreed) { isAgreed ? yes() : no(); });
    addButton(panel, "btn_sure", yes);
    panel.find("btn_sure")->needsPause = type_ != Message; // a YES by mistake may cost the player the match
    if (type_ != Message)
        return addButton(panel, "btn_cancel", no);
    panel.find("btn_cancel")->remove();
    panel.find("btn_sure")->setPosition(panel.size().width / 2, panel.find("btn_sure")->position().y);
}

void AlertView::showTexts(Node& panel)
{
    auto* title = panel.find<Label>("title_text");
    auto* content = panel.find<Label>("ttf_content");
    const bool leaves = type_ == LeaveGame;
    showText(panel, "title_text", leaves ? Game::current().text("EXIT_QUES") : args_.title, kAlertTitleWidth);
    showText(panel, "ttf_content", leaves ? Game::current().text("GAME_END_WARN_NORMAL") : args_.content);
    if (type_ == CustomQuestion) {
        for (const auto& [button, caption] :
             {std::pair{"btn_sure", args_.callback_ttf}, {"btn_cancel", args_.cancelCallback_ttf}})
            if (!caption.empty())
                showText(panel, button, caption);
    }
    title->parent()->setVisible(!title->text().empty());
    if (args_.fontSize > 0)
        content->setTextSize(args_.fontSize);
    const Size place = content->box();
    content->setBox({place.width, 0});
    const bool isLong = content->size().height > place.height;
    content->setBox(place);
    if (args_.autoScroll || isLong)
        letScroll(*content);
}

void AlertView::letScroll(Label& content)
{
    constexpr float kBar = 16;
    const Size place = content.size();
    auto* scroll = content.parent()->add<AutoScrollView>(Size{place.width + 2 * kBar, place.height}, content.textSize(),
                                                         content.color(), 2 * kBar);
    scroll->setBar(true);
    scroll->setPosition(content.position());
    scroll->setString(content.text());
    content.remove();
}

void AlertView::addButton(Node& panel, const std::string& name, std::function<void()> onClick)
{
    auto* button = panel.find<Button>(name);
    button->title().fit(kCaptionWidth);
    addClickEventListener(button, std::move(onClick));
}

std::function<void()> AlertView::answer(std::function<void()> callback)
{
    return [this, callback = std::move(callback)] {
        if (callback)
            callback();
        remove();
    };
}

void AlertView::onBack()
{
    if (type_ == Message)
        onClickHandle(0);
    else if (args_.onBack)
        args_.onBack();
    else
        remove();
}

void AlertView::leaveGame()
{
    notify(args_.callback);
    delayCallBack(this, args_.callback ? 0.1f : 0, endToQelHallHandle);
}
