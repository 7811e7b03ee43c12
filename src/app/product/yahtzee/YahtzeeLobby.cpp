#include "app/product/yahtzee/YahtzeeLobby.h"

#include "app/MyApp.h"
#include "app/product/yahtzee/config/YahtzeeConfigHelp.h"
#include "app/product/yahtzee/model/Account.h"
#include "app/product/yahtzee/views/common/ItemPicture.h"
#include "app/product/yahtzee/views/common/PetAnimation.h"
#include "app/product/yahtzee/views/common/PetHead.h"
#include "app/product/yahtzee/views/common/YahtzeeAnimation.h"
#include "app/product/yahtzee/views/common/YahtzeeAwardAlert.h"
#include "app/product/yahtzee/views/giftBag/Offers.h"
#include "app/product/yahtzee/views/mail/ChallengeRecords.h"
#include "app/utils/common/Effects.h"
#include "app/utils/common/JsonValues.h"
#include "app/utils/common/Layout.h"
#include "app/utils/common/Placeholders.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/config/ClientTexts.h"
#include "app/utils/models/UserData.h"
#include "app/utils/views/lobby/LobbyPopup.h"
#include "app/utils/views/lobby/LobbyStyle.h"
#include "engine/io/Json.h"
#include "engine/nodes/Sheets.h"
#include "engine/nodes/Sprite.h"
#include "engine/ui/ScrollView.h"
#include "packages/mvc/ViewBase.h"

namespace yahtzee {

namespace {

using nlohmann::json;

constexpr int kLastLevel = 30;

void onMusic(bool on)
{
    if (on)
        AppBase::getRunningScene()->playMusicBg();
    else
        stopAllYahtzeeMusic();
}

SettingsStyle settings()
{
    SettingsStyle style;
    style.switches = {{SoundSwitch::Yahtzee, "SOUND", "sound"},
                      {SoundSwitch::YahtzeeMusic, "MUSIC", "music", onMusic},
                      {"yahtzeesettingvibration", "VIBRATION", "vibration"},
                      {"yahtzeesettinggamechat", "GAME_CHAT", "chat"}};
    style.click = [] { playYahtzeeEffect("click"); };
    style.help = "YA_HELP_PAGE_HELP";
    style.closesLanguagesBeside = true;
    return style;
}

RulesStyle rules()
{
    const auto page = [](const char* caption, const std::vector<const char*>& keys) {
        RulesStyle::Page page{caption, {}};
        for (const char* key : keys)
            page.rows.push_back({RulesStyle::Row::Text, std::string("YA_HELP_PAGE_") + key});
        return page;
    };
    RulesStyle style;
    style.title = "YA_HELP_PAGE_HELP";
    style.pages = {page("YA_HELP_PAGE_RULE", {"11", "11_1", "11_2", "12"}),
                   page("YA_HELP_PAGE_CARD", {"21", "22", "23", "24", "25"}),
                   page("YA_HELP_PAGE_AWARD",
                        {"31", "32", "33", "34", "35", "36", "37", "38", "39", "310", "311", "312", "313", "314"})};
    return style;
}

std::string expOf(const json& player)
{
    const LevelExp exp = YahtzeeConfigHelp::getCurExp(int(toInteger(player, "exp")));
    return toInteger(player, "lv") >= kLastLevel ? "--/--"
                                                 : std::to_string(exp.gained) + "/" + std::to_string(exp.span);
}

std::string rankOf(const json& player)
{
    if (toInteger(player, "friend_num") <= 0)
        return "-";
    return fillMarkers(clientTexts.get("WON_OF_PLAYED"), {{"won", std::to_string(toInteger(player, "friend_ranking"))},
                                                          {"played", std::to_string(toInteger(player, "friend_num"))}});
}

void showPets(Node& place, const json& player)
{
    constexpr float kPitch = 88, kHead = 0.78f;
    const std::vector<int> pets = toIntegers(decodedJson(fieldOf(player, "petList")));
    auto* strip = place.add<ScrollView>(ScrollView::Direction::Horizontal);
    strip->setBar(false);
    strip->setSize(place.size());
    strip->setPosition(place.size().width / 2, place.size().height / 2);
    strip->setInnerSize({kPitch * float(pets.size()), 0});
    strip->setTouchEnabled(kPitch * float(pets.size()) > place.size().width);
    for (size_t i = 0; i < pets.size(); ++i) {
        auto* head = strip->add<PetHead>(pets[i]);
        head->setScale(kHead);
        head->setPosition(kPitch * (float(i) + 0.5f), place.size().height / 2);
    }
}

ProfileStyle profile()
{
    ProfileStyle style;
    style.facts = {{"YAHTZEE_MYINFO_LEVEL", ProfileStyle::number("lv")},
                   {"YAHTZEE_MYINFO_SIGNATURE_UP", ProfileStyle::name("CHENG_HAO", "lv")},
                   {"YAHTZEE_MYINFO_LEAGUE_CT", ProfileStyle::name("YA_LEAGUE_0", "gold_ranking_index")},
                   {"YAHTZEE_MYINFO_EXP", expOf}};
    style.figures = {{"YAHTZEE_MYINFO_RANK", rankOf, "lobby_star"},
                     {"YAHTZEE_MYINFO_TOTAL_EARN", ProfileStyle::number("total_earning")},
                     {"MEILIZHI", ProfileStyle::number("flower_num"), "lobby_rose"}};
    style.games = [](const json& player) {
        return ProfileStyle::Games{toInteger(player, "win_play_num"), toInteger(player, "sum_play_num")};
    };
    style.gamesWon = "YAHTZEE_MYINFO_GAMES_WON";
    style.winRate = "YAHTZEE_MYINFO_WIN_RATE";
    style.treasures = showPets;
    style.gift = "SEND_GIFT";
    return style;
}

void flash(Node& panel, YahtzeeAnimation::Effect effect, Vec2 place, float scale, float seconds, int z)
{
    Node* shown = panel.add(std::move(effect), z);
    shown->setPosition(place);
    shown->setScale(scale);
    shown->run(sequence(wait(seconds), removeSelf()));
}

void addCoco(Node& panel)
{
    constexpr int kCoco = 5007, kBehind = -1;
    constexpr float kScale = 0.6f, kBeforeCoins = 2, kShine = 2, kCheer = 8;
    const Vec2 feet{76, panel.size().height - 16}, coins = feet + Vec2{120, 96};
    auto* coco = panel.add(std::make_unique<PetAnimation>(kCoco), kBehind);
    coco->setPosition(feet);
    coco->setScale(kScale);
    coco->standByAnimation();
    const auto shine = [&panel, coins] {
        flash(panel, YahtzeeAnimation::shopGoldMoney(), coins, kScale, kShine, kBehind);
    };
    coco->run(forever(sequence(call([coco] { coco->winAnimation(); }), wait(kBeforeCoins), call(shine),
                               wait(kCheer - kBeforeCoins))));
}

void celebratePurchase(Node& box, const ShopPack& pack)
{
    constexpr float kLarge = 1.6f, kBurst = 1;
    constexpr int kAbove = 1;
    flash(box, pack.gold_num ? YahtzeeAnimation::shopBuyGlod() : YahtzeeAnimation::shopBuyDiamond(),
          {box.size().width / 2, box.size().height / 2}, kLarge, kBurst, kAbove);
}

StoreStyle store()
{
    StoreStyle style;
    style.sell("YA_SHOP_GOLDSHOP", YahtzeeConfigHelp::getShopGoldList, "YA_SHOP_DIAMONDSHOP",
               YahtzeeConfigHelp::getShopDiamondList, &YahtzeeShopPack::ya_icon);
    style.currency = "$";
    style.closesWhenPaid = false;
    style.log = 11;
    style.decorate = addCoco;
    style.celebrate = celebratePurchase;
    return style;
}

/// The key of the text that reminds the player of their scratch cards when gold is short.
std::string hintAtCards()
{
    return app->userData->of<Account>().items.empty() ? "" : "JB_BUZU_CARDS";
}

LeagueStyle league()
{
    LeagueStyle style;
    style.league = "YA_LEAGUE_0";
    style.endsIn = "YA_PVE_ENDS_IN";
    style.days = "YA_PVE_DAYS";
    style.hours = "YA_PVE_HRS";
    style.minutes = "YA_PVE_MIN";
    style.seconds = "YA_PVE_SECOND";
    style.logs = {15, 0, 16, 17, 0};
    style.prizesTitle = "YA_PVE_HELP_PRIZES";
    style.prizes = YahtzeeConfigHelp::getGroupRank;
    style.pointPrizes = YahtzeeConfigHelp::getGroupRankPoint;
    style.back = "YA_BACK";
    style.sleep = [](Node& chest) {
        Node* dreams = chest.add(YahtzeeAnimation::rankingSleepAnimation());
        dreams->setAnchor({0.5f, 0});
        dreams->setPosition(chest.size().width / 2, chest.size().height / 2);
    };
    style.wake = [](Node& chest) {
        constexpr float kScale = 0.75f;
        Node* treasures = chest.add(YahtzeeAnimation::rankingPiaoAnimation(), -1);
        treasures->setScale(kScale);
        treasures->setPosition(chest.size().width / 2, chest.size().height / 2);
        shakeAction(&chest, 0.05f, 15, 0.8f);
    };
    return style;
}

void celebrateLevel(Node& view)
{
    constexpr float kHeight = 1130, kWidth = 440;
    view.add(YahtzeeAnimation::winPiaoHua())->setPosition(view.size().width / 2, view.size().height / 2);
    const PlayerLevel* next = YahtzeeConfigHelp::getNextPetId(app->userData->getLevel());
    if (!next)
        return;
    Node* stage = view.find("stage");
    Node* promise = stage->add(Layout::loadNode("layout/yahtzee/NextPet.csb"));
    promise->setPosition(stage->size().width / 2, kHeight);
    promise->find("head")->add<PetHead>(next->pet);
    showText(*promise, "ttf",
             fillMarkers(YahtzeeConfigHelp::getTip("SHENGJI_HUODECHONGWU"), {{"value", std::to_string(next->level)}}),
             kWidth);
}

LevelUpStyle levelUp()
{
    LevelUpStyle style;
    style.sound = "level-up";
    style.levels = YahtzeeConfigHelp::getLevelConfig;
    style.showPet = [](Node& place, int pet) { place.add<PetHead>(pet); };
    style.givePet = [](int pet) {
        AppBase::getRunningScene()->add(std::make_unique<YahtzeeAwardAlert>(pet, 1, false, true), LobbyPopup::kZ);
    };
    style.celebrate = celebrateLevel;
    return style;
}

MailStyle mail()
{
    MailStyle style;
    style.title = "YA_TITLE_MAIL";
    style.none = "YA_MAIL_NOMAIL";
    style.letter = style.claimed = "YA_MAIL_RECEIVESUCCESS";
    style.remove = "YA_MAIL_DELECTALL";
    style.removeOne = "YA_MAIL_DELECT";
    style.removedOne = "YA_DELETE_SUCCESS";
    style.showThing = [](Sprite& sign, const std::string& thing, float room) {
        Sheets::use(sign, "yahtzee_sd/yahtzee_icon yahtzee_sd/yahtzee_pet_icon");
        showItem(sign, thing, room);
    };
    style.other = {"YA_MAIL_MESSAGE", "YA_MAIL_RECORD", showChallengeRecords, findNewChallengeRecords};
    return style;
}

} // namespace

void describeLobby(LobbyStyle& style)
{
    style.layouts = "yahtzee";
    style.store = store();
    style.shortage.otherGold = hintAtCards;
    style.offer = describeOffers();
    style.settings = settings();
    style.rules = rules();
    style.profile = profile();
    style.league = league();
    style.levelUp = levelUp();
    style.mail = mail();
}

} // namespace yahtzee
