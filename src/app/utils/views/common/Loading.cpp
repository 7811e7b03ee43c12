#include "app/utils/views/common/Loading.h"

#include "app/Game.h"
#include "app/Globals.h"
#include "app/utils/common/KW.h"
#include "app/utils/config/ClientTexts.h"
#include "engine/layout/Puppet.h"
#include "engine/nodes/Label.h"
#include "engine/scene/Stage.h"

namespace {

constexpr int kLoadingZ = 1000;
constexpr float kTextSize = 24;
constexpr float kJumpSeconds = 0.4f;

} // namespace

Loading* Loading::show(const std::string& text, int zOrder)
{
    Scene* scene = Stage::get().scene();
    return scene ? scene->add(std::make_unique<Loading>(text), zOrder) : nullptr;
}

Loading::Loading(std::string text) : text_(std::move(text)) {}

void Loading::onEnter()
{
    addFigure();
    if (!text_.empty())
        setString(text_);
    else if (LANGUAGE == "en")
        addJumpingLetters();
    else
        setString(clientTexts.get("LOADING")); // Arabic letters hold together
}

void Loading::addFigure()
{
    const Game::Waiting& style = Game::current().waiting;
    auto* figure = add<Puppet>(style.puppet);
    figure->setPosition(size().width / 2, size().height / 2 + style.aboveMiddle);
    figure->play(style.movement, Puppet::Loop::Forever);
}

void Loading::setString(const std::string& text)
{
    showWords(std::make_unique<Label>(text, kTextSize));
}

void Loading::showWords(std::unique_ptr<Node> words)
{
    KW::remove(words_);
    words_ = add(std::move(words));
    words_->setPosition(size().width / 2, size().height / 2 - Game::current().waiting.wordsBelow);
}

void Loading::addJumpingLetters()
{
    showWords(std::make_unique<Node>());
    const std::string letters = clientTexts.get("LOADING");
    std::vector<Node*> row;
    for (size_t i = 0; i < letters.size(); ++i) {
        row.push_back(words_->add<Label>(letters.substr(i, 1), kTextSize));
        row.back()->setPosition(24 * float(i + 1) - 100, 0);
    }
    words_->every(kJumpSeconds, [row, next = size_t(0)]() mutable {
        row[next]->run(jumpBy(kJumpSeconds, {}, 20));
        next = (next + 1) % row.size();
    });
}
