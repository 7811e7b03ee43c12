#include "app/product/spy/views/SpyGameScene.h"

#include "app/Platform.h"
#include "app/product/spy/config/SpyConfigHelp.h"
#include "app/product/spy/model/Questions.h"
#include "app/product/spy/views/audience/SpyAudienceView.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/Effects.h"
#include "app/utils/common/Formats.h"
#include "app/utils/common/KW.h"
#include "app/utils/common/Layout.h"
#include "app/utils/common/Placeholders.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/common/SoundType.h"
#include "app/utils/common/TextTools.h"
#include "app/utils/config/ClientTexts.h"
#include "app/utils/views/common/AlertView.h"
#include "app/utils/views/lobby/Profile.h"
#include "app/utils/views/lobby/Rules.h"
#include "app/utils/views/lobby/Settings.h"
#include "engine/base/Clock.h"
#include "engine/nodes/Label.h"
#include "engine/nodes/Sheets.h"

#include <algorithm>
#include <cmath>

namespace spy {

namespace {

constexpr const char* kLaterSheets = "common/lobby common/gift spy/spy_popup spy/spy_result spy/spy_file";

constexpr int kPlacesForSix[] = {1, 2, 3, 5, 6, 7};
/// How much shorter the desk is in a room of six writers, and how much taller the chat below it.
constexpr float kShorter = 100;

constexpr int kLongestLine = 50;

} // namespace

SpyGameScene::SpyGameScene(const GameEntryArgs& args, std::string name) : MatchOf(args, std::move(name)) {}

// ---- Building

void SpyGameScene::onEnter()
{
    Sheets::readAhead(kLaterSheets);
    layout_ = add(Layout::loadLayer(getLayout(room_->hid)));
    clock_.emplace(
        *part("clock_bg").find<Label>("time_ttf"), [this](int left) { onSecond(left); },
        [this](int left) {
            constexpr float kClockWidth = 60;
            showText(part("clock_bg"), "time_ttf", secondsLeft(left), kClockWidth);
        });
    if (room_->hid == SixWriters)
        for (const auto& [name, more] : {std::pair("desk", -kShorter), std::pair("listview_bg", kShorter)}) {
            const Size size = part(name).size();
            part(name).setSize({size.width, size.height + more});
        }
    addChat();
    addSeats();
    connectButtons();
    listenToRoom();
    layout_->whenScreenChanges([this] { showTexts(); });
    foot_.emplace(*room_, *layout_, voice_);
    glass_.emplace(*room_, *layout_, seats_);
    changeLanguage();
    joinRoom();
    delayCallBack(this, 0.3f, [this] { invitations_.challenge(); });
}

void SpyGameScene::addSeats()
{
    for (int place = 1; place <= 8; ++place)
        part("head_" + std::to_string(place)).setVisible(false);
    const int count = getSeats(room_->hid);
    for (int seat = 1; seat <= count; ++seat) {
        Node& place = part("head_" + std::to_string(count == 6 ? kPlacesForSix[seat - 1] : seat));
        place.setVisible(true);
        SeatView* view = place.add<SeatView>(*room_, seat, layout_->find("limelight"));
        view->onHead = [this](long long playerId) { onHead(playerId); };
        view->onVote = [this](long long playerId) { room_->vote(playerId); };
        seats_.push_back(view);
    }
}

void SpyGameScene::addChat()
{
    constexpr float kRim = 10, kFoot = 15;
    Node& area = part("talk");
    const Size size = area.size();
    ChatView::Style style;
    style.name = {143, 216, 218};
    style.text = Color::white();
    style.judgeName = {255, 217, 140};
    style.judgeText = {255, 236, 203};
    style.rowHeight = 36;
    style.nameAt = 62;
    chat_ = area.add<JudgeChat>(Size{size.width, size.height - kRim - kFoot}, "SPY_NPC", style);
    chat_->setPosition(size.width / 2, (size.height - kRim + kFoot) / 2);
    judge_.emplace(*room_, *chat_);
}

void SpyGameScene::connectButtons()
{
    const std::pair<const char*, std::function<void()>> buttons[] = {
        {"btn_back", [this] { onExitClick(); }},           {"btn_setting", [this] { Settings::open(*this); }},
        {"btn_invite", [this] { invitations_.invite(); }}, {"btn_chat", [this] { chat(); }},
        {"btn_descript", [this] { askForWords(); }},       {"btn_over", [this] { room_->endSpeech(); }},
        {"btn_rule", [this] { Rules::open(*this); }},
    };
    for (const auto& [name, action] : buttons)
        addClickEventListener(&part(name), action);

    TouchListener elsewhere;
    elsewhere.hearsDescendants = true;
    elsewhere.began = [this](const Touch&) {
        if (textBox_.use() == WritingBox::Chat) // a clue or guess stays open, since on phones it would be lost
            textBox_.close();
        return false;
    };
    listenTouch(std::move(elsewhere));
}

void SpyGameScene::onExit()
{
    voice_.leave();
    Platform::hideInput();
    MatchScene::onExit();
}

SeatView* SpyGameScene::seatOf(long long playerId) const
{
    for (SeatView* seat : seats_)
        if (playerId && seat->playerId() == playerId)
            return seat;
    return nullptr;
}

void SpyGameScene::toggleAudience()
{
    if (audience_)
        return KW::remove(audience_);
    audience_ = add<SpyAudienceView>(*room_);
    audience_->setPosition(0, part("listview_bg").position().y);
}

void SpyGameScene::changeLanguage()
{
    room_->ask(AskLanguage{LANGUAGE});
    showTexts();
}

void SpyGameScene::showTexts()
{
    constexpr float kModeWidth = 150, kAroundInvite = 136, kButtonWidth = 200, kAroundMode = 136;
    const float modeWidth = std::min(kModeWidth, part("back_bg").size().width - kAroundMode);
    const auto& tip = SpyConfigHelp::getTip;
    part("spy_nums_bg").find<Sprite>("name_icon")->setPicture("#spy_nums_spy.png");
    part("civilian_nums_bg").find<Sprite>("name_icon")->setPicture("#spy_nums_civilian.png");
    showText(part("back_bg"), "ttf", tip(room_->isVoiceRoom() ? "SPY_SOUND_STATE" : "SPY_WORLD_STATE"), modeWidth);
    showText(part("btn_invite"), "ttf", tip("INVITE"), part("btn_invite").size().width - kAroundInvite);
    showText(*layout_, "btn_rule", tip("RULE"), kButtonWidth);
    for (SeatView* seat : seats_)
        seat->changeLanguage();
    KW::remove(guesser_);
    refresh();
}

// ---- Showing the room

void SpyGameScene::showRoom()
{
    KW::remove(network_loading);
    if (room_->isVoiceRoom())
        voice_.join(room_->room_id);
    if (result_)
        result_->goSoon();
    refresh();
}

void SpyGameScene::showRemaining()
{
    const Remaining left = room_->remaining.value_or(Remaining());
    for (const auto& [name, count] :
         {std::pair("spy_nums_bg", left.spies), std::pair("civilian_nums_bg", left.civilians)}) {
        part(name).setVisible(room_->remaining.has_value());
        part(name).find<Label>("ttf")->setText(std::to_string(count));
    }
}

void SpyGameScene::refresh()
{
    constexpr float kRoundWidth = 190, kBesideWord = 112;
    const auto& tip = SpyConfigHelp::getTip;
    const bool isWaiting = room_->room_state == 0;
    for (SeatView* seat : seats_)
        seat->refresh();
    if (!room_->getRoomPlayerInfo(profileOf_))
        KW::remove(profile_);
    gifts_.refresh();
    part("back_bg").find<Label>("room")->setText(
        fillMarkers(tip("SPY_ROOM"), {{"value", std::to_string(room_->room_id)}}));
    showText(part("turn_bg"), "ttf",
             isWaiting ? tip("READY_STAGE")
                       : fillMarkers(tip("SPY_LOUND_TITLE"), {{"value", std::to_string(std::max(room_->round, 1))}}),
             kRoundWidth);
    // Before the verdict on a vote, a change of the figures would tell whether a spy is out.
    const bool awaitsVerdict = room_->phase.kind == Phase::Voting || verdictComes_.running();
    if (!awaitsVerdict || !part("spy_nums_bg").visible())
        showRemaining();
    const bool knowsWord = !room_->word.empty() && !opening_;
    showText(part("title_bg"), "word_ttf", knowsWord ? room_->word : "", part("title_bg").size().width - kBesideWord);
    part("judge_icon").setVisible(!knowsWord);
    part("box").setVisible(seats_.size() == 6 && room_->phase.kind == Phase::Voting);
    part("btn_invite").setVisible(isWaiting);
    part("btn_rule").setVisible(isWaiting);
    part("stake").setVisible(isWaiting && room_->room_ante > 0);
    showText(part("stake"), "ttf", std::to_string(room_->room_ante));
    foot_->refresh();
    refreshPanels();
    glass_->refresh();
    // In a voice room, the seat shows who guesses; and the spy has a panel.
    if (room_->phase.kind != Phase::Guessing || room_->isVoiceRoom() || room_->hasFloor(room_->playerId))
        KW::remove(guesser_);
    else if (!guesser_)
        guesser_ = showGuesser(*layout_, *room_);
}

void SpyGameScene::refreshPanels()
{
    if (!room_->mayWrite() && !room_->isReconnection && textBox_.use() > WritingBox::Chat)
        textBox_.close();
    panels_.refresh(room_->mayWrite() && textBox_.use() != WritingBox::Chat && !tie_);
    panels_.showTime(int(std::ceil(clock_->left())));
    // What a panel says, the table's head need not repeat.
    part("clock_bg").setVisible(!panels_.clock());
    part("title_bg").setVisible(!panels_.showsWord());
}

void SpyGameScene::onSecond(int left)
{
    constexpr int kLast = 3;
    constexpr float kBeat = 0.5f;
    panels_.showTime(left);
    if (left <= 0 || left > kLast)
        return;
    SoundType::SPY_EFFECT(SpySound::WillTimeout);
    Node* clock = panels_.clock() ? panels_.clock() : part("clock_bg").find("time_ttf");
    clock->run(sequence(scaleTo(kBeat, 1.5f), scaleTo(kBeat, 1)));
}

// ---- For the host app and shared code to call

/// Closes the chat's text box and the announcements. A clue or guess that the player is writing stays: the server will
/// ask for it again.
void SpyGameScene::halt()
{
    if (textBox_.use() == WritingBox::Chat)
        textBox_.close();
    for (const Ref<Node>& announcement : {opening_, tie_, banner_})
        KW::remove(announcement);
    if (result_)
        result_->stay();
    refresh();
}

void SpyGameScene::qelGlobalfunctionOnPause()
{
    pausedAt_ = Clock::monotonic();
    voice_.release();
}

void SpyGameScene::qelGlobalfunctionOnResume()
{
    constexpr double kMoment = 20;
    if (room_->room_state > 0 || Clock::monotonic() - pausedAt_ > kMoment)
        room_->resync("the client was away");
}

/// Shows how loud each of the others speaks. `volumes` has an entry for everybody who can be heard, but none for the
/// player. A volume below that of speech changes nothing: the speaker may be taking a breath.
void SpyGameScene::qelGlobalOnSpyVoiceVolume(const std::map<std::string, int>& volumes)
{
    constexpr int kSpeech = 10;
    for (SeatView* seat : seats_) {
        const PlayerInfo* player = room_->getPlayerInfo(seat->playerId());
        if (!seat->voice() || (player && player->isMine()))
            continue;
        const auto volume = player ? volumes.find(std::to_string(player->aid)) : volumes.end();
        if (volume == volumes.end())
            seat->voice()->setVolume(0);
        else if (volume->second >= kSpeech)
            seat->voice()->setVolume(volume->second);
    }
}

// ---- What the player does

void SpyGameScene::chat()
{
    const auto send = [this](const std::string& text) -> std::string {
        if (utfstrlen(text) >= kLongestLine)
            return SpyConfigHelp::getTip("SPY_TOO_MUCH_WORD");
        room_->ask(AskChat{{text}});
        return "";
    };
    textBox_.open(WritingBox::Chat, send, textBox_.draft(WritingBox::Chat));
}

void SpyGameScene::askForWords()
{
    const bool isGuess = room_->phase.kind == Phase::Guessing;
    const WritingBox::Use use = isGuess ? WritingBox::Guess : WritingBox::Clue;
    const std::string draft = std::exchange(asked_, room_->stage) == room_->stage ? textBox_.draft(use) : "";
    textBox_.open(
        use,
        [this](const std::string& text) -> std::string {
            if (!room_->mayWrite())
                return clientTexts.get("NETWORK_CLOSED");
            if (!room_->maySay(text))
                return SpyConfigHelp::getTip("SPY_OWN_WORD");
            room_->say(text);
            return "";
        },
        draft);
}

void SpyGameScene::showSpeaking(bool speaks)
{
    constexpr int kAsOthers = 50; // the host app does not say how loud the player speaks
    foot_->showSpeaking(speaks);
    if (SeatView* seat = seatOf(room_->playerId); seat && seat->voice())
        seat->voice()->setVolume(speaks ? kAsOthers : 0);
}

void SpyGameScene::onHead(long long playerId)
{
    KW::remove(profile_);
    profileOf_ = playerId;
    profile_ = Profile::openOf(*this, playerId, [this, playerId] { gifts_.choose(playerId); });
}

void SpyGameScene::onExitClick()
{
    if (!room_->isPlaying())
        return leave(Leave);
    const auto stay = [this] {
        leaving_ = nullptr;
        callToWrite(); // the player's turn may have come meanwhile
    };
    AlertView::Args question{"", SpyConfigHelp::getTip("SPY_ABANDON_GAME"), [this] { leave(GiveUp); }, stay};
    question.onBack = [this, stay] {
        KW::remove(leaving_);
        stay();
    };
    leaving_ = AlertView::show(std::move(question), AlertView::Question);
    prepareLeaveQuestion(*leaving_, GiveUp);
}

MatchGifts::Manner SpyGameScene::giftManner()
{
    MatchGifts::Manner manner;
    manner.seatOf = [this](long long playerId) -> std::optional<MatchGifts::Seat> {
        if (const SeatView* seat = seatOf(playerId))
            return MatchGifts::Seat{seat->getHeadPosition(), seat->getPerson()};
        return std::nullopt;
    };
    manner.announce = [this](const GivenGift& gift) {
        room_->ask(party::AskGift{{gift.receiver, gift.giftId, gift.count}});
    };
    return manner;
}

/// The card that invites friends to this room. The host app has a text for each kind of room but EightVoices.
Invitations::Card SpyGameScene::invitation() const
{
    const std::map<int, const char*> texts{{SixWriters, "122"}, {EightWriters, "123"}, {SixVoices, "124"}};
    const auto text = texts.find(room_->hid);
    Invitations::Card card;
    card.text = HostText(text == texts.end() ? "" : text->second);
    card.extend = {{"roomId", room_->room_id}};
    card.failure = SpyConfigHelp::getTip("SPY_FIGHTING_ERROR");
    card.isAlwaysOpen = true;
    return card;
}

REGISTER_VIEW("app.product.spy.views.SpyGameScene", SpyGameScene);

} // namespace spy
