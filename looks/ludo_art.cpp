#include "app/GlobalFun.h"
#include "engine/layout/LayoutFile.h"
#include "engine/nodes/Clip.h"
#include "engine/nodes/ColorLayer.h"
#include "engine/nodes/Label.h"
#include "engine/nodes/Progress.h"
#include "engine/nodes/Sprite.h"
#include "engine/render/Pictures.h"
#include "engine/scene/Stage.h"
#include "looks/Look.h"

#include <algorithm>

namespace {

void loadSheets()
{
    Pictures::loadSheet("common/kit");
    for (const char* sheet : {"ludo_game", "ludo_common", "ludo_game_head"})
        GlobalFun::load(sheet, "resources_sd");
}

void setText(Node& view, const std::string& name, const std::string& text)
{
    view.find<Label>(name)->setText(text);
}

/// A player's picture in the middle of what holds it, cut to the shape of a frame.
void addFace(Node& holder, const std::string& face, const std::string& shape, float scale)
{
    auto* clip = holder.add<Clip>(std::make_unique<Sprite>("#" + shape + ".png"));
    clip->setPosition(holder.size().width / 2, holder.size().height / 2);
    clip->setScale(scale);
    auto* picture = clip->add<Sprite>("icons/" + face + ".png");
    picture->setScale(clip->stencil()->size().width / picture->size().width);
}

/// The match as it stands in its layout, fit to the screen as the scene does it.
struct Match {
    explicit Match(Scene& scene) : view(*(loadSheets(), scene.add(LayoutFile::load("layout/ludo/Scene_Ludo_Game"))))
    {
        const float fit = std::min(1.0f, Stage::get().size().width / 720);
        for (const char* part : {"containt", "head_1", "head_2", "head_3", "head_4"})
            view.find(part)->setScale(fit);
        auto* veil = view.find("bg")->add<ColorLayer>(Color{0, 0, 0, 102});
        veil->setSize(view.find("bg")->size());
        setText(view, "ttf_count", "1,250");
        showPlayer(1, "Layla", "cat");
        showPlayer(2, "سلمان", "fox");
        showPlayer(3, "小明", "panda");
        showPlayer(4, "Abdulrahm…", "lion");
        setText(*view.find("refresh_cont"), "ttf_price", "2");
        view.find("auto")->setVisible(false);
    }

    void showPlayer(int seat, const std::string& name, const std::string& face)
    {
        Node& head = *view.find("head_" + std::to_string(seat));
        setText(head, "name", name);
        addFace(*head.find("btn_head_bg"), face, "ludo_gh_base_bg", 1);
        for (const char* part : {"getout", "team", "side_bar"})
            head.find(part)->setVisible(false);
        head.find("btn_shaizi_bg")->setVisible(seat == 1);
    }

    /// In cells from the middle of the board.
    Sprite* addPiece(const std::string& shape, float column, float row)
    {
        auto* piece = view.find("grid_cont")->add<Sprite>("#" + shape + ".png");
        piece->setPosition(column * 42, row * 42);
        return piece;
    }

    void fillYard(const std::string& shape, float column, float row, int pieces = 4)
    {
        for (int i = 0; i < pieces; ++i)
            addPiece("big_" + shape, column + (i % 2 ? 1 : -1) * 36 / 42.0f, row + (i < 2 ? 1 : -1) * 36 / 42.0f);
    }

    void showDie(int seat, int value)
    {
        Node& head = *view.find("head_" + std::to_string(seat));
        head.find("btn_shaizi_bg")->setVisible(true);
        head.find("icon_shaizi_cont")->add<Sprite>("#dice" + std::to_string(value) + ".png");
    }

    void showTurn(int seat, float percent)
    {
        static const char* const colors[] = {"yellow", "blue", "red", "green"};
        Node* ring = view.find("head_" + std::to_string(seat))->find("btn_head_bg_win");
        auto* time =
            ring->add<Progress>("#ludo_gh_" + std::string(colors[seat - 1]) + ".png", Progress::Kind::CounterClockwise);
        time->setPosition(ring->size().width / 2, ring->size().height / 2 + 2);
        time->setPercent(percent);
    }

    Node& view;
};

} // namespace

LOOK(ludo_start, "ludo/art/start")
{
    Match match(scene);
    match.fillYard("diom", -4.5f, -4.5f);
    match.fillYard("gem", -4.5f, 4.5f);
    match.fillYard("star", 4.5f, 4.5f);
    match.fillYard("rect", 4.5f, -4.5f);
    match.showDie(1, 0);
    match.showTurn(1, 80);
    match.view.find("head_1")->find("side_bar")->setVisible(true);
}

LOOK(ludo_middle, "ludo/art/middle")
{
    Match match(scene);
    match.fillYard("diom", -4.5f, -4.5f, 1);
    match.fillYard("gem", -4.5f, 4.5f, 3);
    match.fillYard("star", 4.5f, 4.5f, 2);
    match.fillYard("rect", 4.5f, -4.5f, 2);
    match.addPiece("small_diom", 0, -4);
    match.addPiece("small_diom", -1, -6);
    match.addPiece("small_diom", 1, 3);
    match.addPiece("small_gem", -5, -1);
    match.addPiece("small_star", 5, 1);
    match.addPiece("small_star", 0, 4);
    match.addPiece("small_rect", 7, 0);
    match.addPiece("small_rect", -1, 2);
    match.showDie(1, 5);
    match.showDie(3, 6);
    match.showTurn(3, 45);
    Node& seat = *match.view.find("head_3");
    seat.find("name")->setVisible(false);
    for (int place = 0; place < 3; ++place)
        seat.find("shaizi_cont")
            ->add<Sprite>(place < 2 ? "#dice6.png" : "#dice3.png")
            ->setPosition(-50 - 90 * place, 0);
}
