#include "app/utils/views/common/AlertBox.h"

#include "app/GameIds.h"
#include "app/Platform.h"
#include "app/utils/common/LabelTTF.h"
#include "engine/nodes/NineSlice.h"

namespace {

constexpr Size kBox{640, 480};
constexpr Size kButton{236, 116};
constexpr Color kInk{61, 42, 120};

std::string panelPicture()
{
    switch (Platform::gameId) {
    case GAME_YAHTZEE_ID: return "#kit_panel_yahtzee.png";
    case GAME_BALOOT_ID: return "#kit_panel_baloot.png";
    case GAME_GUESS_ID: return "#kit_panel_guess.png";
    case GAME_SPY_ID: return "#kit_panel_spy.png";
    default: return "#kit_panel_ludo.png";
    }
}

Node* addPicture(Node& parent, const std::string& picture, Vec2 middle, Size size)
{
    auto* added = parent.add<NineSlice>(picture);
    added->setSize(size);
    added->setPosition(middle);
    return added;
}

Label* addText(Node& parent, const std::string& name, Vec2 middle, float size)
{
    auto* label = parent.add<LabelTTF>("", size);
    label->setName(name);
    label->setPosition(middle);
    label->setAlign(HAlign::Centre);
    return label;
}

/// White letters with an outline in the colour of what they stand on.
void addCaption(Node& parent, const std::string& name, float y, float size, Color edge)
{
    addText(parent, name, {parent.size().width / 2, y}, size)->setOutline(edge, 4);
}

} // namespace

std::unique_ptr<Node> makeAlertBox()
{
    Pictures::loadSheet("common/kit");
    auto box = std::make_unique<NineSlice>(panelPicture());
    box->setName("bg");
    box->setSize(kBox);
    const float middle = kBox.width / 2;

    addPicture(*box, "#kit_paper.png", {middle, 232}, {kBox.width - 56, 364});
    Node* ribbon = addPicture(*box, "#kit_ribbon.png", {middle, kBox.height - 22}, {500, 116});
    ribbon->setName("title");
    addCaption(*ribbon, "title_text", 64, 44, {184, 107, 0});

    Label* content = addText(*box, "ttf_content", {middle, 250}, 32);
    content->setBox({kBox.width - 120, 240});
    content->setColor(kInk);

    Node* cancel = addPicture(*box, "#kit_btn_red.png", {middle - 126, 62}, kButton);
    cancel->setName("btn_cancel");
    addCaption(*cancel, "ttf", 62, 36, {163, 20, 44});
    Node* sure = addPicture(*box, "#kit_btn_green.png", {middle + 126, 62}, kButton);
    sure->setName("btn_sure");
    addCaption(*sure, "ttf", 62, 36, {15, 122, 59});
    return box;
}
