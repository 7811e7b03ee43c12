#include "app/product/yahtzee/views/guaguaka/YahtzeeGuaGuaKaPlayLayer.h"

#include "app/MyApp.h"
#include "app/product/yahtzee/model/Account.h"
#include "app/product/yahtzee/model/Requests.h"
#include "app/product/yahtzee/model/Season.h"
#include "app/product/yahtzee/views/common/ItemPicture.h"
#include "app/product/yahtzee/views/common/YahtzeeAnimation.h"
#include "app/product/yahtzee/views/common/YahtzeeAwardAlert.h"
#include "app/product/yahtzee/views/common/YahtzeeSound.h"
#include "app/product/yahtzee/views/guaguaka/Foil.h"
#include "app/product/yahtzee/views/guide/YahtzeeGuide.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/Effects.h"
#include "app/utils/common/JsonValues.h"
#include "app/utils/common/KW.h"
#include "app/utils/common/Layout.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/event/GameEvent.h"
#include "app/utils/models/UserData.h"
#include "app/utils/network/Claims.h"
#include "app/utils/network/HttpRpcCode.h"
#include "app/utils/views/common/AlertView.h"
#include "app/utils/views/lobby/LobbyPopup.h"
#include "engine/base/Random.h"
#include "engine/nodes/Label.h"
#include "engine/nodes/Sprite.h"

#include <algorithm>

namespace yahtzee {

namespace {

constexpr size_t kFields = 9, kAlike = 3;
constexpr int kMegaCard = 1002;
constexpr float kPlayTitleWidth = 560, kPicture = 150, kPlayCountWidth = 160;
constexpr float kBeforePrize = 1;
constexpr float kScrape = 0.2f; // the length of its sound

YahtzeeGuaGuaKaPlayLayer::Prize readPrize(const nlohmann::json& pair)
{
    return {toText(pair, 0), int(toInteger(pair, 1))};
}

std::vector<YahtzeeGuaGuaKaPlayLayer::Prize> spread(const YahtzeeGuaGuaKaPlayLayer::Prize& prize,
                                                    const std::vector<YahtzeeGuaGuaKaPlayLayer::Prize>& others)
{
    std::vector<YahtzeeGuaGuaKaPlayLayer::Prize> fields(kAlike, prize);
    const int copies = others.size() <= kAlike ? 2 : 1;
    for (const auto& other : others)
        fields.insert(fields.end(), size_t(copies), other);
    fields.resize(kFields);
    for (size_t i = kFields - 1; i > 0; --i)
        std::swap(fields[i], fields[size_t(Random::whole(0, int(i)))]);
    return fields;
}

} // namespace

void YahtzeeGuaGuaKaPlayLayer::play(Node& over, int card)
{
    if (app->userData->of<Account>().countOf(card) <= 0) {
        const auto& [before, after] = UserData::isArLanguage() ? std::pair{"«", "» "} : std::pair{"【", "】"};
        AlertView::toast(before + nameOf(card) + after + YahtzeeConfigHelp::getTip("YA_GGK_INSUFFICIENTQUANTITY"));
        return;
    }
    GuideController::removeGuideLayer();
    Requests::scratchCard(
        card, whileAlive(&over, [&over, card](const nlohmann::json& reply) {
            std::vector<Prize> others;
            for (const nlohmann::json& other : toList(fieldOf(reply, "award_other")))
                others.push_back(readPrize(other));
            over.add(std::make_unique<YahtzeeGuaGuaKaPlayLayer>(card, readPrize(fieldOf(reply, "award_item")), others),
                     LobbyPopup::kZ);
        }));
}

YahtzeeGuaGuaKaPlayLayer::YahtzeeGuaGuaKaPlayLayer(int card, Prize prize, const std::vector<Prize>& others)
    : card_(card), prize_(std::move(prize)), fields_(spread(prize_, others))
{
}

// ---- Building

void YahtzeeGuaGuaKaPlayLayer::onEnter()
{
    const bool isMega = card_ == kMegaCard;
    loadYahtzeeEffect("scratch");
    add(Layout::loadPopup("layout/yahtzee/Layer_Yahtzee_GGK_" + std::to_string(isMega ? kMegaCard : 1001) +
                          "_Play.csb"));
    showText(*this, "icon_title", YahtzeeConfigHelp::getTip(isMega ? "MEGA_SCARATCHER_NEW" : "CLASSIC_SCARTCHER_NEW"),
             kPlayTitleWidth);
    showText(*this, "icon_title0", YahtzeeConfigHelp::getTip("YOU_WILL_GET_THE"), kPlayTitleWidth);
    addClickEventListener(
        find("btn_close"), [this] { onBack(); }, "cancel-click");
    area_ = find("item_bg");
    fillFields();
    listen();
    followCards();
    GlobalPopViewAction(find("bg"), [] { YahtzeeGuide::reach({YahtzeeGuide::Scratch}); });
}

void YahtzeeGuaGuaKaPlayLayer::onBack()
{
    if (!isClaiming_)
        remove();
}

void YahtzeeGuaGuaKaPlayLayer::onExit()
{
    for (const char* effect : {"yahzee_jinxing", "yahzee_xing", "xingkuangbs"})
        YahtzeeAnimation::removeStroxAnimation(effect);
}

void YahtzeeGuaGuaKaPlayLayer::fillFields()
{
    std::vector<Vec2> places;
    for (size_t i = 0; i < fields_.size(); ++i) {
        Node* field = area_->find("item" + std::to_string(i + 1));
        fill(*field, fields_[i]);
        places.push_back(field->position());
    }
    foil_ = area_->add(std::make_unique<Foil>(
        area_->size(), card_ == kMegaCard ? "#ya_ggk_diamond_cover.png" : "#ya_ggk_gold_cover.png", places));
}

void YahtzeeGuaGuaKaPlayLayer::fill(Node& field, const Prize& prize) const
{
    auto* picture = field.find<Sprite>("icon_pet");
    const auto showAmount = [&](const char* name) {
        picture->setPicture(std::string("#ya_ggk_") + name + ".png");
        showText(field, "label_name", std::to_string(prize.count), kPlayCountWidth);
    };
    switch (YahtzeeConfigHelp::getCategory(prize.item)) {
    case ItemCategory::Exp: return showAmount("xp");
    case ItemCategory::Gold: return showAmount("gold");
    case ItemCategory::Diamonds: return showAmount("zs");
    case ItemCategory::None: return;
    default:
        showItem(*picture, prize.item, kPicture);
        picture->setPosition(picture->parent()->size().width / 2, picture->parent()->size().height / 2);
    }
}

// ---- Scratching

void YahtzeeGuaGuaKaPlayLayer::listen()
{
    TouchListener listener;
    listener.canPress = [this] { return area_->visibleOnStage(); };
    listener.began = [this](const Touch& touch) {
        if (!isOpen_)
            rub(touch, touch.position);
        return true;
    };
    listener.moved = [this](const Touch& touch) {
        if (!isOpen_)
            rub(touch, touch.previous);
    };
    listener.ended = [this](const Touch&) {
        KW::remove(dust_);
        if (isOpen_)
            claim(); // claims the prize again if the first claim has failed
        else if (foil_->isOpen())
            reveal();
    };
    listener.cancelled = [this](const Touch&) { KW::remove(dust_); };
    area_->listenTouch(std::move(listener));
}

void YahtzeeGuaGuaKaPlayLayer::rub(const Touch& touch, Vec2 from)
{
    const Vec2 finger = area_->toLocal(touch.position);
    foil_->rub(area_->toLocal(from), finger);
    if (!dust_)
        dust_ = area_->add(YahtzeeAnimation::playGuaAnimation());
    dust_->setPosition(finger);
    if (!scrape_.running()) {
        YahtzeeSound::scratch();
        scrape_ = run(wait(kScrape));
    }
}

void YahtzeeGuaGuaKaPlayLayer::reveal()
{
    isOpen_ = true;
    foil_->vanish();
    YahtzeeSound::cardReward();
    claim();
    const ItemCategory category = YahtzeeConfigHelp::getCategory(prize_.item);
    const bool isGreat = category == ItemCategory::Pet || category == ItemCategory::Skin;
    for (size_t i = 0; i < fields_.size(); ++i)
        if (fields_[i] == prize_) {
            const Vec2 place = area_->find("item" + std::to_string(i + 1))->position();
            area_->add(YahtzeeAnimation::playGuaXingKuangAnimation())->setPosition(place);
            area_->add(isGreat ? YahtzeeAnimation::playGuaJinXingAnimation() : YahtzeeAnimation::playGuaXingAnimation())
                ->setPosition(place);
        }
}

void YahtzeeGuaGuaKaPlayLayer::claim()
{
    if (std::exchange(isClaiming_, true))
        return;
    GuideController::removeGuideLayer();
    const auto received = [this](const nlohmann::json& reply) {
        level_ = int(toInteger(fieldOf(reply, "player"), "lv"));
        receivePrize();
    };
    const auto failed = [this] {
        // Lets the player claim once more, unless the prize has come although the reply was lost.
        isClaiming_ = hasPrize_;
        if (!hasPrize_)
            HttpRpcCode::updatePlayerInfo();
    };
    Requests::takeScratched(card_, whileAlive(this, received), whileAlive(this, failed));
}

/// Shows the prize once the account has one card less, even if the reply to the claim has been lost.
void YahtzeeGuaGuaKaPlayLayer::followCards()
{
    GameEvent::addEventListener(Account::NEW_CARDS, *this,
                                [this, before = app->userData->of<Account>().countOf(card_)](const Event&) {
                                    if (isOpen_ && app->userData->of<Account>().countOf(card_) < before)
                                        receivePrize();
                                });
}

void YahtzeeGuaGuaKaPlayLayer::receivePrize()
{
    isClaiming_ = true;
    if (!std::exchange(hasPrize_, true))
        delayCallBack(this, kBeforePrize, [this] { showPrize(); });
}

void YahtzeeGuaGuaKaPlayLayer::showPrize()
{
    add(std::make_unique<YahtzeeAwardAlert>(prize_.item, prize_.count, false, true, [this] { finish(); }));
}

/// Closes the card once the player has seen the prize. Sets their new level only now, since the celebration of a level
/// would cover the prize.
void YahtzeeGuaGuaKaPlayLayer::finish()
{
    if (level_)
        app->userData->setLevel(level_);
    Claims::readAccount();
    const bool isLesson = YahtzeeGuide::isLearning() && app->userData->getGuide() == YahtzeeGuide::Scratch;
    Ref<Node> cards = parent();
    remove();
    if (isLesson) {
        KW::remove(cards);
        YahtzeeGuide::reach({YahtzeeGuide::NewPet});
    }
}

} // namespace yahtzee
