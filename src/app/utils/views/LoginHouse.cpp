#include "app/utils/views/LoginHouse.h"

#include "app/Game.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/Layout.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/models/UserData.h"
#include "engine/nodes/NineSlice.h"
#include "engine/nodes/Sheets.h"
#include "engine/nodes/Sprite.h"

#include <algorithm>

namespace {

constexpr float kGap = 12;
constexpr Size kWindow{104, 78};

const Color kRed{255, 0, 0};

std::string pictureOf(const Game& game, const char* part)
{
    return "#login_" + game.name + "_" + part + ".png";
}

float fromMiddle(float column, size_t columns, float pitch)
{
    const float x = (column + 0.5f - float(columns) / 2) * pitch;
    return UserData::isArLanguage() ? -x : x;
}

} // namespace

void LoginHouse::onEnter()
{
    layout_ = add(Layout::loadNode("layout/common/LoginHouse.csb"));
    Games rooms, dormers;
    for (const auto& [id, game] : Game::all())
        if (game.button.place)
            (game.isHere() ? rooms : dormers)[game.button.place] = &game;
    addRooms(rooms);
    addDormers(dormers);
}

void LoginHouse::addRooms(const Games& games)
{
    constexpr float kWidth = 496, kHeight = 216, kUpperFloor = 380;
    const size_t above = games.size() / 2;
    size_t index = 0;
    for (const auto& [place, game] : games) {
        const bool isAbove = index < above;
        const size_t columns = isAbove ? above : games.size() - above;
        const float pitch = (kWidth + kGap) / float(columns);
        const float x = fromMiddle(float(isAbove ? index : index - above), columns, pitch);
        addGame(*game, {layout_->size().width / 2 + x, isAbove ? kUpperFloor : kUpperFloor - kHeight - kGap},
                {pitch - kGap, kHeight});
        ++index;
    }
}

void LoginHouse::addDormers(const Games& games)
{
    constexpr float kPitch = 236, kHeight = 574;
    float column = 0;
    for (const auto& [place, game] : games)
        addGame(*game, {layout_->size().width / 2 + fromMiddle(column++, games.size(), kPitch), kHeight}, kWindow);
}

void LoginHouse::addGame(const Game& game, Vec2 middle, Size size)
{
    const auto addPart = [&](const char* layer, const std::string& layout) {
        Node* node = part(layer).add(Layout::loadNode("layout/common/" + layout + ".csb"));
        node->setSize(size);
        node->setPosition(middle);
        return node;
    };
    const Home home{addPart("rooms", game.isHere() ? "LoginRoom" : "LoginDormer"),
                    addPart("toys", game.isHere() ? "LoginToy" : "LoginLock")};
    home.toy->setName("ck_" + std::to_string(game.button.place));
    showText(*home.toy, "ttf", game.title());
    if (game.isHere()) {
        Sheets::use(*home.toy, game.button.picture);
        for (const char* name : {"room", "dusk"}) {
            auto* picture = home.room->find<Sprite>(name);
            picture->setPicture(pictureOf(game, name));
            picture->setSize(size);
        }
        home.toy->find<Sprite>("toy")->setPicture(pictureOf(game, "toy"));
    }
    homes_[game.id] = home;
    light(game.id, false);
    addClickEventListenerLudo(home.toy, [this, id = game.id] { onTap_(id); });
}

void LoginHouse::choose(int gameId)
{
    if (gameId == chosen_)
        return;
    part("chosen").setVisible(homes_.count(gameId));
    if (homes_.count(chosen_))
        light(chosen_, false);
    if (homes_.count(gameId)) {
        light(gameId, true);
        moveFrame(*homes_.at(gameId).toy);
    }
    chosen_ = gameId;
}

void LoginHouse::light(int gameId, bool isChosen) const
{
    const Game& game = *Game::find(gameId);
    const auto& [room, toy] = homes_.at(gameId);
    toy->find("ttf")->setColor(isChosen ? kRed : Color::white());
    toy->find<NineSlice>("plate")->setPicture(isChosen        ? "#login_plate_chosen.png"
                                              : game.isHere() ? pictureOf(game, "plate")
                                                              : "#login_plate_closed.png");
    if (!game.isHere())
        return;
    constexpr float kSeconds = 0.3f, kHop = 46, kResting = 0.76f, kOutside = 0.99f, kToyRoom = 157, kWidest = 1.6f;
    room->find("dusk")->run(fadeTo(kSeconds, isChosen ? 0 : 255));
    const float scale = std::min(toy->size().width / kToyRoom, 1.0f) * (isChosen ? kOutside : kResting);
    Node& figure = *toy->find("toy");
    Node& shadow = *toy->find("foot");
    shadow.run(scaleTo(kSeconds, isChosen ? std::min(toy->size().width / shadow.size().width, kWidest) : 1));
    figure.run(ease(isChosen ? Ease::BackOut : Ease::SineInOut, scaleTo(kSeconds, scale)));
    if (isChosen)
        figure.run(jumpBy(kSeconds, {}, kHop));
}

void LoginHouse::moveFrame(const Node& room) const
{
    Node& frame = part("chosen");
    const Vec2 from = frame.position(), way = room.position() - from;
    const Size was = frame.size(), wanted = room.size();
    const float seconds = was.width > 0 ? 0.3f : 0.0f; // the first time, the frame appears at once
    frame.stopActions();
    frame.run(ease(Ease::SineInOut, tween(seconds, 0, 1, [=](Node& frame, float progress) {
                       frame.setPosition(from + way * progress);
                       frame.setSize({was.width + (wanted.width - was.width) * progress,
                                      was.height + (wanted.height - was.height) * progress});
                   })));
}
