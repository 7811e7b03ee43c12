#include "app/product/yahtzee/views/hall/PetStage.h"

#include "app/MyApp.h"
#include "app/product/yahtzee/config/YahtzeeConfigHelp.h"
#include "app/product/yahtzee/model/Account.h"
#include "app/product/yahtzee/model/Requests.h"
#include "app/product/yahtzee/views/common/PetAnimation.h"
#include "app/product/yahtzee/views/common/PetHead.h"
#include "app/product/yahtzee/views/common/YahtzeeSound.h"
#include "app/product/yahtzee/views/guide/YahtzeeGuide.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/Effects.h"
#include "app/utils/common/KW.h"
#include "app/utils/common/Layout.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/event/GameEvent.h"
#include "app/utils/models/UserData.h"
#include "app/utils/views/common/AlertView.h"
#include "app/utils/views/common/CheckBoxEx.h"
#include "engine/base/Random.h"
#include "engine/layout/LayoutFile.h"
#include "engine/nodes/Label.h"
#include "engine/ui/Button.h"
#include "engine/ui/ScrollView.h"

#include <algorithm>

namespace yahtzee {

namespace {

// The row of pets
constexpr float kPitch = 106, kMargin = 4;
constexpr float kScroll = 0.2f;

// The stage
constexpr float kSwipe = 120, kAway = 480, kWalk = 0.3f;
constexpr float kNameRoom = 46, kSmallestName = 150;
constexpr float kTakeWidth = 180;

// What the pet says
constexpr float kQuiet = 3, kPopUp = 0.5f, kRead = 2, kFade = 0.6f;
constexpr float kBubbleRoom = 20, kLeading = 1.2f, kSmallestBubble = 110;

} // namespace

void PetStage::onEnter()
{
    layout_ = parent();
    addRow();
    followAccount();
    GameEvent::addEventListener(Account::NEW_PETS, *this, [this](const Event&) { followAccount(); });
    GameEvent::addEventListener(GameEvent::EVENT_CHANGE_LANGUAGE, *this, [this](const Event&) {
        addRow();
        mark();
        scrollTo(shown_, 0);
    });
    connectArrow("btn_left", -1);
    connectArrow("btn_rigth", 1);
    listen();
    part("btn_pet_display").setTag(kTakeTag);
    addClickEventListener(&part("btn_pet_display"), [this] { takeAlong(); });
}

void PetStage::followAccount()
{
    const bool isOtherUsed = used_ != app->userData->of<Account>().petId,
               isRowNew = pets_ != app->userData->of<Account>().pets;
    if (isRowNew)
        addRow();
    if (isOtherUsed || !heads_.count(shown_))
        show(app->userData->of<Account>().petId);
    mark();
    // In the tutorial the new pet has to be in sight, since the player is to touch it.
    if (isOtherUsed || isRowNew)
        scrollTo(YahtzeeGuide::isLearning() && heads_.count(kPebble) ? kPebble : shown_, 0);
}

// ---- The row of pets

void PetStage::addRow()
{
    auto& row = part<ScrollView>("center_play_cw_ListView");
    row.removeChildren();
    heads_.clear();
    pets_ = app->userData->of<Account>().pets;
    const float width = 2 * kMargin + kPitch * float(pets_.size());
    row.setInnerSize({width, 0});
    for (size_t i = 0; i < pets_.size(); ++i) {
        const float way = kMargin + kPitch * (float(i) + 0.5f);
        addHead(pets_[i], LayoutFile::isFromRight() ? std::max(width, row.size().width) - way : way);
    }
    const bool scrolls = width > row.size().width;
    row.setTouchEnabled(scrolls);
    for (const char* arrow : {"btn_left", "btn_rigth"})
        allowClick(part(arrow), scrolls);
}

void PetStage::addHead(int petId, float x)
{
    auto& row = part<ScrollView>("center_play_cw_ListView");
    // A drag along the row does not choose a pet.
    auto* box = row.add<CheckBoxEx>(
        "#yahtzee_hall_cw.png", "",
        [this, petId] {
            if (petId == kPebble)
                YahtzeeGuide::reach({YahtzeeGuide::TakePet});
            if (petId == shown_)
                return;
            YahtzeeSound::buttonClick();
            show(petId);
        },
        CheckBoxEx::Way::Horizontal);
    box->setAnchor({0.5f, 0.5f});
    box->setPosition(x, row.size().height / 2);
    box->setTag(petId == kPebble ? kPebbleTag : 0);
    Node* head = box->add(Layout::loadNode("layout/yahtzee/Node_Yahtzee_PetHead.csb"));
    head->setPosition(box->size().width / 2, box->size().height / 2);
    head->find("head")->add<PetHead>(petId);
    heads_[petId] = head;
}

void PetStage::scrollTo(int petId, float seconds) const
{
    auto& row = part<ScrollView>("center_play_cw_ListView");
    const auto head = heads_.find(petId);
    const float hidden = row.innerSize().width - row.size().width;
    if (head == heads_.end() || hidden <= 0)
        return;
    const float left = head->second->parent()->position().x - row.size().width / 2;
    row.scrollTo({100 * std::clamp(left / hidden, 0.0f, 1.0f), 0}, seconds);
}

void PetStage::connectArrow(const char* name, float way)
{
    addClickEventListener(&part(name), [this, way] {
        auto& row = part<ScrollView>("center_play_cw_ListView");
        const float page = 100 * (row.size().width - kPitch) / (row.innerSize().width - row.size().width);
        row.scrollTo({std::clamp(row.percent().x + way * page, 0.0f, 100.0f), 0}, kScroll);
    });
}

// ---- The stage

void PetStage::show(int petId)
{
    KW::remove(pet_);
    shown_ = heads_.count(petId) ? petId : 0;
    part("pet_desc_bg").setVisible(false);
    if (shown_) {
        Node& place = part("pet_wt");
        pet_ = place.add<PetAnimation>(shown_, true);
        pet_->setPosition(place.size().width / 2, 0);
    }
    mark();
    showTexts();
}

void PetStage::mark()
{
    used_ = app->userData->of<Account>().petId;
    for (const auto& [petId, head] : heads_) {
        head->find("chosen")->setVisible(petId == shown_);
        head->find("used")->setVisible(petId == app->userData->of<Account>().petId);
    }
}

void PetStage::showTexts() const
{
    const PetConfig* pet = YahtzeeConfigHelp::getPetConfig(shown_);
    auto& name = part<Label>("petName");
    showText(*layout_, "petName", pet ? YahtzeeConfigHelp::getTip(pet->name) : "");
    Node& plate = part("name_bg");
    plate.setVisible(pet);
    plate.setSize({std::max(kSmallestName, name.size().width + kNameRoom), plate.size().height});
    name.setPosition(plate.size().width / 2, name.position().y);

    auto& button = part<Button>("btn_pet_display");
    const bool isWithPlayer = shown_ == app->userData->of<Account>().petId;
    showText(button, "ttf", YahtzeeConfigHelp::getTip(isWithPlayer ? "YA_HALL_USED" : "YA_HALL_DISPLAY"), kTakeWidth);
    button.setVisible(pet);
    allowClick(button, !isWithPlayer);
}

void PetStage::listen()
{
    TouchListener listener;
    listener.began = [this](const Touch& touch) {
        hasSwiped_ = false;
        return pet_ && part("pet_wt").covers(touch.position);
    };
    listener.moved = [this](const Touch& touch) { follow(touch); };
    listener.ended = [this](const Touch&) {
        if (!hasSwiped_)
            speak();
    };
    part("pet_wt").listenTouch(std::move(listener));
}

void PetStage::follow(const Touch& touch)
{
    if (hasSwiped_ || touch.travelled() <= kSwipe)
        return;
    hasSwiped_ = true;
    step((touch.position.x > touch.start.x) == LayoutFile::isFromRight() ? 1 : -1);
}

void PetStage::step(int way)
{
    const std::vector<int>& pets = app->userData->of<Account>().pets;
    const auto shown = std::find(pets.begin(), pets.end(), shown_) - pets.begin() + way;
    if (!pet_ || shown < 0 || shown >= long(pets.size()))
        return;
    const Vec2 walk{(LayoutFile::isFromRight() ? kAway : -kAway) * float(way), 0};
    pet_->run(sequence(moveBy(kWalk, walk), call([this, next = pets[size_t(shown)], walk] {
                           show(next);
                           scrollTo(shown_, kScroll);
                           if (!pet_)
                               return;
                           pet_->setPosition(pet_->position().x - walk.x, 0);
                           pet_->run(moveBy(kWalk, walk));
                       })));
}

void PetStage::speak()
{
    const PetConfig* pet = YahtzeeConfigHelp::getPetConfig(shown_);
    if (isTalking_ || !pet)
        return;
    const std::string* lines[] = {&pet->lines1, &pet->lines2, &pet->lines3};
    const std::string& line = YahtzeeConfigHelp::getTip(*lines[Random::whole(0, 2)]);
    if (line.empty())
        return;
    YahtzeeSound::buttonClick();
    isTalking_ = true;
    delayCallBack(this, kQuiet, [this] { isTalking_ = false; });

    Node& bubble = part("pet_desc_bg");
    showText(bubble, "ttf", line);
    auto* text = bubble.find<Label>("ttf");
    bubble.setSize({bubble.size().width, std::max(text->size().height * kLeading + kBubbleRoom, kSmallestBubble)});
    text->setPosition(text->position().x, bubble.size().height / 2);
    bubble.stopActions();
    bubble.setCascadesOpacity(true);
    bubble.setOpacity(255);
    bubble.setVisible(true);
    bubble.setScale(0);
    bubble.run(sequence(ease(Ease::BounceOut, scaleTo(kPopUp, 1)), wait(kRead), fadeOut(kFade), hide()));
}

void PetStage::takeAlong()
{
    // In the tutorial the mascot speaks now, so no toast confirms the choice.
    const bool isLesson = YahtzeeGuide::isLearning();
    YahtzeeGuide::reach({YahtzeeGuide::Farewell});
    Requests::choosePet(shown_, whileAlive(this, [this, isLesson] {
                            mark();
                            showTexts();
                            if (!isLesson)
                                AlertView::toast(YahtzeeConfigHelp::getTip("YA_PVE_UPTOSCENE"));
                        }));
}

} // namespace yahtzee
