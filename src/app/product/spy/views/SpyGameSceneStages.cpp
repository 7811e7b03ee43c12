// How the scene shows what the server sends.

#include "app/Globals.h"
#include "app/product/spy/common/SpyEntry.h"
#include "app/product/spy/config/SpyConfigHelp.h"
#include "app/product/spy/views/SpyGameScene.h"
#include "app/utils/common/Effects.h"
#include "app/utils/common/KW.h"
#include "app/utils/common/SoundType.h"
#include "app/utils/common/Vibration.h"
#include "app/utils/event/GameEvent.h"
#include "app/utils/models/UserData.h"
#include "app/utils/network/HttpRpcCode.h"
#include "app/utils/views/common/AlertView.h"
#include "app/utils/views/common/Pastimes.h"
#include "app/utils/views/common/Stamp.h"
#include "app/utils/views/party/GoldChange.h"
#include "engine/layout/Puppet.h"
#include "engine/nodes/Clip.h"
#include "engine/nodes/Label.h"
#include "engine/scene/Stage.h"

namespace spy {

namespace {

constexpr float kAboveMiddle = 100;
constexpr int kAnimationZ = 100, kPanelZ = 101;

} // namespace

void SpyGameScene::listenToRoom()
{
    const auto play = [this](auto show) {
        return [this, show](const auto& message, Done done) { (this->*show)(message, std::move(done)); };
    };
    room_->listen<RoomInfo>(*this, [this](const RoomInfo& info) {
        showRoom();
        judge_->greet(info.newPlayerId);
        if (room_->isReconnection)
            judge_->tellWhoIsOut();
    });
    room_->listen<party::PersonLeft>(*this, [this](const party::PersonLeft& left) { showDeparture(left); });
    room_->listen<party::Begin>(*this, [this](const party::Begin& begin) { showBegin(begin); });
    room_->listen<party::Restart>(*this, [this](const party::Restart&) { refresh(); });
    room_->listen<party::ChatLine>(*this, [this](const party::ChatLine&) { chat_->say(room_->chatList.back()); });
    room_->listen<party::JudgeLine>(*this, [this](const party::JudgeLine& line) {
        constexpr int kGameStarts = 3;
        if (line.code != kGameStarts)
            return;
        chat_->clear();
        judge_->say("AUTO_GAME_START");
        if (room_->getViewerInfo(room_->playerId))
            judge_->say("SPY_LOOK_ON");
    });
    room_->listen<party::Gift>(*this, [this](const party::Gift& gift) {
        const bool isForMe = gift.receiver == room_->playerId;
        if (isForMe || gift.sender == room_->playerId)
            KW::remove(profile_);
        gifts_.show(gift);
        if (isForMe)
            vibrate();
    });

    room_->listen<Word>(*this, play(&SpyGameScene::showWord));
    room_->listen<Translation>(*this, [this](const Translation&) { refresh(); });
    room_->listen<Remaining>(*this, [this](const Remaining&) { refresh(); });
    room_->listen<party::StageTime>(*this, [this](const party::StageTime& time) {
        if (clock_->left() > 0)
            clock_->start(time.left);
        for (long long player : room_->phase.players)
            showFloorTime(player);
    });
    room_->listen<Round>(*this, play(&SpyGameScene::showRound));
    room_->listen<Describing>(*this, [this](const Describing& turn) {
        beginStage(turn.seconds);
        callToWrite();
    });
    room_->listen<Descriptions>(*this, [this](const Descriptions& said) {
        refresh();
        judge_->tellSilent(said);
    });
    room_->listen<Speaking>(*this, [this](const Speaking& turn) { showSpeaker(turn); });
    room_->listen<SpeakingInTie>(*this, [this](const SpeakingInTie& turn) { showSpeaker(turn); });
    room_->listen<Voting>(*this, [this](const Voting& vote) { showVoting(vote); });
    room_->listen<Votes>(*this, [this](const Votes&) { showVotes(); });
    room_->listen<EqualVotes>(*this, [this](const EqualVotes&, Done done) {
        beginStage();
        judge_->tellVotes();
        judge_->sayStage("SPY_EQUAL_VOTES");
        if (!room_->queue.isHurrying())
            banner_ = announceEqualVotes(*this, done);
    });
    room_->listen<TieBreak>(*this, play(&SpyGameScene::showTie));
    room_->listen<VotedOut>(*this, play(&SpyGameScene::showOut));
    room_->listen<Guessing>(*this, [this](const Guessing& guess) { showGuessing(guess); });
    room_->listen<Guess>(*this, play(&SpyGameScene::showGuess));
    room_->listen<Result>(*this, [this](const Result& result) { showResult(result); });

    room_->addEventListener(GameUser::CHANGED, *this, [this](const Event&) { refresh(); });
    room_->addEventListener(GameUser::END_MISSED, *this, [this](const Event&) { tellEnd("SPY_END_MISSED"); });
    room_->addEventListener(GameUser::BROKEN_OFF, *this, [this](const Event&) { tellEnd("SPY_BROKEN_OFF"); });
    room_->addEventListener(GameUser::TURN_MISSED, *this, [this](const Event& event) {
        const int stage = event.get<int>("stage");
        judge_->say(stage == Phase::Voting     ? "SPY_VOTE_MISSED"
                    : stage == Phase::Guessing ? "AUTO_SPY_GUESS_FANGQI"
                                               : "SPY_TURN_MISSED");
    });
    GameEvent::addEventListener(GameEvent::EVENT_CHANGE_LANGUAGE, *this, [this](const Event&) { changeLanguage(); });
}

void SpyGameScene::showDeparture(const party::PersonLeft& departure)
{
    if (departure.playerId == room_->playerId) {
        room_->line->close();
        return onceRead([this] {
            enterHall(!isTooPoor() && !isLeaving()); // whether the hall tells the player that they were removed
        });
    }
    judge_->tellDeparture(departure.playerId);
}

// ---- Stages

void SpyGameScene::showBegin(const party::Begin& begin)
{
    constexpr int kPatience = 10, kSoon = 3;
    refresh();
    if (begin.state == party::Begin::NotYet) {
        clock_->stop();
        judge_->say("SPY_TOO_FEW");
    }
    if (begin.state != party::Begin::Soon)
        return;
    isBeginning_ = true;
    const int seconds = begin.seconds.value_or(0);
    if (seconds == kPatience)
        chat_->judge([isNews = true]() mutable { // said only once: not again when the language changes
            return std::exchange(isNews, false) ? SpyConfigHelp::getTip("AUTO_WAITTING") : "";
        });
    else if (seconds == kSoon)
        judge_->say("AUTO_ALLREADY");
    clock_->start(seconds - room_->queue.waited());
}

void SpyGameScene::beginStage(int seconds)
{
    isBeginning_ = false;
    clock_->stop();
    if (room_->isVoiceRoom())
        voice_.close();
    const bool isChatting = textBox_.use() == WritingBox::Chat; // the chat's box stays open unless the player must act
    if (isChatting ? isAsked() : !isStillAsked())
        textBox_.close();
    KW::remove(result_);
    KW::remove(opening_);
    clock_->start(seconds - (room_->isReconnection ? 1 : 0) - room_->queue.waited());
    refresh();
    if (isAsked())
        closePastimes(*this);
}

void SpyGameScene::skipStage(const Done& done)
{
    clock_->stop();
    refresh();
    done();
}

bool SpyGameScene::isStillAsked() const
{
    return textBox_.use() > WritingBox::Chat && room_->mayWrite() && room_->stage == asked_;
}

void SpyGameScene::vibrate() const
{
    if (!isPast())
        ::vibrate();
}

void SpyGameScene::callToWrite()
{
    if (!room_->mayWrite() || textBox_.use() > WritingBox::Chat || room_->queue.isHurrying())
        return;
    textBox_.close();
    vibrate();
    if (!leaving_ && !textBox_.hasJustClosed()) // what the player still types for the others must not become the clue
        askForWords();
}

void SpyGameScene::showWord(const Word&, Done done)
{
    if (!room_->result)
        KW::remove(result_);
    if (isPast())
        return skipStage(done);
    if (room_->phase.isUnderWay()) { // the stage has already begun, so nothing may cover the table
        refresh();
        return done();
    }
    closePastimes(*this);
    beginStage();
    opening_ = announceWord(*this, "layout/spy/Node_Spy_Game_Start.csb", 1, [this, done] { showWordPanel(done); });
    refresh();
}

void SpyGameScene::showWordPanel(Done done)
{
    constexpr int kRead = 3;
    closePastimes(*this);
    clock_->start(kRead);
    opening_ = panels_.introduceWord(kRead, part("title_bg"), [this, done] {
        refresh();
        glint(done);
    });
}

void SpyGameScene::glint(Done done)
{
    Node& title = part("title_bg");
    const Size size = title.size();
    auto paper = std::make_unique<NineSlice>("#spy_game_tv_carcon02.png");
    paper->setSize(size);
    paper->setPosition(size.width / 2, size.height / 2);
    paper->setScale(UserData::isArLanguage() ? -1 : 1, 1);
    auto* clip = title.add<Clip>(std::move(paper));
    auto* light = clip->add<Puppet>("spy/animate/DS/DS.skel");
    light->setPosition(size.width / 2, size.height / 2);
    light->setScale(size.width / light->size().width, 1);
    light->setHandler([done, clip](const Puppet&, Puppet::Moment moment, const std::string&) {
        if (moment != Puppet::Moment::Completed)
            return;
        clip->remove();
        done();
    });
    light->play("xuehua");
}

void SpyGameScene::showRound(const Round& round, Done done)
{
    if (isPast())
        return skipStage(done);
    beginStage();
    if (round.number == 1)
        done();
    else
        banner_ = announceRound(*this, round.number, done);
}

void SpyGameScene::showFloorTime(long long playerId) const
{
    if (SeatView* seat = seatOf(playerId); seat && seat->voice())
        seat->voice()->startTime(float(clock_->left()));
}

void SpyGameScene::showSpeaker(const Speaking& turn)
{
    beginStage(turn.seconds);
    showFloorTime(turn.playerId);
    if (!room_->maySpeak())
        return;
    if (!room_->queue.isHurrying())
        callToSpeak();
    vibrate();
}

/// Says what the player has to do, who may speak already.
void SpyGameScene::callToSpeak()
{
    constexpr float kShown = 1.5f;
    constexpr int kRead = 2;
    if (clock_->left() <= kRead)
        return;
    if (!room_->isAccused()) {
        announceWord(*this, "layout/spy/Node_Spy_VoiceStart.csb", kShown);
        return;
    }
    opening_ = panels_.introduceWord(kRead, part("title_bg"), [this] { refresh(); });
    refresh();
}

void SpyGameScene::showVoting(const Voting& vote)
{
    static const std::map<std::string, const char*> movements{{"cn", "BV"}, {"ar", "AL"}, {"tw", "FT"}};
    beginStage(vote.seconds);
    judge_->beginVote();
    if (room_->queue.isHurrying())
        return;
    SoundType::SPY_EFFECT(SpySound::RappingHammer);
    if (room_->isReconnection || !room_->mayVote())
        return;
    const Size screen = Stage::get().size();
    auto* box = add(std::make_unique<Puppet>("spy/animate/begin_voting/begin_voting.skel"), kAnimationZ);
    banner_ = box;
    box->setPosition(screen.width / 2, screen.height / 2 + kAboveMiddle);
    box->setHandler([](Puppet& puppet, Puppet::Moment moment, const std::string&) {
        if (moment == Puppet::Moment::Completed)
            puppet.run(sequence(scaleTo(0.2f, 0), removeSelf()));
    });
    const auto movement = movements.find(LANGUAGE);
    box->play(movement == movements.end() ? "EY" : movement->second);
}

void SpyGameScene::showVotes()
{
    refresh();
    judge_->tellOwnVote();
}

void SpyGameScene::showTie(const TieBreak& tie, Done done)
{
    const auto begin = [this, done] {
        refreshPanels();
        callToWrite();
        done();
    };
    std::vector<const BasePlayer*> tied;
    for (long long id : tie.players)
        if (const BasePlayer* player = room_->whoPlayed(id))
            tied.push_back(player);
    const bool isNews = !isPast() && tied.size() > 1;
    if (isNews)
        tie_ = announceTie(*this, tied, begin);
    beginStage(tie.seconds);
    judge_->tellTie(tie);
    if (!isNews)
        begin();
}

void SpyGameScene::showOut(const VotedOut& out, Done done)
{
    const bool isNews = !isPast();
    if (isNews)
        verdictComes_ = delayCallBack(this, kSilence, [this] {
            judge_->tellVerdict();
            showRemaining();
        });
    beginStage();
    judge_->tellVotes();
    judge_->keepVerdict(out);
    if (!isNews)
        judge_->tellVerdict();
    if (room_->queue.isHurrying())
        return;
    banner_ = announceOut(*this, room_->whoPlayed(out.playerId), out.role, isNews, done);
    if (SeatView* seat = seatOf(out.playerId); isNews && seat && seat->part("role_bg").visible())
        stamp(seat->part("role_bg"), kSilence);
}

void SpyGameScene::showGuessing(const Guessing& guess)
{
    beginStage(guess.seconds);
    showFloorTime(guess.playerId);
    judge_->sayStage("AUTO_SPY_GUESS");
    if (guess.playerId == room_->playerId)
        callToWrite();
    else if (room_->isVoiceRoom() && !room_->queue.isHurrying()) // in the other rooms, a panel says so
        AlertView::toast(SpyConfigHelp::getTip("SPY_SPY_GUESSING"));
}

void SpyGameScene::showGuess(const Guess& guess, Done done)
{
    beginStage();
    judge_->say(guess.word.empty() ? "AUTO_SPY_GUESS_FANGQI"
                : guess.isRight    ? "AUTO_SPY_GUESS_SUCCESS"
                                   : "AUTO_SPY_GUESS_FAULSE",
                guess.word);
    if (!room_->queue.isHurrying())
        banner_ = announceGuess(*this, *room_, guess, done);
}

bool SpyGameScene::isTooPoor() const
{
    return app->userData->getGold() + unbooked_ < GameUser::kLeastGold;
}

void SpyGameScene::tellHall(GameEntryArgs& args)
{
    args.own = HallEntry{isTooPoor()};
}

void SpyGameScene::showResult(const Result& result)
{
    constexpr int kSeconds = 10;
    beginStage(kSeconds);
    judge_->tellResult(result);
    const auto untilNext = [this] { return isBeginning_ ? clock_->left() : 0; };
    auto* view = add(std::make_unique<SpyGameResult>(*room_, result, untilNext), kPanelZ);
    view->onShare = [this] { room_->goToHost(); };
    if (!isPast())
        view->unmask();
    result_ = view;
    unbooked_ = result.gold;
    HttpRpcCode::updatePlayerInfo(whileAlive(this, [this] { unbooked_ = 0; }));
}

void SpyGameScene::tellEnd(const char* key)
{
    judge_->tellEnd(key);
    askGoldChange(whileAlive(this, [this](const std::string& change) { judge_->tellGold(change); }));
}

} // namespace spy
