#include "app/product/ludo/views/TolvaneOfflineScene.h"

#include "app/product/ludo/common/LudoEntries.h"
#include "app/product/ludo/config/LudoConfigHelp.h"
#include "app/product/ludo/model/LudoRoomCommands.h"
#include "app/product/ludo/views/match/GuidedSeat.h"
#include "app/product/ludo/views/popup/PopUpLudoAlert.h"
#include "app/utils/common/Effects.h"
#include "app/utils/common/KW.h"
#include "app/utils/common/LanguageHandles.h"
#include "app/utils/common/Layout.h"
#include "engine/base/Clock.h"
#include "engine/scene/Stage.h"

#include <algorithm>
#include <stdexcept>

namespace ludo {

namespace {

constexpr float kTipSeconds = 5;
/// The table stands lower by this, in the middle of the room that the missing buttons leave.
constexpr float kLower = 84;
/// So that a roll is seen before the game goes on by itself.
constexpr float kAfterRoll = 0.35f;
constexpr float kBeforeTurn = 0.2f;

/// What the tutorial lets everybody roll, one after the other.
constexpr int kGuideRolls[] = {6, 5, 6, 5, 3, 1, 6, 2, 6, 6, 6, 6, 6, 5, 3, 6, 6, 2, 6, 6, 5};
constexpr int kGuideCoins = 500, kGuideExp = 15;

} // namespace

TolvaneOfflineScene::TolvaneOfflineScene(const GameEntryArgs& args)
    : TolvaneGameScene(args, "TolvaneOfflineScene"), isGuide_(args.isGuide), gameTime_(Clock::wall())
{
    const std::string room = args.get<OfflineEntry>().room;
    if (!match().begin(room))
        throw std::invalid_argument("this is no match for one device: " + room);
}

GameUserOffline& TolvaneOfflineScene::match() const
{
    return dynamic_cast<GameUserOffline&>(room());
}

// ---- Building

void TolvaneOfflineScene::onEnter()
{
    TolvaneGameScene::onEnter();
    for (const char* name : {"diamonds", "btn_chat", "btn_emoji", "btn_sound"})
        part(name).setVisible(false);
    part("table").setPosition(0, -kLower);
}

bool TolvaneOfflineScene::isSeatUsed(int viewSeat) const
{
    return room().getRoomPlayers().count(viewSeat) > 0;
}

std::unique_ptr<PlayerNode> TolvaneOfflineScene::makeSeat(Node& target, int viewSeat)
{
    if (isGuide_)
        return std::make_unique<GuidedSeat>(*this, target, viewSeat);
    return std::make_unique<PlayerOfflineNode>(*this, target, viewSeat);
}

void TolvaneOfflineScene::loadComplete()
{
    registerEventDrive();
    showRoom();
    for (const auto& [seat, player] : referee().getPlayers())
        if (player.hasLeft)
            seatOf(player.playerId)->register_request_42();
    if (!isGuide_)
        showTip();
    tellTurn();
}

void TolvaneOfflineScene::showTip()
{
    Node* tip = add(Layout::loadScene("layout/ludo/Node_Ludo_Offline_Tip.csb"));
    tip->setPosition(0, -kLower);
    GlobalLoadLanguageHandle(tip->find("Text_1"), "TIPS_REMOVE_PLAYER", false, true);
    delayCallBack(tip, kTipSeconds, [tip] { tip->remove(); });
}

// ---- What the players ask for

void TolvaneOfflineScene::ask(const PlayerNode& seat, int command, const json& data)
{
    if (command == LudoRoomCommands::Roll)
        roll(seat.playerModel->playerId);
    else if (command == LudoRoomCommands::Leave)
        remove(toInteger(data, 0));
    else if (const Move wanted{toIntegers(fieldOf(data, 1)), int(toInteger(data, 2))};
             command == LudoRoomCommands::Move && referee().mayMove(toInteger(data, 0), wanted.pieces, wanted.value))
        move(wanted);
}

void TolvaneOfflineScene::roll(long long playerId)
{
    if (!referee().mayRoll() || referee().getThrower().playerId != playerId)
        return;
    Roll roll = referee().roll(throwDice());
    const std::optional<Move> onlyMove = getOnlyMove(!roll.is_can_roll);
    if (onlyMove)
        roll.chesses.clear();
    match().say(roll);
    if (onlyMove) {
        pause(kAfterRoll);
        move(*onlyMove);
    } else if (!referee().mayRoll() && referee().getChoices().empty()) {
        pause(kAfterRoll);
        referee().pass();
        tellTurn();
    }
}

int TolvaneOfflineScene::throwDice()
{
    return isGuide_ && rolls_ < std::size(kGuideRolls) ? kGuideRolls[rolls_++] : RoadType::random();
}

void TolvaneOfflineScene::move(const Move& move)
{
    MoveResult result = referee().move(move);
    const std::optional<Move> onlyMove = getOnlyMove(false);
    if (onlyMove)
        result.chesses.clear();
    match().say(result);
    const Referee::Player& mover = *referee().find(result.msg[0].playerId);
    if (mover.isFinish && mover.ranking)
        match().say(Ranks{{{mover.playerId, mover.ranking, true}}});
    if (referee().isOver()) {
        finish(isGuide_ ? Result::Tutorial : Result::Online);
    } else if (referee().mayRoll()) {
        pause(kBeforeTurn);
        tellTurn();
    } else if (onlyMove) {
        this->move(*onlyMove);
    }
}

/// A move that nobody has to choose. After a roll that goes for a piece with several values, too: it takes the one that
/// brings it home, or else the lowest. A pair takes the first one rolled.
std::optional<Move> TolvaneOfflineScene::getOnlyMove(bool takesAnyValue) const
{
    const std::vector<Move> choices = referee().getChoices();
    const auto isSamePiece = [&](const Move& other) { return other.pieces == choices[0].pieces; };
    if (choices.empty() || !std::all_of(choices.begin(), choices.end(), isSamePiece) ||
        (choices.size() > 1 && !takesAnyValue))
        return std::nullopt;
    if (choices[0].pieces.size() == 2)
        return choices[0];
    const int step = referee().getMover().diceData[size_t(choices[0].pieces[0])];
    const auto isHome = [&](const Move& move) { return step + move.value == RoadType::MAX_STEP; };
    if (auto home = std::find_if(choices.begin(), choices.end(), isHome); home != choices.end())
        return *home;
    return *std::min_element(choices.begin(), choices.end(),
                             [](const Move& a, const Move& b) { return a.value < b.value; });
}

void TolvaneOfflineScene::tellTurn()
{
    match().say(Turn{referee().getThrower().playerId, true});
}

void TolvaneOfflineScene::pause(float seconds)
{
    room().queue.push([=](Done done) { delayCallBack(this, seconds, std::move(done)); });
}

// ---- Leaving

void TolvaneOfflineScene::remove(long long playerId)
{
    const long long thrower = referee().getThrower().playerId;
    referee().leave(playerId);
    if (!isTeam())
        match().say(PlayerLeft{playerId, (long long)(Clock::wall())});
    if (referee().isOver())
        finish(Result::Removal);
    else if (referee().getThrower().playerId != thrower)
        tellTurn();
}

void TolvaneOfflineScene::showDeparture(const PlayerLeft& departure, Done done)
{
    seatOf(departure.playerId)->register_request_42();
    done();
}

/// The question goes again when it is asked for twice, as with the back key.
void TolvaneOfflineScene::onMenuItemClickExit()
{
    if (alertExit_)
        return KW::remove(alertExit_);
    if (isGuide_ || isOver())
        return;
    auto* question = add(std::make_unique<PopUpLudoAlert>("SaveQuit"), 1001);
    question->setClickHandle([this](int answer) {
        KW::remove(alertExit_);
        if (!answer)
            return;
        match().save();
        app->enterHall();
    });
    alertExit_ = question;
}

/// The program may be ended before it comes back. A match that goes on and ends is forgotten then.
void TolvaneOfflineScene::qelGlobalfunctionOnPause()
{
    if (!isGuide_ && !isOver())
        match().save();
}

// ---- The end

void TolvaneOfflineScene::finish(Result::Local end)
{
    KW::remove(alertExit_);
    GameUserOffline::forgetSaved(room().playerId);
    Result result;
    result.isTeam = isTeam();
    result.isOffline = end;
    for (const auto& side : referee().getStandings()) {
        const bool isWinner = result.isTeam && result.ranking.empty();
        std::vector<ResultRow>& rows = result.ranking.emplace_back();
        for (const Referee::Player* player : side) {
            rows.push_back(getRow(*player, end));
            if (isWinner && player->playerId == room().playerId)
                result.resultType = 1;
        }
    }
    match().say(result);
}

ResultRow TolvaneOfflineScene::getRow(const Referee::Player& player, Result::Local end) const
{
    ResultRow row;
    row.player_id = player.playerId;
    row.playerName = room().getPlayerInfo(player.playerId)->nickname;
    row.idx = player.ranking;
    const bool counts = end == Result::Tutorial || (isTeam() && end != Result::Removal);
    if (!counts)
        return row; // who has won is all there is to tell
    row.kill = player.kill_num;
    row.killed = player.killed;
    row.time = int(Clock::wall() - gameTime_);
    if (end == Result::Tutorial && player.playerId == room().playerId) {
        row.count = kGuideCoins;
        row.exp = kGuideExp;
    }
    return row;
}

REGISTER_VIEW("app.product.ludo.views.TolvaneOfflineScene", TolvaneOfflineScene);

} // namespace ludo
