/*
 * Runs the checker of the client's configuration tables and texts, once over the real files and
 * once over damaged ones. The second test writes altered copies of several tables and one made-up
 * source file, lets a single run look at everything, and compares the complete list of complaints.
 * A fault that goes unnoticed and a complaint too many therefore both fail it.
 */
#include "TableCheck.h"

#include "support/TemporaryFiles.h"

#include <algorithm>
#include <gtest/gtest.h>

namespace {

// Both folders are relative, so this depends on the working directory from which the tests are
// run.
TEST(TableCheckTest, TheTablesOfTheClientAreSound)
{
    EXPECT_EQ(TableCheck("res", "src").problems(), std::vector<std::string>());
}

TEST(TableCheckTest, EveryFaultIsNamedWithItsPlace)
{
    const TemporaryFiles files;
    // One damage to one file: the first occurrence of sound gives way to damaged, which must
    // produce exactly the listed problems.
    struct Fault {
        std::string file, sound, damaged;
        std::vector<std::string> problems;
    };
    // A folder of its own keeps the client's real sources out of this run, so that the one file
    // written below is the only code searched for keys.
    const std::string source = Files::writableFolder() + "src";
    std::vector<std::string> expected{source + "/app/product/spy/SpyView.cpp: SPY_LOSE has no text",
                                      source + "/app/product/spy/SpyView.cpp: SPY_NPC has no text",
                                      source + "/app/product/spy/SpyView.cpp: SPY_TITEL has no text"};
    // One damage can cause two complaints. Renaming "OK" to "OKAY" leaves one key that English
    // lacks and another that is missing. Removing exp from the first row is reported for that row
    // and also for row 2, which now differs from the row before it.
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
        std::string content = *Files::read(fault.file);
        // Stops with the file's name when a table has changed and no longer holds the text to
        // damage; replace() would otherwise throw for a position that does not exist.
        ASSERT_NE(content.find(fault.sound), std::string::npos) << fault.file;
        files.write(fault.file, content.replace(content.find(fault.sound), fault.sound.size(), fault.damaged));
        expected.insert(expected.end(), fault.problems.begin(), fault.problems.end());
    }
    // Shows the checker several ways in which code names a text. No complaint is expected for
    // "Somebody", passed with true as a third argument, nor for the pieces of the key joined
    // around a number. Both branches of a condition are looked at, since SPY_LOSE is found in the
    // second.
    files.write("src/app/product/spy/SpyView.cpp", R"(
        GlobalLanguageHandle(panel->find("btn_start"), "START");
        GlobalLanguageHandle(panel->find("ttf_name"), "Somebody", true);
        GlobalLanguageHandle(title, won ? "SPY_WIN" : "SPY_LOSE");
        say("ttf_title", "SPY_TITEL");
        toast(LudoConfigHelp::getTip("CHENG_HAO" + std::to_string(level) + "_LONG") + LudoConfigHelp::getTip("SPY_NPC"));)");

    std::vector<std::string> found = TableCheck("res", source).problems();
    // The order of the complaints does not matter here, but their number does: sorting keeps
    // duplicates.
    std::sort(found.begin(), found.end());
    std::sort(expected.begin(), expected.end());
    EXPECT_EQ(found, expected);
}

} // namespace
