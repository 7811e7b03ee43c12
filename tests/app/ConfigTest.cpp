#include "app/Globals.h"
#include "app/product/baloot/config/BalootConfigHelp.h"
#include "app/product/guess/config/GuessConfigHelp.h"
#include "app/product/ludo/config/LudoConfigHelp.h"
#include "app/product/spy/config/SpyConfigHelp.h"
#include "app/product/yahtzee/config/YahtzeeConfigHelp.h"
#include "engine/nodes/Label.h"

#include <gtest/gtest.h>

namespace {

using Ids = std::vector<int>;

template <class Rows> Ids idsOf(const Rows& rows)
{
    Ids ids;
    for (const auto& row : rows)
        ids.push_back(row.id);
    return ids;
}
template <class Row> Ids idsOf(const std::vector<const Row*>& rows)
{
    Ids ids;
    for (const Row* row : rows)
        ids.push_back(row->id);
    return ids;
}

class ConfigTest : public testing::Test {
protected:
    void SetUp() override
    {
        resetGlobals();
        BalootConfigHelp::clearConfig();
    }
    void TearDown() override { resetGlobals(); }
};

TEST_F(ConfigTest, TextsFollowTheLanguageAndBalootWaitsForItsClearing)
{
    const std::string english = BalootConfigHelp::getTip("SUN");
    LANGUAGE = "ar";
    EXPECT_EQ(LudoConfigHelp::getTip("CONFIRM"), "حسنًا");
    EXPECT_NE(YahtzeeConfigHelp::getTip("YES"), YahtzeeConfigHelp::getTip("YES", "en"));
    EXPECT_NE(SpyConfigHelp::getTip("START"), "START");
    EXPECT_EQ(BalootConfigHelp::getTip("SUN"), english);
    BalootConfigHelp::clearConfig();
    EXPECT_NE(BalootConfigHelp::getTip("SUN"), english);
}

TEST_F(ConfigTest, AnUnsetLanguageBecomesEnglishAndAnUnknownOneOnlyReadsIt)
{
    const std::string english = GuessConfigHelp::getTip("GUESS_TIP9", "en");
    EXPECT_EQ(english, "You need at least 500 Gold to join");
    EXPECT_EQ(GuessConfigHelp::getTip("GUESS_TIP9", "fr"), english);
    for (const char* language : {"fr", ""}) {
        LANGUAGE = language;
        EXPECT_EQ(GuessConfigHelp::getTip("GUESS_TIP9"), english);
    }
    EXPECT_EQ(LANGUAGE, "en");
}

TEST_F(ConfigTest, KeysAreMatchedLetterForLetter)
{
    EXPECT_EQ(LudoConfigHelp::getTip(""), "");
    EXPECT_EQ(LudoConfigHelp::getTip("confirm"), "");
    EXPECT_EQ(YahtzeeConfigHelp::getTip("PET_WAR_LORD"), "");
    EXPECT_EQ(YahtzeeConfigHelp::getTip("PET_WAR_LORD "), "War Lord");
    EXPECT_EQ(YahtzeeConfigHelp::getTip("CHENG_HAO31"), "") << "the title after the last level";
}

TEST_F(ConfigTest, QuickPhrasesAreFoundByTheNumberInAMessage)
{
    EXPECT_EQ(LudoConfigHelp::getChatInfo(3), LudoConfigHelp::getTip("I_WW_EAT_YOU"));
    EXPECT_EQ(YahtzeeConfigHelp::getChatInfo("15"), YahtzeeConfigHelp::getTip("KJY_NICE_MOVE"));
    EXPECT_EQ(BalootConfigHelp::getBalootChatInfo("4"), "THANKS");
    EXPECT_EQ(BalootConfigHelp::getBalootChatInfo(26), "WELL_PIAYED");
    for (const RowId& none : {RowId(0), RowId(28), RowId("hello")})
        EXPECT_EQ(LudoConfigHelp::getChatInfo(none) + YahtzeeConfigHelp::getChatInfo(none) +
                      BalootConfigHelp::getBalootChatInfo(none),
                  "");
    for (const std::string& language : LANGUAGE_LIST) {
        LANGUAGE = language;
        BalootConfigHelp::clearConfig();
        std::vector<std::string> phrases = LudoConfigHelp::getChatInfo();
        for (const std::string& phrase : YahtzeeConfigHelp::getChatInfo())
            phrases.push_back(phrase);
        for (const std::string& key : BalootConfigHelp::getBalootChatInfo())
            phrases.push_back(BalootConfigHelp::getTip(key));
        EXPECT_EQ(phrases.size(), 18u + 15 + 27);
        EXPECT_EQ(std::count(phrases.begin(), phrases.end(), ""), 0) << language;
    }
}

TEST_F(ConfigTest, ExperienceGivesTheLevelItsProgressAndItsReward)
{
    struct Case {
        const char* game;
        int experience, level, gained, span, missing, diamonds;
    };
    for (const Case& c : std::vector<Case>{
             {"ludo", 0, 1, 0, 15, 15, 10},
             {"ludo", 14, 1, 14, 15, 1, 10},
             {"ludo", 15, 2, 0, 50, 50, 20},
             {"ludo", 50000, 29, 50000 - 47815, 6000, 53815 - 50000, 500},
             {"ludo", 60000, 29, 60000 - 47815, 6000, 60000, 500},
             {"baloot", 0, 1, 0, 150, 150, 0},
             {"baloot", 149, 1, 149, 150, 1, 0},
             {"baloot", 150, 2, 0, 550, 550, 10},
             {"baloot", 700, 3, 0, 1000, 1000, 20},
             {"baloot", 600000, 30, 600000 - 577700, 0, 600000, 440},
             {"yahtzee", 0, 1, 0, 2, 2, 0},
             {"yahtzee", 20, 3, 4, 28, 24, 20},
             {"yahtzee", 15403, 29, 1867, 1868, 1, 430},
             {"yahtzee", 20000, 30, 20000 - 15404, -1, 20000, 0},
         }) {
        const std::string game = c.game;
        const auto pick = [&](auto ludo, auto baloot, auto yahtzee) {
            return (game == "ludo" ? ludo : game == "baloot" ? baloot : yahtzee)(c.experience);
        };
        const LevelExp exp =
            pick(&LudoConfigHelp::getCurExp, &BalootConfigHelp::getCurExp, &YahtzeeConfigHelp::getCurExp);
        EXPECT_EQ(pick(&LudoConfigHelp::getLevel, &BalootConfigHelp::getLevel, &YahtzeeConfigHelp::getLevel), c.level);
        EXPECT_EQ((Ids{exp.gained, exp.span, exp.missing}), (Ids{c.gained, c.span, c.missing}))
            << game << " " << c.experience;
        EXPECT_EQ(pick(
                      &LudoConfigHelp::getDiamonds, &BalootConfigHelp::getDiamonds,
                      +[](int experience) { return YahtzeeConfigHelp::getLevelConfig(experience).diamonds; }),
                  c.diamonds);
    }
}

TEST_F(ConfigTest, GiftsOfAllGamesHaveOneForm)
{
    EXPECT_EQ(idsOf(LudoConfigHelp::getCartoonConfig()), (Ids{19, 12, 13, 8, 9, 10, 11, 24, 1, 2, 3, 4, 5}));
    EXPECT_EQ(LudoConfigHelp::getCartoonConfig(7), nullptr);
    EXPECT_EQ(LudoConfigHelp::getCartoonConfig(8)->offset, (std::array<int, 4>{65, 28, 1, -100}));
    EXPECT_EQ(BalootConfigHelp::getCartoonConfig(1)->offset, (std::array<int, 4>{75, 80, 1, 0}));

    EXPECT_EQ(idsOf(YahtzeeConfigHelp::getGiftConfig()), (Ids{12, 13, 14, 15, 16}));
    const GiftItem* star = YahtzeeConfigHelp::getGiftById(15);
    EXPECT_EQ((Ids{star->price, star->gold, star->value}), (Ids{40, 0, 40}));
    EXPECT_EQ(YahtzeeConfigHelp::getTip(star->desc), "Star");
    for (const GiftItem& gift : SpyConfigHelp::getGiftConfig())
        EXPECT_EQ(GuessConfigHelp::getGiftById(gift.id)->pic, gift.pic) << "the spy game shows pictures of the other";
    EXPECT_EQ(SpyConfigHelp::getGiftById(17), nullptr);
}

TEST_F(ConfigTest, ItemsAreKnownByTheirNumbersAndAwardsByTheirWords)
{
    struct Case {
        ItemId item;
        int type;
        ItemCategory category;
        const char* icon;
        const char* name;
    };
    for (const Case& c : std::vector<Case>{
             {5001, YahtzeeConfigHelp::ITEM_PET, ItemCategory::Pet, "icon_vexo.png", "PET_VEXO"},
             {"2003", YahtzeeConfigHelp::ITEM_SKIN, ItemCategory::Skin, "ya_2003.png", "PF2"},
             {"1002", YahtzeeConfigHelp::ITEM_CARD, ItemCategory::Card, "ya_1002.png", "DIAMONDS2_CARD"},
             {"gold", 0, ItemCategory::Gold, "yahtzee_hall_gold.png", nullptr},
             {3001, 3, ItemCategory::None, "3001.png", nullptr},
             {5999, 5, ItemCategory::Pet, "5999.png", nullptr},
         }) {
        EXPECT_EQ(YahtzeeConfigHelp::itemType(c.item), c.type);
        EXPECT_EQ(YahtzeeConfigHelp::getCategory(c.item), c.category) << c.icon;
        EXPECT_EQ(YahtzeeConfigHelp::getItemIcon(c.item), c.icon);
        const ItemConfig* config = YahtzeeConfigHelp::getItemConfig(c.item);
        EXPECT_EQ(config ? config->name : "", c.name ? c.name : "");
    }
}

TEST_F(ConfigTest, EveryFifthLevelBringsAPet)
{
    for (auto [level, next, pet] :
         std::vector<std::array<int, 3>>{{4, 5, 5014}, {5, 10, 5040}, {24, 25, 5043}, {29, 30, 5033}}) {
        EXPECT_EQ(YahtzeeConfigHelp::getNextPetId(level)->level, next);
        EXPECT_EQ(YahtzeeConfigHelp::getNextPetId(level)->pet, pet);
    }
    EXPECT_EQ(YahtzeeConfigHelp::getNextPetId(30), nullptr);
    EXPECT_EQ(YahtzeeConfigHelp::getDiamondsByLevel(31), nullptr);
}

TEST_F(ConfigTest, ShopsListWhatTheySellInTheirOrder)
{
    EXPECT_EQ(idsOf(YahtzeeConfigHelp::getShopInfo("pet")), (Ids{5016, 5046, 5012, 5021, 5013, 5018}));
    EXPECT_EQ(idsOf(YahtzeeConfigHelp::getShopInfo("skin")), (Ids{2008, 2004}));
    EXPECT_TRUE(YahtzeeConfigHelp::getShopInfo("ticket").empty());
    EXPECT_EQ(SpyConfigHelp::getShopGoldList().back().spy_icon, "spy_shop_gold6");
    const GuessShopPack& pack = GuessConfigHelp::getShopDiamondList().front();
    EXPECT_EQ(pack.id, "7");
    EXPECT_EQ(pack.diamond_num, 100);
}

TEST_F(ConfigTest, ACampaignRealmKnowsHowFarThePlayerIs)
{
    const MyPveInfo mine{{2, {3}}, {1, {0}}};
    EXPECT_EQ(YahtzeeConfigHelp::getPlayerProgress(0, {{0, {}}}), std::pair(0, 1));
    EXPECT_EQ(YahtzeeConfigHelp::getPlayerProgress(3, mine), std::pair(0, 1));
    EXPECT_EQ(YahtzeeConfigHelp::getPlayerProgress(2, mine), std::pair(2, 5));
    EXPECT_EQ(YahtzeeConfigHelp::getPlayerProgress(2, {{2, {0}}}), std::pair(5, 5));

    EXPECT_EQ(idsOf(YahtzeeConfigHelp::getPveListById({5, 99, 2})), (Ids{2, 5}));
    EXPECT_EQ(YahtzeeConfigHelp::getPveInfoById(99).icon, "");
    const PveStage* boss = YahtzeeConfigHelp::getPveRealmInfoById("5");
    EXPECT_EQ(boss->boss, "1");
    EXPECT_EQ(boss->award[0], std::pair(std::string("1002"), 5));
}

TEST_F(ConfigTest, DrawingToolsOfAnotherClientMayNotExistHere)
{
    EXPECT_EQ(GuessConfigHelp::getEraserConfigById("6")->value, 0);
    EXPECT_EQ(GuessConfigHelp::getPenConfigById(0), nullptr);
    EXPECT_EQ(GuessConfigHelp::getPaletteColorConfigById(0)->value, "F8F9E0");
    EXPECT_EQ(GuessConfigHelp::getPaletteColorConfig().size(), 11u);
    EXPECT_EQ(GuessConfigHelp::getPaletteColorConfig(false).front()->id, 1);
}

TEST_F(ConfigTest, TutorialStepsAreFoundByNumberOrText)
{
    EXPECT_EQ(LudoConfigHelp::getGuideById(3), LudoConfigHelp::getGuideById("3"));
    EXPECT_EQ(LudoConfigHelp::getGuideById(60), nullptr);
    EXPECT_EQ(BalootConfigHelp::getGuideById(6)->offset, (Vec2{-8, 0}));
    EXPECT_EQ(YahtzeeConfigHelp::getGuideById(8)->fingerPos, (std::vector<float>{0.7f, 0.23f}));
    EXPECT_EQ(YahtzeeConfigHelp::getGuideById(20), nullptr);
}

} // namespace
