#include "app/utils/views/lobby/PrizeBox.h"

#include "app/utils/common/Clicks.h"
#include "app/utils/common/Layout.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/views/lobby/LobbyStyle.h"
#include "engine/layout/Puppet.h"
#include "engine/nodes/Label.h"
#include "engine/nodes/Sprite.h"

std::function<void(Node& place)> Prize::picture(const std::string& name)
{
    return [name](Node& place) { place.add<Sprite>("#prize_" + name + ".png"); };
}

void PrizeBox::onEnter()
{
    constexpr float kNameWidth = 400;
    layout_ = add(Layout::loadLayer("layout/lobby/PrizeBox.csb"));
    auto* box = part("box").add<Puppet>(LobbyStyle::current().layouts + "/animate/PrizeBox");
    prize_.show(*box->find("prize"));
    box->find("coins")->setVisible(prize_.isGold);
    box->find("streamers")->setVisible(!prize_.isGold);
    if (moves_)
        openBox(*box);
    showText(part("ribbon"), "ttf", prize_.name, kNameWidth);
    addButtons();
}

void PrizeBox::openBox(Puppet& box) const
{
    box.play("open");
    box.play("shine", Puppet::Loop::AsWritten, 1);
    constexpr float kSeconds = 0.3f;
    part("ribbon").setScale(0);
    part("ribbon").run(sequence(wait(kOpened - 2 * kSeconds), ease(Ease::BackOut, scaleTo(kSeconds, 1))));
}

void PrizeBox::thank(const std::string& text) const
{
    constexpr float kRoom = 24, kWidth = 520;
    part("stage").setPosition(0, kRoom);
    showText(*this, "thanks", text, kWidth);
}

void PrizeBox::addButtons()
{
    constexpr float kConfirmWidth = 210, kShareWidth = 130;
    Node &confirm = part("btn_confirm"), &share = part("btn_share");
    share.setVisible(!prize_.share.empty());
    if (prize_.share.empty())
        standAlone(confirm);
    showText(confirm, "ttf", prize_.confirm, kConfirmWidth);
    showText(share, "ttf", prize_.share, kShareWidth);
    addClickEventListener(&confirm, [this] { onConfirm(); });
    addClickEventListener(&share, [this] { onShare(); });
}

void PrizeBox::standAlone(Node& button) const
{
    constexpr float kMore = 76, kTextSize = 52;
    for (Node* node : {&button, &part("glow")}) {
        node->setPosition(part("foot").size().width / 2, node->position().y);
        node->setSize({node->size().width + kMore, node->size().height});
    }
    button.find<Label>("ttf")->setTextSize(kTextSize);
}

void PrizeBox::onConfirm()
{
    remove();
    onClickHandle(1);
}
