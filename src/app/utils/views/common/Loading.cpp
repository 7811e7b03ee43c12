#include "app/utils/views/common/Loading.h"

#include "app/Game.h"
#include "app/Globals.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/KW.h"
#include "app/utils/common/Layout.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/common/TextTools.h"
#include "app/utils/config/ClientTexts.h"
#include "app/utils/models/UserData.h"
#include "engine/base/Errors.h"
#include "engine/layout/Puppet.h"
#include "engine/nodes/Label.h"
#include "engine/scene/Stage.h"
#include "packages/mvc/AppBase.h"

#include <array>

namespace {

constexpr float kPatience = 0.2f; // seconds; a shorter wait shows no sign
constexpr float kFade = 0.25f;
constexpr float kOutline = 5;
constexpr float kAir = 120;
constexpr float kJumpSeconds = 0.4f, kJumpHeight = 20;
constexpr float kOfferWidth = 230;

/// The opacity that the last sign had when it was removed. The player sees that sign until the next frame is drawn, so
/// a new sign begins with the same opacity.
float stillSeen = 0;

} // namespace

void addWaiting(Node& view)
{
    const Game::Waiting& style = Game::current().waiting;
    Node* layout = view.add(Layout::loadLayer(style.layout));
    layout->setCascadesOpacity(true);
    layout->setOpacity(stillSeen);
    layout->run(sequence(wait(stillSeen > 0 ? 0 : kPatience), fadeIn(kFade)));
    layout->whenLeft([layout] {
        stillSeen = layout->opacity();
        Stage::get().whenDrawn([](Renderer&) { stillSeen = 0; });
    });
    Stage::get().opening().ownSign = layout;
    auto* toy = layout->find("hero")->add<Puppet>(style.toy);
    toy->setName("toy");
    toy->play("1", Puppet::Loop::Forever);
    layout->find<Label>("ttf_content")->setOutline(style.edge, kOutline);
}

std::unique_ptr<Node> goOnWaiting(bool isLong)
{
    if (stillSeen > 0)
        return std::make_unique<Loading>();
    if (!isLong)
        return nullptr;
    const Size screen = Stage::get().size();
    auto sign = std::make_unique<WaitingSign>(true);
    sign->setPosition(screen.width / 2, screen.height / 2);
    return sign;
}

Loading* Loading::show(const std::string& text, int zOrder)
{
    Scene* scene = Stage::get().scene();
    return scene ? scene->add(std::make_unique<Loading>(text), zOrder) : nullptr;
}

Loading::Loading(std::string text) : text_(std::move(text)) {}

void Loading::onEnter()
{
    addWaiting(*this);
    whenScreenChanges([this] {
        if (!text_.empty())
            setString(text_);
    });
    if (!text_.empty())
        setString(text_);
    else if (UserData::isArLanguage())
        setString(clientTexts.get("LOADING")); // Arabic letters are joined, and cannot jump
    else
        addJumpingLetters();
    if (callsOut_)
        callOut();
}

void Loading::setString(const std::string& text)
{
    text_ = text;
    KW::remove(letters_);
    showText(*this, "ttf_content", text, size().width - kAir);
}

void Loading::callOut()
{
    constexpr int kBesideThePlay = 1;
    callsOut_ = true;
    if (auto* toy = find<Puppet>("toy"))
        toy->play("calls", Puppet::Loop::Forever, kBesideThePlay);
}

void Loading::onBack()
{
    const ViewBase* scene = AppBase::getRunningScene();
    if (!scene || !scene->isMatch())
        notify(onOffer_);
}

void Loading::offer(const std::string& text, std::function<void()> onClick)
{
    onOffer_ = onClick;
    Node* button = find("btn_give_up");
    showText(*this, "btn_give_up", text, kOfferWidth);
    addClickEventListener(button, std::move(onClick));
    button->setVisible(true);
    button->setScale(0);
    button->run(ease(Ease::BackOut, scaleTo(0.3f, 1)));
}

void Loading::addJumpingLetters()
{
    auto& word = *find<Label>("ttf_content");
    const std::string text = clientTexts.get("LOADING");
    showText(*this, "ttf_content", text, size().width - kAir);
    letters_ = word.parent()->add<Node>();
    letters_->setPosition(word.position() - Vec2{word.size().width / 2, 0});
    std::vector<std::array<Node*, 2>> row;
    for (size_t start = 0, end = 0; start < text.size(); start = end) {
        end = endOfCharacter(text, start);
        const auto add = [&, letter = text.substr(start, end - start)](int z) {
            auto* label = letters_->add(std::make_unique<Label>(letter, word.textSize(), word.font()), z);
            label->setPosition((word.caret(start).x + word.caret(end).x) / 2, 0);
            return label;
        };
        Label* edge = add(0);
        edge->setOutline(Game::current().waiting.edge, kOutline);
        row.push_back({edge, add(1)}); // the letter itself lies above its neighbours' edges
    }
    word.setText("");
    letters_->every(kJumpSeconds, [row, next = size_t(0)]() mutable {
        for (Node* letter : row[next])
            letter->run(jumpBy(kJumpSeconds, {}, kJumpHeight));
        next = (next + 1) % row.size();
    });
}

namespace {

Node* showWait()
{
    const ViewBase* scene = AppBase::getRunningScene();
    if (!scene || !scene->isMatch())
        return Loading::show();
    Cover* opened = Cover::top();
    const bool hasRoom = opened && !opened->isHint() && opened->node().size().width > 0;
    return hasRoom ? WaitingSign::addTo(&opened->node()) : nullptr;
}

struct ShownWait {
    const Ref<Node> view = showWait();
    ~ShownWait() { KW::remove(view); }
};
std::weak_ptr<ShownWait> shownWait_;

} // namespace

Wait::Wait()
{
    std::shared_ptr<ShownWait> shown = shownWait_.lock();
    if (!shown || !shown->view)
        shownWait_ = shown = std::make_shared<ShownWait>();
    view_ = shown;
}

Loading* Wait::shown()
{
    const std::shared_ptr<ShownWait> shown = shownWait_.lock();
    return shown ? dynamic_cast<Loading*>(shown->view.get()) : nullptr;
}

Node* WaitingSign::addTo(const Ref<Node>& view)
{
    if (!view)
        return nullptr;
    Node* sign = view->add<WaitingSign>();
    sign->setPosition(view->size().width / 2, view->size().height / 2);
    return sign;
}

void WaitingSign::onEnter()
{
    constexpr float kScale = 0.5f;
    setCascadesOpacity(true);
    setOpacity(0);
    run(sequence(wait(isLate_ ? 0 : kPatience), fadeIn(kFade)));
    auto* toy = add<Puppet>(Game::current().waiting.toy);
    toy->setScale(kScale);
    toy->play("1", Puppet::Loop::Forever);
}
