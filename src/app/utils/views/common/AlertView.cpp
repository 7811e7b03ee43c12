#include "app/utils/views/common/AlertView.h"

#include "app/GameIds.h"
#include "app/Platform.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/Effects.h"
#include "app/utils/common/ExitFlow.h"
#include "app/utils/common/KW.h"
#include "app/utils/common/LanguageHandles.h"
#include "app/utils/views/common/AlertBox.h"
#include "app/utils/views/common/AutoScrollView.h"
#include "engine/nodes/Label.h"
#include "engine/nodes/NineSlice.h"
#include "engine/scene/Stage.h"

namespace {

/// Games with texts of their own use them; the others, and the login before any game, those of the whole client.
void setCaption(Node* label, const std::string& textKey)
{
    switch (Platform::gameId) {
    case GAME_YAHTZEE_ID:
    case GAME_GUESS_ID:
    case GAME_SPY_ID: return GlobalLanguageHandle(label, textKey, false, true);
    default: return GlobalLoadLanguageHandle(label, textKey, false, true);
    }
}

/// With the click of the game that runs.
void addClick(Node* button, std::function<void()> onClick)
{
    switch (Platform::gameId) {
    case GAME_YAHTZEE_ID:
    case GAME_GUESS_ID: addClickEventListener(button, std::move(onClick)); break;
    case GAME_BALOOT_ID: addClickEventListenerBaloot(button, std::move(onClick)); break;
    case GAME_SPY_ID: addClickEventListenerSpy(button, std::move(onClick)); break;
    default: addClickEventListenerLudo(button, std::move(onClick));
    }
}

} // namespace

AlertView* AlertView::show(Args args, Type type, int zOrder)
{
    Scene* scene = Stage::get().scene();
    return scene ? scene->add(std::make_unique<AlertView>(std::move(args), type), zOrder) : nullptr;
}

void AlertView::clear()
{
    Scene* scene = Stage::get().scene();
    for (Node* node : scene ? scene->children() : std::vector<Node*>())
        if (dynamic_cast<AlertView*>(node))
            node->remove();
}

AlertView::AlertView(Args args, Type type) : ColorLayer(Color::black(), 127), args_(std::move(args)), type_(type)
{
    TouchListener blocker;
    blocker.began = [](const Touch&) { return true; };
    blocker_ = listenTouch(std::move(blocker));
}

void AlertView::onEnter()
{
    if (type_ == Toast)
        return addToast();
    Node* box = add(makeAlertBox());
    box->setPosition(size().width / 2, size().height / 2);
    GlobalAutoSize(box);
    fill(*box);
}

void AlertView::fill(Node& box)
{
    showTexts(box);
    const bool baloot = Platform::gameId == GAME_BALOOT_ID;
    switch (type_) {
    case Message:
        KW::remove(box.find("btn_cancel"));
        box.find("btn_sure")->setPosition(box.size().width / 2, box.find("btn_sure")->position().y);
        addButton(box, "btn_sure", "CONFIRM", answer(args_.callback));
        break;
    case Question:
        addButton(box, "btn_sure", "YES", answer(args_.callback));
        addButton(box, "btn_cancel", "NO", answer(args_.cancelCallback));
        break;
    case LeaveGame:
        addButton(box, "btn_sure", baloot ? "CONFIRM" : "YES", [this] { leaveGame(); });
        addButton(box, "btn_cancel", baloot ? "CANCEL" : "NO", answer(nullptr));
        break;
    case Toast: break;
    }
}

void AlertView::showTexts(Node& box)
{
    auto* title = box.find<Label>("title_text");
    auto* content = box.find<Label>("ttf_content");
    if (type_ == LeaveGame) {
        setCaption(title, "EXIT_QUES");
        setCaption(content, "GAME_END_WARN_NORMAL");
    } else {
        GlobalLanguageHandle(title, args_.title, true, true);
        GlobalLanguageHandle(content, args_.content, true, true);
    }
    title->parent()->setVisible(!title->text().empty());
    if (args_.fontSize > 0)
        content->setTextSize(args_.fontSize);
    if (args_.autoScroll) {
        auto* scroll = box.add<AutoScrollView>(content->size(), content->textSize(), content->color());
        scroll->setPosition(content->position());
        scroll->setString(args_.content + "\n");
        content->remove();
    }
}

void AlertView::addButton(Node& box, const std::string& name, const std::string& textKey, std::function<void()> onClick)
{
    Node* button = box.find(name);
    setCaption(button->find("ttf"), textKey);
    addClick(button, std::move(onClick));
}

std::function<void()> AlertView::answer(std::function<void()> callback)
{
    return [this, callback = std::move(callback)] {
        if (callback)
            callback();
        remove();
    };
}

void AlertView::leaveGame()
{
    if (args_.callback)
        args_.callback();
    delayCallBack(this, args_.callback ? 0.1f : 0, endToQelHallHandle);
}

void AlertView::addToast()
{
    setOpacity(0);
    Pictures::loadSheet("common/kit");
    auto* panel = add<NineSlice>("#kit_toast.png");
    auto* text = panel->add<Label>(args_.content, 32);
    text->setAlign(HAlign::Centre);
    if (const float widest = size().width * 0.85f; text->size().width > widest)
        text->setBox({widest, 0});
    panel->setSize({text->size().width + 60, text->size().height + 36});
    text->setPosition(panel->size().width / 2, panel->size().height / 2);

    panel->setPosition(size().width / 2, size().height / 2);
    panel->setCascadesOpacity(true);
    panel->setOpacity(0);
    panel->setScale(0.1f);
    panel->run(sequence(ease(Ease::BounceInOut, together(scaleTo(0.1f, 1), fadeIn(0.1f))), wait(0.7f),
                        call([this] { blocker_->remove(); }), together(moveBy(0.6f, {0, 200}), fadeOut(0.5f)),
                        call(answer(args_.callback))));
}
