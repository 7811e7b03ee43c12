#include "app/product/spy/views/match/Panels.h"

#include "app/product/spy/config/SpyConfigHelp.h"
#include "app/product/spy/model/GameUser.h"
#include "app/product/spy/model/RoomMessages.h"
#include "app/utils/common/Avatars.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/Effects.h"
#include "app/utils/common/KW.h"
#include "app/utils/common/Layout.h"
#include "app/utils/common/Placeholders.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/models/BasePlayer.h"
#include "app/utils/models/UserData.h"
#include "app/utils/views/common/Stamp.h"
#include "engine/layout/Puppet.h"
#include "engine/nodes/Label.h"
#include "engine/nodes/NineSlice.h"
#include "engine/nodes/Sprite.h"
#include "engine/scene/Places.h"
#include "engine/scene/Stage.h"

#include <algorithm>
#include <cctype>

namespace spy {

namespace {

constexpr int kPanelZ = 101, kWordZ = 100, kTieZ = 90;
constexpr float kPop = 0.2f;
constexpr float kBannerWidth = 480, kRibbonWidth = 400;
constexpr float kSeats = 112; // margin on either side, for the seats
constexpr float kCaughtFace = 150;

std::string fill(const char* key, const std::string& value)
{
    return fillMarkers(SpyConfigHelp::getTip(key), {{"value", value}});
}

Node* addBanner(Node& parent, const char* layout, float margin = 10)
{
    constexpr float kAboveMiddle = 100;
    Node* banner = parent.add(Layout::loadNode(layout));
    banner->setPosition(0, 0);
    parent.fitToScreen([&parent, banner, margin] {
        const Size screen = Stage::get().size();
        parent.setPosition(screen.width / 2, screen.height / 2 + kAboveMiddle);
        parent.setScale(std::min(1.0f, (screen.width - 2 * margin) / banner->size().width));
    });
    return banner;
}

void announce(Node& root, Node& panel, float seconds, OnGone onGone)
{
    panel.setScale(0);
    panel.run(sequence(scaleTo(kPop, 1), wait(seconds), scaleTo(kPop, 0), call([&root, onGone = std::move(onGone)] {
                           root.remove();
                           if (onGone)
                               onGone();
                       })));
}

void addFace(Node& place, const BasePlayer* player, float size)
{
    if (player)
        GlobalLoadHeadHandle(&place, player->playerId, player->getIcon(), size);
}

std::string seatOf(const BasePlayer* player)
{
    return std::to_string(player ? player->seatId : 0);
}

} // namespace

Node* announceWord(Node& scene, const char* layout, float seconds, OnGone onGone)
{
    Node* word = scene.add(std::make_unique<Node>(), kWordZ);
    announce(*word, *addBanner(*word, layout, kSeats), seconds, std::move(onGone));
    return word;
}

Node* announceRound(Node& scene, int round, OnGone onGone)
{
    Node* notice = scene.add(std::make_unique<Node>(), kPanelZ);
    Node* banner = addBanner(*notice, "layout/spy/Layer_Spy_Description.csb");
    showText(*banner, "title_ttf", fill("SPY_LOUND", std::to_string(round)), kBannerWidth);
    showText(*banner, "ttf", SpyConfigHelp::getTip("SPY_PLAYER_DESCRIPT"), kBannerWidth);
    announce(*notice, *banner, 1.3f, std::move(onGone));
    return notice;
}

Node* announceOut(Node& scene, const BasePlayer* player, int role, bool isNews, OnGone onGone)
{
    const bool isCivilian = role == Civilian;
    Node* notice = scene.add(Layout::loadPopup(isCivilian ? "layout/spy/Layer_Spy_Description_Civilians.csb"
                                                          : "layout/spy/Layer_Spy_Description_spy.csb"),
                             kPanelZ);
    constexpr float kRoleWidth = 290;
    addFace(*notice->find("icon")->find("node"), player, kCaughtFace);
    std::string verdict = SpyConfigHelp::getTip(isCivilian ? "SPY_CIVILIAN" : "SPY_UNDER_COVER");
    std::transform(verdict.begin(), verdict.end(), verdict.begin(),
                   [](unsigned char letter) { return char(std::toupper(letter)); }); // other scripts stay as they are
    showText(*notice, "role", verdict, kRoleWidth);
    showText(*notice, "ttf", fill(isCivilian ? "SPY_HAO_PLAYER_CIVILINE" : "SPY_HAO_PLAYER_SPY", seatOf(player)),
             kRibbonWidth);
    if (isNews)
        stamp(*notice->find("verdict"), kSilence);
    if (isNews && !isCivilian)
        stamp(*notice->find("hat"), kSilence);
    announce(*notice, *notice->find("bg"), 1.8f, std::move(onGone));
    return notice;
}

Node* announceEqualVotes(Node& scene, OnGone onGone)
{
    return announceWord(scene, "layout/spy/Node_Spy_SameVote.csb", 1, std::move(onGone));
}

Node* showGuesser(Node& table, const GameUser& room)
{
    constexpr float kDots = 0.45f;
    const int role = room.knownRole();
    Node* view = table.add<Node>();
    Node* guesser = addBanner(*view, "layout/spy/Guesser.csb", kSeats);
    addFace(*guesser->find("node"), room.whoPlayed(room.guesser), kCaughtFace);
    showText(*guesser, "ttf",
             SpyConfigHelp::getTip(role == Spy        ? "SPY_LAST_CHANCE_SPY"
                                   : role == Civilian ? "SPY_LAST_CHANCE_CIVILIAN"
                                                      : "SPY_LAST_CHANCE"));
    auto* dots = guesser->find("dots")->add<Puppet>("spy/animate/point/point.ExportJson");
    dots->setScale(kDots);
    dots->play(1);
    guesser->setScale(0);
    guesser->run(scaleTo(kPop, 1));
    return view;
}

Node* announceGuess(Node& scene, const GameUser& room, const Guess& guess, OnGone onGone)
{
    constexpr float kRead = 2, kSuspense = 0.5f, kWordWidth = 290;
    constexpr Color kGood{27, 143, 90}, kBad{212, 42, 69}, kUnknown{61, 42, 120};
    const std::string verdict = guess.word.empty() ? "Quit" : guess.isRight ? "Win" : "Failure";
    const int role = room.knownRole();
    Node* notice =
        announceWord(scene, ("layout/spy/Node_Spy_Guessing_" + verdict + ".csb").c_str(), kRead, std::move(onGone));
    addFace(*notice->find("node"), room.whoPlayed(room.guesser), kCaughtFace);
    showText(*notice, "said", guess.word, kWordWidth);
    Node& mark = *notice->find("show_word");
    mark.setColor(role == Unknown ? kUnknown : (role == Spy) == (verdict == "Win") ? kGood : kBad);
    stamp(mark, kSuspense);
    if (!room.isVoiceRoom() && room.guesser != room.playerId)
        notice->children().front()->setScale(1); // follows showGuesser without a gap
    return notice;
}

Node* announceTie(Node& scene, const std::vector<const BasePlayer*>& players, OnGone onGone)
{
    constexpr float kCome = 0.5f, kStay = 0.5f, kGo = 0.3f, kAboveShadow = 4, kBelow = 130, kRibbonEnds = 140;
    constexpr float kPitch = 170;
    const Size screen = Stage::get().size();
    const Vec2 middle{screen.width / 2, screen.height / 2};
    Node* tie = scene.add(std::make_unique<Node>(), kTieZ);
    std::string seats;
    for (size_t i = 0; i < players.size(); ++i) {
        const std::string seat = seatOf(players[i]);
        seats += (i ? " · " : "") + seat;
        auto* plate = tie->add<Sprite>("#spy_game_new_other_icon_inner_bg.png");
        auto* place = plate->add<Node>();
        place->setPosition(plate->size().width / 2, plate->size().height / 2 + kAboveShadow);
        addFace(*place, players[i], 73);
        place->add<Sprite>("#spy_hat_" + seat + ".png")->setPosition(0, 32);
        const size_t slot = i + players.size() % 2; // of an odd number, the first is in the middle, above the others
        const float side = slot == 1 && i == 0 ? 0 : (slot % 2 == 0) == UserData::isArLanguage() ? 1 : -1;
        const float y = middle.y + kPitch * float((players.size() - 1) / 2 - slot / 2);
        plate->setPosition(middle.x + side * screen.width * 0.4f, y);
        plate->setScale(1.5f);
        plate->run(sequence(ease(Ease::ElasticOut, moveTo(kCome, {middle.x + side * screen.width * 0.25f, y})),
                            wait(kStay), together(moveTo(kGo, middle), scaleTo(kGo, 0))));
    }
    auto* sign = tie->add<Sprite>("#spy_game_new_big_pk.png");
    sign->setPosition(middle);
    sign->setScale(0.7f);
    sign->run(sequence(wait(kCome + kStay), scaleTo(kGo, 0)));

    const std::string text = players.size() == 2
                                 ? fillMarkers(SpyConfigHelp::getTip("SPY_PK_DESCRIPT"),
                                               {{"value1", seatOf(players[0])}, {"value2", seatOf(players[1])}})
                                 : fill("SPY_TIED", seats);
    auto* ribbon = tie->add<NineSlice>("#kit_ribbon_red.png");
    ribbon->setSize({kRibbonWidth + kRibbonEnds, ribbon->size().height});
    ribbon->setPosition(middle - Vec2{0, kBelow});
    auto* caption = ribbon->add<Label>(text, 34, "fonts/bold.ttf");
    caption->setOutline({163, 20, 44}, 4);
    caption->setPosition(ribbon->size().width / 2, ribbon->size().height / 2 + kAboveShadow);
    caption->fit(kRibbonWidth);
    tie->run(sequence(wait(kCome + kStay + kGo), call([tie, onGone = std::move(onGone)] {
                          tie->remove();
                          onGone();
                      })));
    return tie;
}

// ---- The panels for a player who writes

class WordPanel : public Node {
public:
    void show(const GameUser& room) const;
    void flyTo(Vec2 place, OnGone onGone);

protected:
    void onEnter() override;

private:
    Node* panel_ = nullptr;
};

class GuessPanel : public Node {
public:
    explicit GuessPanel(std::function<void()> onDecline) : onDecline_(std::move(onDecline)) {}
    void showTexts() const;

protected:
    void onEnter() override;

private:
    const std::function<void()> onDecline_;
};

Node* WritingPanels::introduceWord(int seconds, const Node& place, OnGone onGone)
{
    newWord_ = scene_.add(std::make_unique<WordPanel>(), kPanelZ);
    newWord_->show(room_);
    showTime(seconds);
    delayCallBack(newWord_, float(seconds),
                  [this, &place, onGone = std::move(onGone)] { newWord_->flyTo(middleOf(place), onGone); });
    return newWord_.get();
}

void WritingPanels::refresh(bool isWanted)
{
    const bool isGuessing = room_.phase.kind == Phase::Guessing;
    if (!isWanted || isGuessing)
        KW::remove(word_);
    else if (!word_)
        word_ = scene_.add(std::make_unique<WordPanel>(), kPanelZ);
    if (!isWanted || !isGuessing)
        KW::remove(guess_);
    else if (!guess_)
        guess_ = scene_.add(std::make_unique<GuessPanel>([this] { room_.say(""); }), kPanelZ);
    for (const Ref<WordPanel>& panel : {newWord_, word_})
        if (panel)
            panel->show(room_);
    if (guess_)
        guess_->showTexts();
}

void WritingPanels::showTime(int left) const
{
    const Ref<Node> panels[]{newWord_, word_, guess_};
    for (const Ref<Node>& panel : panels)
        if (panel && left > 0)
            panel->find<Label>("clock_ttf")->setText(std::to_string(left));
}

Node* WritingPanels::clock() const
{
    const Ref<Node> panel = word_ ? Ref<Node>(word_) : Ref<Node>(guess_);
    return panel ? panel->find("clock_ttf") : nullptr;
}

void WordPanel::onEnter()
{
    panel_ = addBanner(*this, "layout/spy/Layer_Spy_Guess.csb");
    panel_->setScale(0);
    panel_->run(scaleTo(kPop, 1));
}

void WordPanel::flyTo(Vec2 place, OnGone onGone)
{
    constexpr float kFly = 1, kShrink = 0.5f;
    panel_->run(sequence(together(::moveTo(kFly, toLocal(place)), scaleTo(kShrink, 0)),
                         call([this, onGone = std::move(onGone)] {
                             remove();
                             onGone();
                         })));
}

void WordPanel::show(const GameUser& room) const
{
    constexpr float kTitleWidth = 260, kWordWidth = 350, kHintWidth = 430;
    showText(*this, "title_ttf", SpyConfigHelp::getTip("SPY_PLAYER_WORD"), kTitleWidth);
    showText(*this, "ttf_ci", room.word, kWordWidth);
    constexpr Color kOnYellow{107, 60, 20};
    const bool isAccused = room.isAccused();
    find<Sprite>("file")->setPicture(isAccused ? "#spy_game_file_red.png" : "#spy_game_file.png");
    find<Label>("ttf_hint")->setColor(isAccused ? Color::white() : kOnYellow);
    std::string hint = SpyConfigHelp::getTip(isAccused ? "SPY_ACCUSED" : "SPY_FIND_SPY");
    if (room.isVoiceRoom() || room.mayWrite())
        hint = SpyConfigHelp::getTip("SPY_WRITE_CLUE") + "\n" + hint;
    showText(*this, "ttf_hint", hint, kHintWidth);
}

void GuessPanel::onEnter()
{
    Node* panel = add(Layout::loadPopup("layout/spy/Layer_Spy_SpyGuessWord.csb"));
    addClickEventListener(panel->find("btn_noGuess"), onDecline_);
    showTexts();
}

void GuessPanel::showTexts() const
{
    constexpr float kButtonWidth = 280;
    showText(*this, "ttf", SpyConfigHelp::getTip("SPY_SPY_GUESS_WORD"));
    showText(*this, "btn_noGuess", SpyConfigHelp::getTip("SPY_NO_GUESS"), kButtonWidth);
}

} // namespace spy
