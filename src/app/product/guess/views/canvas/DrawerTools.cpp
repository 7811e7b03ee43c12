#include "app/product/guess/views/canvas/DrawerTools.h"

#include "app/MyApp.h"
#include "app/product/guess/config/GuessConfigHelp.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/KW.h"
#include "app/utils/views/common/AlertView.h"
#include "engine/nodes/Label.h"
#include "engine/nodes/Sprite.h"

#include <cmath>

namespace guess {

namespace {

/// The ids of the colours that the drawer has at hand as crayons.
constexpr int kCrayons[] = {4, 7, 5, 1};
constexpr float kAway = 67, kAtHand = 45;
constexpr int kPickerZ = 60;
constexpr float kPanelShadow = 25;

template <class Rows> std::vector<ToolPicker::Choice> colorsOf(const Rows& rows)
{
    std::vector<ToolPicker::Choice> choices;
    for (const auto& row : rows)
        choices.push_back({row.id, row.icon});
    return choices;
}

std::vector<ToolPicker::Choice> sizesOf(const std::vector<PenConfig>& rows)
{
    std::vector<ToolPicker::Choice> choices;
    for (const PenConfig& row : rows) {
        const bool isClear = row.value == 0;
        choices.push_back(
            {row.id, row.icon, isClear ? GuessConfigHelp::getTip("GUESS_CLEAR") : std::to_string(row.id), isClear});
    }
    return choices;
}

} // namespace

void DrawerTools::onEnter()
{
    const auto onClick = [this](const std::string& name, std::function<void()> callback) {
        addClickEventListener(layout_.find(name), std::move(callback));
    };
    onClick("btn_huabi", [this] { choosePen(); });
    onClick("btn_color", [this] { chooseColor(); });
    onClick("btn_floor", [this] { choosePage(); });
    onClick("btn_eraser", [this] { chooseEraser(); });
    onClick("btn_rewoke", [this] { room_.undo(); });
    onClick("btn_revoke", [this] { room_.redo(); });
    for (int i = 0; i < 4; ++i)
        onClick("btn_pen_color" + std::to_string(i + 1), [this, color = kCrayons[i]] { takePen(color); });
    refresh();
    every(0, [this] {
        if (std::exchange(undoable_, room_.picture.undoable()) != room_.picture.undoable())
            showSteps("btn_rewoke", undoable_);
        if (std::exchange(redoable_, room_.picture.redoable()) != room_.picture.redoable())
            showSteps("btn_revoke", redoable_);
    });
}

void DrawerTools::setShown(bool shown)
{
    layout_.find("btn_node")->setVisible(shown);
    layout_.find("btn_pen_shortcut")->setVisible(shown);
    if (shown)
        return refresh();
    KW::remove(picker_);
    KW::remove(question_);
}

void DrawerTools::open(std::vector<ToolPicker::Choice> choices, int chosen, std::function<void(int)> onChosen)
{
    KW::remove(picker_);
    refresh();
    const Node& tools = *layout_.find("btn_node");
    const float bottom = tools.toScreen({0, tools.size().height - kPanelShadow}).y;
    picker_ = AppBase::getRunningScene()->add(
        std::make_unique<ToolPicker>(bottom, std::move(choices), chosen, whileAlive(this, std::move(onChosen))),
        kPickerZ);
}

void DrawerTools::choosePen()
{
    room_.pencil.takePen(room_.pencil.pen());
    open(sizesOf(GuessConfigHelp::getPenConfig()), room_.pencil.pen(), [this](int pen) {
        room_.pencil.takePen(pen);
        refresh();
    });
}

void DrawerTools::chooseColor()
{
    room_.pencil.takePen(room_.pencil.pen());
    open(colorsOf(GuessConfigHelp::getPenColorConfig()), room_.pencil.color(), [this](int color) { takePen(color); });
}

void DrawerTools::choosePage()
{
    std::vector<PaletteColorConfig> pages;
    for (const PaletteColorConfig* page : GuessConfigHelp::getPaletteColorConfig(false))
        pages.push_back(*page);
    open(colorsOf(pages), room_.picture.page(), [this](int page) { room_.pencil.changePage(page); });
}

void DrawerTools::chooseEraser()
{
    room_.pencil.takeEraser(room_.pencil.eraser());
    open(sizesOf(GuessConfigHelp::getEraserConfig()), room_.pencil.eraser(), [this](int eraser) {
        if (GuessConfigHelp::getEraserConfigById(eraser)->value == 0)
            return askToClear();
        room_.pencil.takeEraser(eraser);
        refresh();
    });
}

void DrawerTools::takePen(int color)
{
    room_.pencil.takeColor(color);
    refresh();
}

void DrawerTools::askToClear()
{
    const auto clear = whileAlive(this, [this] {
        room_.pencil.clear();
        room_.pencil.takePen(room_.pencil.pen());
        refresh();
    });
    question_ =
        AlertView::show({GuessConfigHelp::getTip("ALERT_PROMPT"), GuessConfigHelp::getTip("GUESS_DRAW_CLEAR"), clear},
                        AlertView::Question);
}

void DrawerTools::refresh()
{
    const Pencil& pencil = room_.pencil;
    const Node &pen = *layout_.find("btn_huabi"), &eraser = *layout_.find("btn_eraser");
    pen.find("selected")->setVisible(!pencil.isErasing());
    eraser.find("selected")->setVisible(pencil.isErasing());
    pen.find<Label>("text_num")->setText(std::to_string(pencil.pen()));
    eraser.find<Label>("text_num")->setText(std::to_string(pencil.eraser()));
    if (const PenColorConfig* color = GuessConfigHelp::getPenColorConfigById(pencil.color()))
        layout_.find<Sprite>("img_sign")->setPicture("#" + color->sign_icon + ".png");
    for (int i = 0; i < 4; ++i) {
        Node& crayon = *layout_.find("btn_pen_color" + std::to_string(i + 1));
        const float distance = kCrayons[i] == pencil.color() && !pencil.isErasing() ? kAtHand : kAway;
        crayon.setPosition(std::copysign(distance, crayon.position().x), crayon.position().y);
    }
}

void DrawerTools::showSteps(const char* button, int steps)
{
    Node* node = layout_.find(button);
    allowClick(*node, steps > 0);
    node->find<Label>("text_num")->setText(std::to_string(steps));
}

} // namespace guess
