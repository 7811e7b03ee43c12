/*
 * Runs the table checker on the client's real tables, which must have no problems, and then on a
 * copy with known faults. The faults go in together and are checked in one run, so the test also
 * shows that one doesn't hide another and that none brings extra reports. The paths are relative,
 * so the tests have to run in the folder that holds res and src.
 */
#include "TableCheck.h"

#include "engine/io/Files.h"

#include <algorithm>
#include <filesystem>
#include <gtest/gtest.h>
#include <unistd.h>

namespace fs = std::filesystem;

namespace {

TEST(TableCheckTest, TheTablesOfTheClientAreSound)
{
    EXPECT_EQ(TableCheck("res", "src").problems(), std::vector<std::string>());
}

/// Works on a copy of the tables, in which one place after another is damaged.
class DamagedTablesTest : public testing::Test {
protected:
    // Both the root and the writable folder point to the copy, so replace reads and writes there
    // and leaves the real tables alone.
    void SetUp() override
    {
        fs::create_directories(folder_ + "/src/app/product/spy");
        fs::copy("res/config", folder_ + "/config", fs::copy_options::recursive);
        Files::setWritableFolder(folder_);
        Files::setRoots({folder_});
    }
    // Puts the folders back before the copy goes, since the settings of Files outlast this test.
    void TearDown() override
    {
        Files::setRoots({"res"});
        Files::setWritableFolder(".");
        fs::remove_all(folder_);
    }

    // Changes only the first place where the text occurs. The file has to exist, and a text that
    // isn't found fails the test, so a table that has changed can't quietly leave a fault out.
    void replace(const std::string& file, const std::string& old, const std::string& fresh)
    {
        std::string content = *Files::read(file);
        const size_t place = content.find(old);
        ASSERT_NE(place, std::string::npos) << old;
        Files::write(file, content.replace(place, old.size(), fresh));
    }

    // The process id keeps test runs at the same time out of each other's folders.
    const std::string folder_ = fs::temp_directory_path() / ("tables" + std::to_string(getpid()));
};

TEST_F(DamagedTablesTest, EveryFaultIsNamedWithItsPlace)
{
    struct Fault {
        std::string file, sound, damaged;
        std::vector<std::string> problems;
    };
    // These two come from the source file that is written further down, the others from the
    // damaged tables.
    std::vector<std::string> expected{"src/app/product/spy/SpyView.cpp: SPY_LOSE has no text",
                                      "src/app/product/spy/SpyView.cpp: SPY_NPC has no text"};
    // One fault can bring two problems. A renamed key is unknown in English and its old name is
    // missing. A row is compared with the one before, so when row 1 loses a field it is row 2 that
    // differs, and the missing field is named as well.
    for (const Fault& fault : std::vector<Fault>{
             {"config/ludo/tip/ar.json",
              R"("OK":)",
              R"("OKAY":)",
              {"config/ludo/tip/ar.json: OKAY is missing in English", "config/ludo/tip/ar.json: OK is missing"}},
             {"config/ludo/tip/cn.json",
              "@LEAGUE@",
              "@league@",
              {"config/ludo/tip/cn.json: PROMOTE_MSG has other placeholders than in English"}},
             {"config/guess/tip/in.json",
              "%s",
              "%d",
              {"config/guess/tip/in.json: GUESS_WELCOME has other placeholders than in English"}},
             {"config/spy/tip/tw.json",
              R"("SPY_NPC": "Vexo")",
              R"("SPY_NPC": "Vexo", "SPY_NPC": "")",
              {"config/spy/tip/tw.json: \"SPY_NPC\" stands there twice",
               "config/spy/tip/tw.json: SPY_NPC has no text"}},
             {"config/ludo/GiftConfig.json",
              "CHARM_LABBER",
              "CHARM_LABER",
              {"ludo/GiftConfig 1 desc: CHARM_LABER has no text"}},
             {"config/baloot/playerLevel.json",
              R"("exp": 150,)",
              "",
              {"config/baloot/playerLevel.json: 2 has other fields than the row before",
               "baloot/playerLevel 1 exp: the field is missing"}},
             {"config/yahtzee/shop.json",
              R"("gold": 500000)",
              R"("gold": "500000")",
              {"config/yahtzee/shop.json: 5046 has other fields than the row before",
               "yahtzee/shop 5016 gold: \"500000\" is of the wrong kind"}},
             {"config/yahtzee/pet.json",
              R"("skillId": 0)",
              R"("skillId": 3999)",
              {"yahtzee/pet 5001 skillId: petSkill/3999 does not exist"}},
             {"config/yahtzee/pveRealm.json", "1002", "1003", {"yahtzee/pveRealm 0 award: 1003 is no item"}},
         }) {
        replace(fault.file, fault.sound, fault.damaged);
        expected.insert(expected.end(), fault.problems.begin(), fault.problems.end());
    }
    // A source file for the checker to search for text names. The name that is put together with a
    // number and the text passed with true bring no problem; of the two names in the condition,
    // only the one without a text is reported.
    Files::write("src/app/product/spy/SpyView.cpp", R"(
        GlobalLanguageHandle(panel->find("btn_start"), "START");
        GlobalLanguageHandle(panel->find("ttf_name"), "Somebody", true);
        GlobalLanguageHandle(title, won ? "SPY_WIN" : "SPY_LOSE");
        toast(LudoConfigHelp::getTip("CHENG_HAO" + std::to_string(level)) + LudoConfigHelp::getTip("SPY_NPC"));)");

    std::vector<std::string> found = TableCheck(folder_, folder_ + "/src").problems();
    for (std::string& problem : found)
        if (problem.rfind(folder_, 0) == 0)
            problem.erase(0, folder_.size() + 1);
    // The order of the reports doesn't matter, but their number does: a problem reported twice
    // would fail.
    std::sort(found.begin(), found.end());
    std::sort(expected.begin(), expected.end());
    EXPECT_EQ(found, expected);
}

} // namespace
