#include "app/product/guess/views/result/RoundPicture.h"

#include "app/product/guess/config/GuessConfigHelp.h"
#include "app/product/guess/views/canvas/PictureView.h"
#include "app/product/guess/views/canvas/WatcherButtons.h"
#include "app/product/guess/views/result/Keepsake.h"
#include "app/product/guess/views/result/Scraps.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/Effects.h"
#include "app/utils/common/Layout.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/models/UserData.h"
#include "app/utils/views/common/AlertView.h"
#include "app/utils/views/common/PlayerSlot.h"
#include "app/utils/views/common/Stamp.h"
#include "engine/base/Errors.h"
#include "engine/nodes/Label.h"
#include "engine/nodes/NineSlice.h"

#include <algorithm>

namespace guess {

namespace {

/// The parts of this view that a saved or shared picture leaves out.
constexpr const char* kNotKept[] = {"btn_flower", "btn_save", "btn_share", "verdict", "clock", "text_points"};
constexpr float kBelowDrawer = 180;
constexpr float kBesideTitle = 148;
constexpr float kBesidePoints = 80;
constexpr float kNobodyWidth = 480;
/// Seconds before the next flower or picture is allowed.
constexpr float kAfterFlower = 2, kAfterSaving = 2, kAfterSharing = 3;

// Positions of the guessers
constexpr float kMiddle = 360, kBetween = 138;
constexpr float kFirstAt = -78, kRightAt = -88, kWrongAt = -96;
constexpr float kRoundNameWidth = 130;

// Seconds until the parts come
constexpr float kFrameComes = 0.1f, kWordComes = 0.3f, kVerdictComes = 0.75f, kPointsCome = 1, kBetweenPoints = 0.15f;

/// Lets points grow at a head, which hops.
void bringPoints(Node& head, Node& points, float delay)
{
    constexpr float kGrow = 0.25f;
    const float scale = points.scale();
    points.setScale(0);
    points.run(sequence(wait(delay), call([&head] { hop(&head); }), ease(Ease::BackOut, scaleTo(kGrow, scale))));
}

} // namespace

RoundPicture::RoundPicture(const GameUser& room, double left, bool isNews, std::function<void()> giveFlower)
    : PopUpBaseMask(0.6f), room_(room), left_(left), isNews_(isNews), giveFlower_(std::move(giveFlower))
{
}

void RoundPicture::onEnter()
{
    constexpr float kTurn = 60, kRock = 0.6f, kAngle = 9;
    layout_ = add(Layout::loadPopup("layout/guess/Layer_Guess_Result.csb"));
    node_bg = layout_->find("bg");
    clock_.emplace(*node_bg->find<Label>("text_left"));
    clock_->start(left_);
    showWord();
    showPicture();
    showDrawer();
    showPoints();
    showGuessers();
    addButtons();
    layout_->find("rays")->run(forever(rotateBy(kTurn, 360)));
    shakeAction1(node_bg->find("puzzled"), kRock, kAngle);
    if (isNews_)
        come();
}

void RoundPicture::come()
{
    constexpr float kShrink = 0.25f, kLarge = 1.2f;
    Node &picture = *node_bg->find("draw_bg"), &frame = *picture.find("frame");
    picture.setScale(kLarge);
    picture.run(ease(Ease::SineInOut, scaleTo(kShrink, 1)));
    frame.setScale(kLarge);
    frame.setOpacity(0);
    frame.run(sequence(wait(kFrameComes), together(fadeIn(kShrink), ease(Ease::BackOut, scaleTo(kShrink, 1)))));
    stamp(*node_bg->find("title_bg"), kWordComes);
    stamp(*node_bg->find("rosette"), kVerdictComes);
    stamp(*node_bg->find("nobody"), kVerdictComes);
    if (isGuessed())
        delayCallBack(this, kVerdictComes, [this] { throwScraps(*layout_->find("burst")); });
}

void RoundPicture::showWord()
{
    showText(*node_bg, "text_title", room_.answer, node_bg->find("title_bg")->size().width * 0.7f);
}

void RoundPicture::showPicture()
{
    auto* background = node_bg->find<NineSlice>("draw_bg");
    const Size size = background->size();
    if (const PaletteColorConfig* color = GuessConfigHelp::getPaletteColorConfigById(room_.picture.page())) {
        background->setPicture("#" + color->palette_icon + ".png");
        background->setSize(size);
    }
    auto* picture = node_bg->find("draw_node")->add<PictureView>();
    picture->setScale(std::min(size.width / PictureView::kPage.width, size.height / PictureView::kPage.height));
    picture->show(room_.picture);
}

void RoundPicture::showDrawer()
{
    Node& card = *node_bg->find("player_node");
    const PlayerInfo* drawer = room_.getDrawer();
    card.setVisible(drawer != nullptr);
    if (!drawer)
        return;
    showPlayerInSlot(card, drawer->playerId, drawer->getIcon());
    card.find<Sprite>("img_sex")->setPicture(drawer->sex == 1 ? "#draw_hall_nan.png" : "#draw_hall_nv.png");
    auto* name = card.find<Label>("text_name");
    name->setFont("");
    showFitting(*name, drawer->nickname, kRoundNameWidth);
}

/// Whoever has guessed the word may have left since; then the drawer's points tell.
bool RoundPicture::isGuessed() const
{
    const PlayerInfo* drawer = room_.getDrawer();
    return room_.getGuessers() != Guessers::None || (drawer && drawer->cur_score > 0);
}

void RoundPicture::showPoints()
{
    layout_->find("scraps")->setVisible(isGuessed());
    node_bg->find("guessed")->setVisible(isGuessed());
    node_bg->find("unguessed")->setVisible(!isGuessed());
    showText(*node_bg, "text_nobody", GuessConfigHelp::getTip("GUESS_NOBODY"), kNobodyWidth);
    const PlayerInfo* drawer = room_.getDrawer();
    if (!drawer)
        return;
    node_bg->find<Label>("text_answer")->setText("+" + std::to_string(drawer->cur_score));
    const bool isTooEasy = room_.getGuessers() == Guessers::All && !drawer->cur_score;
    showText(*node_bg, "text_points", GuessConfigHelp::getTip(isTooEasy ? "GUESS_BY_ALL" : ""),
             node_bg->size().width - kBesidePoints);
}

void RoundPicture::showGuessers()
{
    Node& row = *layout_->find("guessers");
    row.removeChildren();
    const long long first = room_.rightPlayerList.empty() ? 0 : room_.rightPlayerList.front();
    std::vector<const PlayerInfo*> guessers;
    for (int seat = 1; seat <= 6; ++seat) {
        const auto* player = static_cast<const PlayerInfo*>(room_.getPlayerBySeatId(seat));
        if (player && player != room_.getDrawer() && player->playerId != first)
            guessers.push_back(player);
    }
    if (const PlayerInfo* player = room_.getPlayerInfo(first))
        guessers.insert(guessers.begin() + long(guessers.size() / 2), player);
    const float onward = UserData::isArLanguage() ? -kBetween : kBetween;
    for (size_t i = 0; i < guessers.size(); ++i)
        addGuesser(*guessers[i], kMiddle + onward * (float(i) - float(guessers.size() - 1) / 2));
}

void RoundPicture::addGuesser(const PlayerInfo& player, float x)
{
    const bool isRight = room_.hasGuessed(player.playerId);
    Node* guesser =
        layout_->find("guessers")
            ->add(Layout::loadNode(isRight ? "layout/guess/GuesserRight.csb" : "layout/guess/GuesserWrong.csb"));
    guesser->setPosition(x, isRight ? kRightAt : kWrongAt);
    showPlayerInSlot(*guesser, player.playerId, player.getIcon());
    auto* name = guesser->find<Label>("text_name");
    name->setFont("");
    showFitting(*name, player.nickname, kRoundNameWidth);
    if (!isRight)
        return;
    guesser->find<Label>("text_answer")->setText("+" + std::to_string(player.cur_score));
    const auto& right = room_.rightPlayerList;
    const auto place = std::find(right.begin(), right.end(), player.playerId) - right.begin();
    if (isNews_)
        bringPoints(*guesser, *guesser->find("score_bg"), kPointsCome + kBetweenPoints * float(place));
    if (place)
        return;
    guesser->setScale(1.1f);
    guesser->setPosition(x, kFirstAt);
    guesser->find<Sprite>("ring")->setPicture("#draw_hall_seat_my.png");
    guesser->find<NineSlice>("score_bg")->setPicture("#draw_hall_plus_first.png");
}

void RoundPicture::addButtons()
{
    Node& flower = *node_bg->find("btn_flower");
    flower.find<Label>("text_num")->setText(std::to_string(GuessConfigHelp::getGiftConfig().front().gold));
    allowClick(flower, !room_.isDrawer());
    for (const auto& [name, text] : {std::pair("btn_save", "GUESS_SAVE"), {"btn_share", "GUESS_SHARE"}})
        showText(*node_bg, name, GuessConfigHelp::getTip(text), node_bg->find(name)->size().width - kBesideTitle);
    addClickEventListener(&flower, [this, &flower] {
        restButton(flower, kAfterFlower);
        notify(giveFlower_);
    });
    addClickEventListener(node_bg->find("btn_save"), [this] {
        if (!isResting(kAfterSaving))
            keep(false);
    });
    addClickEventListener(node_bg->find("btn_share"), [this] {
        if (!isResting(kAfterSharing))
            keep(true);
        else
            AlertView::toast(GuessConfigHelp::getTip("GUESS_ERROR_OPTION"));
    });
}

bool RoundPicture::isResting(float seconds)
{
    if (isResting_)
        return true;
    isResting_ = true;
    delayCallBack(this, seconds, [this] { isResting_ = false; });
    return false;
}

void RoundPicture::keep(bool share)
{
    Node& drawer = *node_bg->find("player_node");
    const Vec2 place = drawer.position();
    const auto setParts = [&](bool isKept) {
        for (const char* part : kNotKept)
            node_bg->find(part)->setVisible(!isKept);
        node_bg->find("back")->setVisible(isKept);
        drawer.setPosition(isKept ? node_bg->size().width / 2 : place.x, place.y);
    };
    setParts(true);
    const Keepsake picture(*parent(), *node_bg, kBelowDrawer);
    setParts(false);
    if (share)
        picture.share();
    else
        picture.save();
}

} // namespace guess
