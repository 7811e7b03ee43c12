#include "app/product/spy/views/result/Outcome.h"

#include "app/product/spy/config/SpyConfigHelp.h"
#include "app/utils/common/Avatars.h"
#include "app/utils/common/Placeholders.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/models/UserData.h"
#include "engine/nodes/Label.h"
#include "engine/nodes/Sprite.h"

namespace spy {

namespace {

constexpr int kCivilians = 6, kSecondSpy = 8;
/// Half the distance between two civilians' faces.
constexpr float kHalfPitch = 56;

} // namespace

Outcome::Outcome(const GameUser& room, const Result& result)
    : result_(result),
      guessed_(room.guessed),
      deserter_(deserterOf(room, result.spies.players)),
      own_(room.playerId),
      isSpy_(Ballot::contains(result.spies.players, room.playerId)),
      spies_(peopleOf(room, result.spies.players)),
      civilians_(peopleOf(room, result.civilians.players))
{
}

std::vector<Outcome::Person> Outcome::peopleOf(const GameUser& room, const Players& players)
{
    std::vector<Person> people;
    for (long long id : players) {
        Person& person = people.emplace_back(Person{id, "", 0});
        if (const BasePlayer* player = room.whoPlayed(id))
            person = {id, player->getIcon(), player->seatId};
    }
    return people;
}

std::string Outcome::deserterOf(const GameUser& room, const Players& players)
{
    for (long long id : players)
        if (const auto* player = dynamic_cast<const PlayerInfo*>(room.whoPlayed(id));
            player && !player->isOut && !room.isSeated(id))
            return player->nickname;
    return "";
}

std::string Outcome::gold() const
{
    return (hasWon() ? "+ " : "") + std::to_string(result_.gold);
}

std::string Outcome::reason() const
{
    const auto& tip = SpyConfigHelp::getTip;
    if (result_.winner == Spy && !guessed_.empty())
        return fillMarkers(tip("AUTO_SPY_GUESS_SUCCESS"), {{"value", guessed_}});
    if (result_.winner == Civilian && !deserter_.empty())
        return fillMarkers(tip("AUTO_GET_AWAY"), {{"value", ownWay(deserter_)}});
    return tip(result_.winner == Spy ? "AUTO_SPY_RULE_ITEM12" : "AUTO_SPY_RULE_ITEM11");
}

void Outcome::show(const Node& layout) const
{
    constexpr float kTitleWidth = 250, kWordWidth = 270;
    const auto& tip = SpyConfigHelp::getTip;
    layout.find<Sprite>("bg_title_win")
        ->setPicture(std::string("#spy_result_") + (isSpy_ ? "spy" : "civilian") +
                     (hasWon() ? "_win.png" : "_lose.png"));
    showText(layout, "ttf_wodi_ci_title", tip("SPY_SPY_WORD"), kTitleWidth);
    showText(layout, "ttf_pingmin_ci_title", tip("SPY_CIVILINE_WORD"), kTitleWidth);
    showText(layout, "ttf_wodi_ci", result_.spies.word, kWordWidth);
    showText(layout, "ttf_pingmin_ci", result_.civilians.word, kWordWidth);

    const auto place = [&](int number) { return layout.find("icon_bg" + std::to_string(number)); };
    if (!spies_.empty())
        showPerson(*place(1), spies_[0]);
    place(kSecondSpy)->setVisible(spies_.size() > 1);
    if (spies_.size() > 1)
        showPerson(*place(kSecondSpy), spies_[1]);
    for (int i = 0; i < kCivilians; ++i) {
        Node& head = *place(i + 2);
        head.setVisible(size_t(i) < civilians_.size());
        if (head.visible())
            showPerson(head, civilians_[size_t(i)]);
    }
    Node& row = *layout.find("civilians");
    const float onward = UserData::isArLanguage() ? -kHalfPitch : kHalfPitch;
    row.setPosition(row.position() +
                    Vec2{onward * float(kCivilians - std::min(int(civilians_.size()), kCivilians)), 0});
}

void Outcome::showPerson(Node& head, const Person& person) const
{
    const bool isMine = person.id == own_;
    constexpr float kFace = 84;
    GlobalLoadHeadHandle(head.find("node"), person.id, person.icon, kFace);
    auto* badge = head.find<Sprite>("player_index_bg");
    badge->setVisible(person.seat > 0); // the seat is 0 for somebody who left before the player came
    badge->setPicture(isMine ? "#spy_result_winner_index.png" : "#spy_result_loser_index.png");
    auto* number = badge->find<Label>("ttf_index");
    number->setText(std::to_string(person.seat));
    number->setColor(isMine ? Color::white() : Color{255, 203, 85});
}

} // namespace spy
