#include "app/product/ludo/config/LudoConfigHelp.h"
#include "app/utils/common/LanguageHandles.h"
#include "engine/layout/LayoutFile.h"
#include "engine/layout/Puppet.h"
#include "engine/nodes/Clip.h"
#include "engine/nodes/ColorLayer.h"
#include "engine/nodes/Label.h"
#include "engine/nodes/Progress.h"
#include "engine/nodes/Sprite.h"
#include "engine/scene/Stage.h"
#include "looks/Look.h"

#include <algorithm>

namespace {

void setText(Node& view, const std::string& name, const std::string& text)
{
    view.find<Label>(name)->setText(text);
}

void addFace(Node& holder, const std::string& face, const std::string& shape, float scale)
{
    auto* clip = holder.add<Clip>(std::make_unique<Sprite>("#" + shape + ".png"));
    clip->setPosition(holder.size().width / 2, holder.size().height / 2);
    clip->setScale(scale);
    auto* picture = clip->add<Sprite>("icons/" + face + ".png");
    picture->setScale(clip->stencil()->size().width / picture->size().width);
}

void say(Node& view, const std::vector<std::pair<std::string, std::string>>& texts)
{
    for (const auto& [name, key] : texts)
        GlobalLoadLanguageHandle(view.find(name), key, false, true);
}

Node& addLayout(Node& parent, const std::string& name)
{
    return *parent.add(LayoutFile::load("layout/ludo/" + name));
}

struct Match {
    explicit Match(Scene& scene) : view(*scene.add(LayoutFile::load("layout/ludo/Scene_Ludo_Game")))
    {
        const float fit = std::min(1.0f, Stage::get().size().width / 720);
        for (const char* part : {"containt", "head_1", "head_2", "head_3", "head_4"})
            view.find(part)->setScale(fit);
        setText(view, "ttf_count", "1,250");
        say(*view.find("btn_win"), {{"ttf", "WIN"}});
        say(*view.find("btn_info"), {{"ttf", "INFO_S"}});
        say(*view.find("btn_chat"), {{"ttf", "CHAT"}});
        say(*view.find("btn_emoji"), {{"ttf", "TAUNT"}});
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
        for (const char* part : {"getout", "team", "side_bar", "light"})
            head.find(part)->setVisible(false);
        head.find("btn_shaizi_bg")->setVisible(seat == 1);
    }

    /// Adds a piece. `column` and `row` count the cells from the middle of the board.
    Sprite* addPiece(const std::string& shape, float column, float row)
    {
        view.find("grid_cont")->add<Sprite>("#piece_shadow.png")->setPosition(column * 42 + 2, row * 42 - 16);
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
        head.find("icon_shaizi_cont")->add<Sprite>(value ? "#dicetop" + std::to_string(value) + ".png" : "#dice0.png");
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

LOOK(ludo_undo, "ludo/art/undo")
{
    Match match(scene);
    Node& panel = *match.view.find("pop_up_refresh");
    panel.setVisible(true);
    say(panel, {{"ttf_title", "UNDO_DICE_ROLL"},
                {"ttf_msg", "UNDO_ROLL_MSG"},
                {"ttf_undo_left", "UNDO_LEFT"},
                {"ttf_undo_on", "UNDO_ON"}});
    setText(panel, "ttf_count", "4");
    Node& seat = *match.view.find("head_1");
    seat.find("auto")->setVisible(true);
    say(*seat.find("auto"), {{"ttf", "AUTO"}});
    for (int left : {2, 4}) {
        Node& other = *match.view.find("head_" + std::to_string(left));
        other.find("getout")->setVisible(true);
        say(*other.find("getout"), {{"ttf", "LEFT"}});
        other.find("team")->setVisible(true);
        setText(*other.find("team"), "ttf", left == 2 ? "A" : "B");
    }
}

LOOK(ludo_picker, "ludo/art/picker")
{
    Match match(scene);
    Node& picker = addLayout(match.view, "Node_Select_Card");
    picker.setPosition(match.view.size().width / 2, 400);
    for (int i = 0; i < 2; ++i) {
        Node& value = addLayout(*picker.find("bg"), "Node_Select_Grid");
        value.setPosition(53 + 97 * float(i), 60);
        setText(value, "ttf", i ? "3" : "6");
    }
    Node& tip = addLayout(match.view, "Node_Ludo_Offline_Tip");
    say(tip, {{"Text_1", "TIPS_REMOVE_PLAYER"}});
    Node& autoTip = addLayout(match.view, "Node_Ludo_Auto_Tip");
    autoTip.setPosition(match.view.size().width / 2, match.view.size().height * 0.9f);
    say(autoTip, {{"ttf", "PLAYER_TO_BOT_MSG"}});
}

LOOK(ludo_private, "ludo/art/private")
{
    Match match(scene);
    Node& panel = *addLayout(match.view, "Layer_Ludo_Private_Room_Tip").find("tip_bg");
    say(panel, {{"text_room", "TABLE_CODE"}, {"text_msg", "TEAM_UP_GAME_NOTICE"}, {"btn_start", "START_GAME"}});
    setText(panel, "text_code", "104729");
    match.view.find("head_3")->find("btn_head_bg")->add<Sprite>("#icon_invite.png")->setPosition(57, 57);
}

LOOK(ludo_bubbles, "ludo/art/bubbles")
{
    Match match(scene);
    for (int seat = 1; seat <= 4; ++seat) {
        Node& bubble = *match.view.find("chat_node_0" + std::to_string(seat));
        bubble.setVisible(true);
        for (const char* part : {"voice", "voice_time"})
            bubble.find(part)->setVisible(false);
        say(bubble, {{"chat_ttf", seat % 2 ? "GOOD_GAME" : "HELLO"}});
    }
}

LOOK(ludo_light, "ludo/art/light")
{
    Match match(scene);
    const std::tuple<const char*, const char*, float, float> pieces[] = {{"diom", "huangqifla", -4.5f, -4.5f},
                                                                         {"gem", "lanqi", -4.5f, 4.5f},
                                                                         {"star", "hongqi", 4.5f, 4.5f},
                                                                         {"rect", "lvqi", 4.5f, -4.5f}};
    for (const auto& [shape, light, column, row] : pieces)
        for (float step : {-36 / 42.0f, 36 / 42.0f}) {
            auto* puppet = match.view.find("grid_cont")->add<Puppet>(std::string("animate/ludo/ludo_") + light);
            puppet->setPosition((column + step) * 42, row * 42);
            puppet->play(1);
            match.addPiece(std::string("big_") + shape, column + step, row);
        }
}

LOOK(ludo_effects, "ludo/art/effects")
{
    Match match(scene);
    scene.add<ColorLayer>(Color::black(), 120);
    constexpr std::tuple<const char*, int, float> kEffects[] = {{"ludo_anim_kill_qizi", 1, 0.75f},
                                                                {"ludo_anim_kill_qizi", 2, 0.45f},
                                                                {"ludo_anim_firework_12", 1, 1.2f},
                                                                {"ludo_anim_firework", 1, 1.2f}};
    float y = 1150;
    for (const auto& [name, movement, seconds] : kEffects) {
        for (int i = 0; i < 6; ++i) {
            auto* puppet = scene.add<Puppet>(std::string("animate/ludo/") + name);
            puppet->setPosition(125 + 235 * float(i % 3), y - 150 * float(i / 3));
            puppet->setScale(0.55f);
            puppet->play(movement);
            puppet->run(sequence(wait(seconds * float(i + 1) / 6.5f), call([=] { puppet->setSpeed(0); })));
        }
        y -= 310;
    }
}
