#include "app/product/yahtzee/views/package/YahtzeePackageLayer.h"

#include "app/MyApp.h"
#include "app/product/yahtzee/config/YahtzeeConfigHelp.h"
#include "app/product/yahtzee/model/Account.h"
#include "app/product/yahtzee/model/Requests.h"
#include "app/product/yahtzee/views/common/ItemCell.h"
#include "app/product/yahtzee/views/common/ItemPicture.h"
#include "app/product/yahtzee/views/package/YahtzeePackageInfoView.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/Tint.h"
#include "app/utils/event/GameEvent.h"
#include "app/utils/models/UserData.h"
#include "app/utils/network/HttpRpcCode.h"
#include "app/utils/views/lobby/Rules.h"
#include "app/utils/views/lobby/TextTabs.h"
#include "engine/nodes/Label.h"
#include "engine/ui/ScrollView.h"

#include <algorithm>

namespace yahtzee {

namespace {

constexpr int kLog = 12;
constexpr float kTitleWidth = 270;
constexpr size_t kColumns = 4;
constexpr Size kPitch{157, 208};
constexpr float kAbove = 12;
constexpr Color kMissing{127, 147, 173};

const std::vector<RulesStyle>& help()
{
    using Row = RulesStyle::Row;
    const auto about = [](const char* title, std::vector<Row> rows) {
        return RulesStyle::Page{"CHONGWU_SHUOMING1", std::move(rows), title};
    };
    const auto howTo = [](const char* title, std::vector<Row> rows) {
        return RulesStyle::Page{"CHONGWU_SHUOMING9", std::move(rows), title};
    };
    static const std::vector<RulesStyle> styles{
        {{about("CHONGWU_SHUOMING2", {{Row::Text, "CHONGWU_SHUOMING3"},
                                      {Row::Picture, "yahtzee_packace_help1_1"},
                                      {Row::Text, "CHONGWU_SHUOMING4"},
                                      {Row::Text, "CHONGWU_SHUOMING5"},
                                      {Row::Picture, "yahtzee_packace_help1_2"}}),
          howTo("CHONGWU_SHUOMING6", {{Row::Text, "CHONGWU_SHUOMING7"},
                                      {Row::Text, "CHONGWU_SHUOMING8"},
                                      {Row::Picture, "yahtzee_packace_help2"}})}},
        {{about("SHAIZI_SHUOMING1", {{Row::Text, "SHAIZI_SHUOMING2"}})}},
        {{about("GUAKA_SHUOMING2", {{Row::Text, "GUAKA_SHUOMING3"}, {Row::Text, "GUAKA_SHUOMING4"}}),
          howTo("GUAKA_SHUOMING5", {{Row::Text, "GUAKA_SHUOMING6"}}),
          {"YA_RANK_RRIZES", {{Row::Text, "GUAKA_SHUOMING8"}, {Row::Text, "GUAKA_SHUOMING9"}}, "GUAKA_SHUOMING7"}}}};
    return styles;
}

} // namespace

void YahtzeePackageLayer::onEnter()
{
    open("layout/yahtzee/Layer_Yahtzee_Packace.csb", "btn_close");
    stretch("bag");
    part("scrollView").whenScreenChanges([this] { layOut(); });
    say("ttf_title", "YA_TITLE_KNAPSACK", kTitleWidth);
    say("ttf_no_0", "YA_PACKAGE_NO");
    std::vector<TextTabs::Tab> tabs;
    for (const auto& [caption, page] :
         {std::pair{"YA_SHOP_HERO", Pets}, {"YA_SHOP_SKIN", Dice}, {"YA_TITLE_SCRATCHER", Cards}})
        tabs.push_back({YahtzeeConfigHelp::getTip(caption), [this, page = page] { show(page); }});
    TextTabs::fill(part("tabs"), tabs)->setDefaultItem();
    addClickEventListener(
        &part("btn_help"), [this] { add(std::make_unique<Rules>(1, help()[size_t(page_ - 1)]), Rules::kZ); },
        "cancel-click");
    GameEvent::addEventListener(Account::NEW_CARDS, *this, [this](const Event&) {
        if (page_ == Cards)
            show(Cards);
    });
    GameEvent::addEventListener(Account::NEW_PETS, *this, [this](const Event&) {
        if (page_ == Pets && shownPets_ != app->userData->of<Account>().pets)
            show(Pets);
    });
    Requests::lookAtItems();
    HttpRpcCode::addPlayerLog(kLog);
}

/// All pets that are shown. The player's own come first, the best in front; then the others, the best at the end.
std::vector<YahtzeePackageLayer::Thing> YahtzeePackageLayer::pets()
{
    std::vector<const PetConfig*> rows;
    for (const PetConfig& pet : YahtzeeConfigHelp::getPetList())
        if (pet.isShow == 1)
            rows.push_back(&pet);
    const auto order = [](const PetConfig* pet) {
        const bool isOwned = app->userData->of<Account>().hasPet(pet->id);
        return std::pair(!isOwned, isOwned ? -pet->sort : pet->sort);
    };
    std::stable_sort(rows.begin(), rows.end(),
                     [&](const PetConfig* a, const PetConfig* b) { return order(a) < order(b); });
    std::vector<Thing> things;
    for (const PetConfig* pet : rows)
        things.push_back({pet->id, app->userData->of<Account>().hasPet(pet->id)});
    return things;
}

std::vector<YahtzeePackageLayer::Thing> YahtzeePackageLayer::dice()
{
    std::vector<int> skins = app->userData->of<Account>().skins;
    std::sort(skins.begin(), skins.end());
    std::vector<Thing> things;
    for (int skin : skins)
        if (YahtzeeConfigHelp::getDiceSkinConfig(skin))
            things.push_back({skin});
    return things;
}

std::vector<YahtzeePackageLayer::Thing> YahtzeePackageLayer::cards()
{
    std::vector<Thing> things;
    for (const Account::Item& item : app->userData->of<Account>().items)
        things.push_back({item.itemId, true, item.itemNum});
    std::sort(things.begin(), things.end(), [](const Thing& a, const Thing& b) { return a.id < b.id; });
    return things;
}

void YahtzeePackageLayer::show(Page page)
{
    page_ = page;
    shownPets_ = app->userData->of<Account>().pets;
    const std::vector<Thing> things = page == Pets ? pets() : page == Dice ? dice() : cards();
    const bool lacksCards = page == Cards && things.empty();
    part("bg_bottom").setVisible(!lacksCards);
    part("bg_bottom_null").setVisible(lacksCards);
    auto& view = part<ScrollView>("scrollView");
    view.removeChildren();
    cells_.clear();
    for (const Thing& thing : things)
        cells_[thing.id] = view.add(makeCell(thing));
    layOut();
    markCurrent();
}

void YahtzeePackageLayer::layOut()
{
    layInLines(part<ScrollView>("scrollView"), kColumns, kPitch, kAbove);
}

std::unique_ptr<Node> YahtzeePackageLayer::makeCell(const Thing& thing)
{
    auto cell = makeItemCell(thing.id);
    cell->find<Label>("count")->setText(thing.count ? "x" + std::to_string(thing.count) : "");
    if (!thing.isOwned)
        tintNode(*cell, kMissing);
    addClickEventListener(cell.get(), [this, thing] {
        auto* info = add(std::make_unique<YahtzeePackageInfoView>(thing.id, thing.isOwned), LobbyPopup::kZ);
        info->onUsed = [this] { markCurrent(); };
    });
    return cell;
}

void YahtzeePackageLayer::markCurrent() const
{
    for (const auto& [id, cell] : cells_)
        cell->find("current")->setVisible(id == app->userData->of<Account>().petId ||
                                          id == app->userData->of<Account>().skinId);
}

} // namespace yahtzee
