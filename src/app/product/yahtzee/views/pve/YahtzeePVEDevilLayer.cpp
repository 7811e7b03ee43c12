#include "app/product/yahtzee/views/pve/YahtzeePVEDevilLayer.h"

#include "app/Globals.h"
#include "app/MyApp.h"
#include "app/product/yahtzee/config/YahtzeeConfigHelp.h"
#include "app/product/yahtzee/model/Account.h"
#include "app/product/yahtzee/model/Requests.h"
#include "app/product/yahtzee/model/Season.h"
#include "app/product/yahtzee/views/common/ItemPicture.h"
#include "app/product/yahtzee/views/common/PetAnimation.h"
#include "app/product/yahtzee/views/common/Purse.h"
#include "app/product/yahtzee/views/common/YahtzeeAnimation.h"
#include "app/product/yahtzee/views/common/YahtzeeSound.h"
#include "app/product/yahtzee/views/guide/YahtzeeGuide.h"
#include "app/product/yahtzee/views/pve/SeasonClock.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/Effects.h"
#include "app/utils/common/Formats.h"
#include "app/utils/common/KW.h"
#include "app/utils/common/Layout.h"
#include "app/utils/common/Placeholders.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/common/Tint.h"
#include "app/utils/event/GameEvent.h"
#include "app/utils/models/UserData.h"
#include "app/utils/network/Claims.h"
#include "app/utils/views/common/AlertView.h"
#include "app/utils/views/common/Stamp.h"
#include "app/utils/views/lobby/Shortage.h"
#include "engine/base/Errors.h"
#include "engine/nodes/Label.h"
#include "engine/nodes/NineSlice.h"
#include "engine/nodes/Progress.h"
#include "engine/nodes/Sprite.h"
#include "engine/ui/ScrollView.h"

#include <algorithm>

namespace yahtzee {

namespace {

constexpr int kSkipPrice = 10;

// The rows
constexpr float kDevilPitch = 287, kAbove = 30, kBelow = 60;
constexpr size_t kScrolls = 3; // the list begins at its end if the stage to show is the third or a later one
constexpr float kDevilNameWidth = 370, kDevilPrize = 56, kCountWidth = 64;
constexpr float kChallengeWidth = 196, kSkipWidth = 104, kTimeWidth = 168;
constexpr Color kDevilAside{184, 199, 224};

constexpr float kDevilTitleWidth = 600, kBesideName = 60, kHeadingWidth = 300;

constexpr int kStageTag = 6018; // the tutorial's finger points at the stage with this tag

/// Whether the player may already have paid to open the locked stage: the reply may have been lost, and the account has
/// not been read since.
bool mayHavePaid()
{
    return Claims::isWaiting(ACT_UPDATE_PLAYER_BASE_CODE);
}

const std::string& tip(const char* key)
{
    return YahtzeeConfigHelp::getTip(key);
}

/// The pet in a row, or null for one that the tables lack.
PetAnimation* petOf(const Node& row)
{
    return row.find<PetAnimation>("pet");
}

/// Puts a row's crown, if it has one, on its pet's head.
void crownPet(const Node& row)
{
    const PetAnimation* pet = petOf(row);
    Node* crown = row.find("crown");
    if (pet && crown)
        pet->wear(*crown);
}

PetAnimation& addPet(const Node& row, int petId, bool isAlive)
{
    Node* place = row.find("pet_wt");
    auto* pet = place->add<PetAnimation>(petId, isAlive);
    pet->setName("pet");
    pet->setPosition(place->size().width / 2, 0);
    return *pet;
}

/// The newest realm that the player can go on with, or null once all are cleared.
const PveInfo* nextRealm()
{
    const Account& own = app->userData->of<Account>();
    const std::vector<const PveInfo*> open = YahtzeeConfigHelp::getPveListById(own.openRealms());
    const auto next = std::find_if(open.rbegin(), open.rend(), [&](const PveInfo* realm) {
        const auto [cleared, all] = YahtzeeConfigHelp::getPlayerProgress(realm->id, own.progress);
        return cleared < all;
    });
    return next == open.rend() ? nullptr : *next;
}

std::string windowOf(const PveInfo& realm)
{
    switch (realm.id) {
    case IcePalace: return "yahtzee_pve_pet_ice.png";
    case DragonsGate:
    case DragonsKeep: return "yahtzee_pve_pet_fire.png";
    default: return realm.challengeBg;
    }
}

} // namespace

YahtzeePVEDevilLayer::YahtzeePVEDevilLayer(int realm, int stage)
    : realm_(YahtzeeConfigHelp::getPveInfoById(realm)), stage_(stage)
{
}

void YahtzeePVEDevilLayer::onEnter()
{
    open("layout/yahtzee/Layer_Yahtzee_Pve_Devil.csb", "back_btn");
    GlobalAutoSize(&part("clock"));
    fillPurse(part("clock"));
    startSeasonClock(part("clock"));
    showHead();
    addStages();
    GameEvent::addEventListener(GameEvent::UPDATE_SERVERTIME, *this, [this](const Event&) { showLock(); });
    if (!realm_.id)
        onSeen = [] { YahtzeeGuide::reach({YahtzeeGuide::FirstStage}); };
}

void YahtzeePVEDevilLayer::showHead() const
{
    part<Sprite>("top_bg").setPicture("yahtzee_sd/common_bg/" + realm_.titleBg);
    part<Sprite>("title").setPicture("yahtzee_sd/common_bg/" + realm_.title);
    showText(*this, "ttf_name", nameOfRealm(realm_.id), std::min(kDevilTitleWidth, size().width - kBesideName));
    Node& heading = part("title_bg");
    showText(heading, "ttf", tip("YA_PVE_CHALLENGE"), kHeadingWidth);
    const auto [cleared, all] = YahtzeeConfigHelp::getPlayerProgress(realm_.id, app->userData->of<Account>().progress);
    heading.find<Label>("ttf_num")->setText(std::to_string(cleared) + " / " + std::to_string(all));
    heading.find<Progress>("bar")->setPercent(100 * float(cleared) / float(std::max(all, 1)));
}

void YahtzeePVEDevilLayer::countDownEnd()
{
    AlertView::show({tip("FBSHUAXIN"), tip("FBSHUAXIN"), whileAlive(this, [this] { remove(); }), nullptr, true},
                    AlertView::Message);
}

/// The player's progress in this realm. The tutorial's realm has only one stage, and no progress.
PveProgress YahtzeePVEDevilLayer::progress() const
{
    const auto found = app->userData->of<Account>().progress.find(realm_.id);
    return realm_.id && found != app->userData->of<Account>().progress.end() ? found->second : PveProgress();
}

YahtzeePVEDevilLayer::State YahtzeePVEDevilLayer::stateOf(const PveStage& stage) const
{
    const int first = YahtzeeConfigHelp::getPveRealmById(realm_.id).front()->rid;
    const int current = app->userData->of<Account>().progress.count(realm_.id) ? progress().currentId : first;
    if (!realm_.id || current == stage.rid)
        return State::Current;
    return current == 0 || current > stage.rid ? State::Cleared : State::Closed;
}

void YahtzeePVEDevilLayer::addStages()
{
    const std::vector<const PveStage*> stages = YahtzeeConfigHelp::getPveRealmById(realm_.id);
    auto& view = part<ScrollView>("scrollView");
    std::vector<Node*> rows;
    Node* won = nullptr;
    size_t focus = 0;
    for (const PveStage* stage : stages) {
        Node* row = view.add(makeStage(*stage));
        crownPet(*row);
        GlobalAutoSize(row);
        rows.push_back(row);
        const bool isCurrent = stateOf(*stage) == State::Current;
        if (isCurrent)
            offer(*stage, *row);
        else if (stage->rid == stage_ && stateOf(*stage) == State::Cleared)
            won = row;
        else
            dim(*row);
        if (isCurrent || stage->rid == stage_)
            focus = rows.size();
    }
    if (!stages.empty() && stateOf(*stages.back()) == State::Cleared) {
        rows.push_back(&addThrone(view, won));
        focus = rows.size();
    }
    view.fitToScreen([&view, rows] {
        const float pitch = kDevilPitch * (rows.empty() ? 1 : rows.front()->scale());
        view.setInnerSize({0, kAbove + pitch * float(rows.size()) + kBelow});
        float y = view.innerSize().height - kAbove - pitch / 2;
        for (Node* row : rows) {
            row->setPosition(view.size().width / 2, y);
            y -= pitch;
        }
    });
    if (focus >= kScrolls)
        view.scrollToBottom();
    if (won)
        tickOff(*won);
}

std::unique_ptr<Node> YahtzeePVEDevilLayer::makeStage(const PveStage& stage) const
{
    auto row = Layout::loadNode(stage.boss == "1" ? "layout/yahtzee/Node_Yahtzee_Pve_Boss.csb"
                                                  : "layout/yahtzee/Node_Yahtzee_Pve_Devil_Cwbg.csb");
    const State state = stateOf(stage);
    row->find<Sprite>("window")->setPicture("#" + windowOf(realm_));
    showPet(*row, stage, state == State::Current);
    row->find<Label>("cw_name_ttf")->setColor(realm_.color);

    const char* const slots[] = {"ticket", "zhuanshi", "glod"};
    for (size_t i = 0; i < std::size(slots); ++i) {
        Node* slot = row->find(slots[i]);
        slot->setVisible(i < stage.award.size());
        if (i >= stage.award.size())
            continue;
        const auto& [item, count] = stage.award[i];
        showItem(*slot->find<Sprite>("icon"), item, kDevilPrize);
        showText(*slot, "count", countOf(item, count), kCountWidth);
    }
    for (const char* button : {"btn", "closed"})
        row->find(button)->find<Label>("ttf_num")->setText(std::to_string(stage.costGold));
    row->find("btn")->setVisible(state == State::Current);
    row->find("closed")->setVisible(state != State::Current);
    row->find("lock")->setVisible(state == State::Closed);
    row->find("done")->setVisible(state == State::Cleared);
    if (Node* crown = row->find("crown"))
        crown->setVisible(state != State::Cleared);
    return row;
}

void YahtzeePVEDevilLayer::dim(Node& row)
{
    tintNode(row, kDevilAside);
    row.find("done")->setColor(Color::white());
}

void YahtzeePVEDevilLayer::showPet(const Node& row, const PveStage& stage, bool isAlive) const
{
    const PetConfig* pet = YahtzeeConfigHelp::getPetConfig(stage.petId);
    if (!pet)
        return;
    showText(row, "cw_name_ttf", tip(pet->name.c_str()), kDevilNameWidth);
    addPet(row, stage.petId, isAlive);
}

/// Adds the row below the last stage of a cleared realm: the player's pet wears the crown there, and GO leads to the
/// newest realm that is not cleared. Once all are, it leads to the road. `isNew`: the player has just won the crown.
Node& YahtzeePVEDevilLayer::addThrone(Node& view, bool isNew)
{
    Node& throne = *view.add(Layout::loadNode("layout/yahtzee/Node_Yahtzee_Pve_Throne.csb"), 1);
    GlobalAutoSize(&throne);
    throne.find<Sprite>("window")->setPicture("#" + windowOf(realm_));
    addPet(throne, app->userData->of<Account>().petId, false).standByAnimation();
    const PveInfo* next = nextRealm();
    throne.find<Label>("ttf_name")->setColor(realm_.color);
    showText(throne, "ttf_name", next ? nameOfRealm(next->id) : tip("YA_TITLE_SAVE"), kDevilNameWidth);
    showText(throne, "ttf_conquered", fillMarkers(tip("YA_PVE_CONQUERED"), {{"REALM", nameOfRealm(realm_.id)}}),
             kDevilNameWidth);
    showText(*throne.find("btn_go"), "ttf", tip("YA_PVE_ENTER"), kChallengeWidth);
    addClickEventListener(throne.find("btn_go"), [this, realm = next ? next->id : 0] { notify(onGoneOn, realm); });
    if (!isNew) {
        crownPet(throne);
        return throne;
    }
    Node& crown = *throne.find("crown");
    crown.setPosition(crown.position() + Vec2{0, kDevilPitch});
    throne.find("glow")->setOpacity(0);
    throne.find("ttf_conquered")->setScale(0);
    takeCrown(throne);
    return throne;
}

/// Lets the crown come from the boss, who hangs above, to the player's pet. Waits while anything covers the list, such
/// as a new level.
void YahtzeePVEDevilLayer::takeCrown(Node& throne)
{
    constexpr float kBefore = 1.1f, kRise = 0.3f, kHeight = 50, kFall = 0.45f, kGrow = 0.3f;
    delayCallBack(&throne, kBefore, [this, &throne] {
        if (Cover::over(*this))
            return takeCrown(throne);
        Node& crown = *throne.find("crown");
        const Vec2 place = crown.position() - Vec2{0, kDevilPitch};
        const auto land = [&throne, &crown, place] {
            crown.parent()->add(YahtzeeAnimation::playScoreAnimation())->setPosition(place);
            crownPet(throne);
            throne.find("glow")->run(fadeIn(kGrow));
            GlobalPopViewAction(throne.find("ttf_conquered"));
            if (PetAnimation* pet = petOf(throne))
                pet->winAnimation();
            YahtzeeSound::rewardPrecious();
        };
        crown.run(sequence(ease(Ease::QuadOut, moveBy(kRise, {0, kHeight})), ease(Ease::QuadIn, ::moveTo(kFall, place)),
                           call(land)));
    });
}

void YahtzeePVEDevilLayer::offer(const PveStage& stage, Node& row)
{
    current_ = &row;
    row.setTag(realm_.id ? 0 : kStageTag);
    row.setZ(1);
    row.find("glow")->setVisible(true);
    row.find<NineSlice>("node_bg")->setPicture("#yahtzee_pve_board_now.png");
    showText(*row.find("btn"), "ttf_cha", tip("YA_PVE_CHALLENGE"), kChallengeWidth);
    showText(*row.find("btn_cd"), "ttf_cha", tip("YA_PVE_CD_COST"), kSkipWidth);
    row.find<Label>("ttf_num_zuanshi")->setText(std::to_string(kSkipPrice));
    addClickEventListener(row.find("btn"), [this, &stage] { play(stage); });
    addClickEventListener(row.find("btn_cd"), [this] { offerKey(); });
    showLock();
}

/// Stamps the tick on the stage that the player has just won, and then opens the next one.
void YahtzeePVEDevilLayer::tickOff(Node& won)
{
    constexpr float kBefore = 0.6f, kGives = 0.96f;
    stamp(*won.find("done"), kBefore, [&won] {
        dim(won);
        const float size = won.scale();
        won.run(sequence(scaleTo(0.05f, size * kGives), ease(Ease::BackOut, scaleTo(0.2f, size))));
    });
    if (current_ && current_->find("btn")->visible())
        openLock();
}

/// Lets the lock of the stage to play next spring open. It lies on the button, which works all the time.
void YahtzeePVEDevilLayer::openLock()
{
    constexpr float kBefore = 1.1f, kShake = 0.06f, kAngle = 14, kOpen = 0.25f, kGrow = 0.3f;
    Node *closed = current_->find("closed"), *glow = current_->find("glow");
    auto* lock = closed->find<Sprite>("lock");
    closed->setVisible(true);
    lock->setVisible(true);
    glow->setOpacity(0);
    lock->run(sequence(wait(kBefore), repeat(sequence(rotateTo(kShake, kAngle), rotateTo(kShake, -kAngle)), 3),
                       rotateTo(kShake, 0), call([lock] { lock->setPicture("#yahtzee_pve_lock_open.png"); }),
                       ease(Ease::BackOut, scaleTo(kOpen, 1.4f)), call([this, closed, glow] {
                           Node* burst = closed->parent()->add(YahtzeeAnimation::playScoreAnimation());
                           burst->setPosition(closed->position());
                           closed->setVisible(false);
                           glow->run(fadeIn(kGrow));
                           if (PetAnimation* pet = petOf(*current_))
                               pet->winAnimation();
                           YahtzeeSound::rewardGold();
                       })));
}

void YahtzeePVEDevilLayer::showLock() const
{
    if (!current_)
        return;
    const long long left = progress().lockedTime - SERVERTIME;
    if (left <= 0)
        KW::remove(question_);
    current_->find("btn")->setVisible(left <= 0);
    for (const char* name : {"btn_cd", "node_daojishi"})
        current_->find(name)->setVisible(left > 0);
    allowClick(*current_->find("btn_cd"), !mayHavePaid());
    showText(*current_->find("node_daojishi"), "ttf",
             YahtzeeConfigHelp::getTip("YA_PVE_FREE_COUNTDOWN") + serverFormatNumber(left), kTimeWidth);
}

void YahtzeePVEDevilLayer::play(const PveStage& stage)
{
    if (!realm_.id) {
        GameEntryArgs args;
        args.isGuide = true;
        app->open("yahtzee/views/YahtzeeGameScene", args);
    } else if (app->userData->getGold() < stage.costGold) {
        Shortage::open(*this, Shortage::Gold);
    } else {
        Requests::playStage(stage.pveId, stage.rid, stage.petId);
    }
}

void YahtzeePVEDevilLayer::offerKey()
{
    if (mayHavePaid())
        return showLock();
    if (app->userData->getDiamonds() < kSkipPrice)
        Shortage::open(*this, Shortage::Diamonds);
    else
        question_ = AlertView::show(
            {tip("YA_ALERT_PROMPT"), tip("YA_PVE_CD_ISCLEANCOST"), whileAlive(this, [this] { unlock(); })},
            AlertView::Question);
}

void YahtzeePVEDevilLayer::unlock()
{
    Requests::unlockStage(realm_.id, whileAlive(this, [this] {
                              showLock();
                              AlertView::toast(tip("YA_PVE_CD_CLEARED"));
                          }));
}

} // namespace yahtzee
