#include "app/product/guess/views/match/WordPanel.h"

#include "app/product/guess/config/GuessConfigHelp.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/Effects.h"
#include "app/utils/common/LanguageHandles.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/common/TextTools.h"
#include "app/utils/event/GameEvent.h"
#include "app/utils/views/common/PlayerSlot.h"
#include "engine/nodes/Label.h"
#include "engine/nodes/Sprite.h"
#include "engine/scene/TouchDispatcher.h"

namespace guess {

namespace {

constexpr int kWords = 4;
constexpr int kLongestDrawer = 10; // where the drawer's name is cut, for tab_cutText()
constexpr float kWordShare = 0.36f;

std::string crayon(int number)
{
    return "ci_bg" + std::to_string(number);
}

} // namespace

void WordPanel::onEnter()
{
    std::vector<Node*> buttons;
    const auto onClick = [this, &buttons](const std::string& name, std::function<void()> ask) {
        Node* button = own().find(name);
        buttons.push_back(button);
        addClickEventListener(button, [this, button, ask] {
            if (!room_.mayChoose())
                return;
            tapped_ = button;
            ask();
        });
    };
    for (int i = 0; i < kWords; ++i)
        onClick(crayon(i + 1), [this, i = size_t(i)] {
            if (i < room_.offer.words.size())
                room_.chooseWord(room_.offer.words[i]);
        });
    onClick("btn_refresh", [this] { room_.ask(OtherWords()); });
    every(0, [this, buttons] {
        const bool isChosen = room_.awaits<ChooseWord, OtherWords>();
        for (Node* button : buttons)
            darkNode(button, isChosen && button != tapped_);
    });
    const auto showTexts = [this] {
        showText(own(), "text_title", GuessConfigHelp::getTip("GUESS_CI_TITLE"), own().size().width * 0.7f);
        showText(own(), "text_refresh", GuessConfigHelp::getTip("GUESS_REFRESH"));
        showText(own(), "text_free", GuessConfigHelp::getTip("GUESS_FREE"));
        showText(others(), "text_xc", GuessConfigHelp::getTip("GUESS_XUANCI"));
    };
    GameEvent::addEventListener(GameEvent::EVENT_CHANGE_LANGUAGE, *this, [=](const Event&) { showTexts(); });
    showTexts();
    hide();
}

void WordPanel::showOffer()
{
    hide();
    own().setVisible(true);
    TouchDispatcher::viewChanged(); // a double tap must not choose one of the new words
    for (int i = 0; i < kWords; ++i) {
        Node& word = *own().find(crayon(i + 1));
        word.setVisible(size_t(i) < room_.offer.words.size());
        if (!word.visible())
            continue;
        auto* text = word.find<Label>("text_ci");
        text->setFont(GlobalGetFont());
        text->setText(room_.offer.words[size_t(i)].text);
        text->fit(word.size().width * kWordShare);
    }
    own().find("free_bg")->setVisible(room_.offer.refresh_num == 0);
    own().find("node_cost")->setVisible(room_.offer.refresh_num > 0);
    own().find("btn_refresh")->needsPause = room_.offer.refresh_num > 0;
}

void WordPanel::showDrawer()
{
    hide();
    const PlayerInfo* drawer = room_.getDrawer();
    if (!drawer)
        return;
    others().setVisible(true);
    auto* name = others().find<Label>("text_name");
    name->setFont("");
    name->setText(tab_cutText(drawer->nickname, kLongestDrawer));
    showPlayerInSlot(*others().find("player_bg"), drawer->playerId, drawer->getIcon());
}

void WordPanel::hide()
{
    own().setVisible(false);
    others().setVisible(false);
}

} // namespace guess
