#include "app/product/ludo/views/hall/LudoCreateOfflineLayer.h"

#include "app/product/ludo/common/LudoEntries.h"
#include "app/product/ludo/model/GameUserOffline.h"
#include "app/product/ludo/views/common/BoardPicture.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/Ink.h"
#include "app/utils/common/SoundType.h"
#include "engine/io/Json.h"
#include "engine/nodes/Sprite.h"
#include "engine/ui/CheckBox.h"
#include "engine/ui/TextField.h"

namespace ludo {

namespace {

constexpr int kRoom = 999999;
/// The colour that the data of a new match names for each person. The board ignores it, and shows the colour of the
/// person's seat.
constexpr const char* kColours[] = {"red", "yellow", "green", "blue"};
constexpr Color kFaded{100, 100, 100};
constexpr float kFadedOpacity = 100;
constexpr float kOfflineCaptionWidth = 560;

} // namespace

void LudoCreateOfflineLayer::onEnter()
{
    open();
    say("ttf_desition", "WANT_TEAM");
    say("ttf_desition_1", "SELECT_VARIATION", kOfflineCaptionWidth);
    say("ttf_desition_2", "CHOOSE_NAME_COLOR", kOfflineCaptionWidth);
    for (int persons = 2; persons <= 4; ++persons) {
        say("ttf_" + std::to_string(persons - 1), std::to_string(persons) + "_P");
        part<CheckBox>("btn_check_" + std::to_string(persons - 1)).onChange = [this, persons](bool) {
            SoundType::LUDO_EFFECT(LudoSound::Checkbox);
            seat(persons);
        };
    }
    part<CheckBox>("btn_check").onChange = [this](bool ticked) {
        SoundType::LUDO_EFFECT(LudoSound::Checkbox);
        team_ = ticked;
        seat(4);
    };
    for (int row = 1; row <= 4; ++row) {
        TextField& name = nameField(row);
        name.setText(GameUserOffline::nameOf(row));
        name.onBegan = [&name, given = name.text()] {
            if (name.text() == given)
                name.selectAll();
        };
        addClickEventListener( // a tap on the pawn or the pen beside the name counts, too
            &part("edit_ttf_bg_" + std::to_string(row)), [&name] { name.beginEditing(); }, "", 1);
    }
    choose(Classic);
    seat(persons_);
}

void LudoCreateOfflineLayer::seat(int persons)
{
    persons_ = persons;
    team_ = team_ && persons == 4;
    part<CheckBox>("btn_check").setTicked(team_);
    for (int other = 2; other <= 4; ++other)
        part<CheckBox>("btn_check_" + std::to_string(other - 1)).setTicked(other == persons);
    for (int row = 3; row <= 4; ++row)
        setActive(row, row <= persons);
    // The pawn beside a name has the colour of that person's seat. If only two people play, they sit opposite.
    for (int row = 1; row <= persons; ++row) {
        const int seat = persons == 2 && row == 2 ? 3 : row;
        part<Sprite>("sign_" + std::to_string(row))
            .setPicture("#ludo_c_pawn_" + BoardPicture::getArt(seat).colour + ".png");
    }
}

void LudoCreateOfflineLayer::setActive(int row, bool active) const
{
    const std::string number = std::to_string(row);
    for (const char* sign : {"sign_", "pen_"})
        part(sign + number).setVisible(active);
    part("edit_ttf_bg_" + number).setOpacity(active ? 255 : kFadedOpacity);
    nameField(row).setTextColor(active ? kInk : kFaded);
}

TextField& LudoCreateOfflineLayer::nameField(int row) const
{
    return part<TextField>("editbox_ttf_" + std::to_string(row));
}

void LudoCreateOfflineLayer::play()
{
    json persons = json::array();
    for (int row = 1; row <= persons_; ++row)
        persons.push_back({{"color", kColours[row - 1]}, {"name", nameField(row).text()}});
    const json match{{"etype", "ludo"}, {"hid", int(PassAndPlay)}, {"isMusic", true},
                     {"isNew", true},   {"room_id", kRoom},        {"model", int(mode_)},
                     {"team", team_},   {"person", persons_},      {"person_config", persons}};
    enterOffline(Json::encode(match));
}

} // namespace ludo
