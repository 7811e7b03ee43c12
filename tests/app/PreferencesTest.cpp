/*
 * Checks that preferences take effect in memory at once, reach the disk with the next frame and
 * outlive what can go wrong with the file. The fixture points the static Preferences at a folder
 * of its own, and restart() saves and reloads them. The tests then cut, damage or block the file
 * by hand and look at which values come back.
 */
#include "engine/io/Preferences.h"
#include "engine/io/Files.h"
#include "support/StageTest.h"

#include <csignal>
#include <filesystem>
#include <sys/resource.h>

namespace {

class PreferencesTest : public StageTest {
protected:
    // Preferences are static, so the values of an earlier test would still be there. The folder is
    // emptied and set before load(), which then starts from nothing.
    PreferencesTest()
    {
        std::filesystem::remove_all(folder_);
        Files::setWritableFolder(folder_);
        Preferences::load();
    }
    ~PreferencesTest() override
    {
        Files::setWritableFolder(before_);
        Preferences::load();
    }

    /// Lets the next frame save the preferences, and loads them again, as a new start does.
    void restart()
    {
        advance(0);
        Preferences::load();
    }
    std::string content() { return Files::read(file()).value_or(""); }
    std::string file() { return folder_ + "/preferences.txt"; }

private:
    // Must stay above folder_, which is built from it. Both are set before the constructor's body
    // changes the writable folder, so the destructor can put the old one back.
    std::string before_ = Files::writableFolder();
    std::string folder_ = before_ + "preferences";
};

TEST_F(PreferencesTest, ValuesAreInForceAtOnceAndSurviveARestart)
{
    // Holds what a text format could trip over: quotes, braces, a backslash, line breaks, letters
    // beyond ASCII and great length.
    const std::string text = "{\"name\":\"\\u0645\"}\n\"عربي\" 🎲\r\n" + std::string(20000, 'x');
    EXPECT_TRUE(Preferences::flag("music", true));
    EXPECT_FALSE(Preferences::flag("music", false));
    EXPECT_EQ(Preferences::text("share"), "");
    Preferences::setFlag("music", false);
    // Does not fit into 32 bits.
    Preferences::setNumber("id", -5000000000);
    Preferences::setText("share", text);
    Preferences::setText("gone", "soon");
    Preferences::remove("gone");
    // The first run reads the values from memory, the second reads them from the file, after
    // restart().
    for (int run = 0; run < 2; ++run) {
        EXPECT_FALSE(Preferences::flag("music", true));
        EXPECT_EQ(Preferences::number("id"), -5000000000);
        EXPECT_EQ(Preferences::text("share"), text);
        EXPECT_EQ(Preferences::text("gone", "never set"), "never set");
        EXPECT_EQ(Preferences::number("share", 7), 7) << "a value of another kind";
        restart();
    }
    Preferences::remove("share");
    restart();
    EXPECT_EQ(Preferences::text("share"), "");
}

TEST_F(PreferencesTest, ACrashWhileWritingLosesNothingThatWasSaved)
{
    Preferences::setFlag("first", true);
    // The file's size after each save, so sizes[i] is the length at which round i is complete. The
    // search below needs these to grow.
    std::vector<size_t> sizes;
    for (int round = 0; round < 5; ++round) {
        Preferences::setNumber("round", round);
        advance(0);
        sizes.push_back(content().size());
    }
    const std::string whole = content();
    for (size_t cut = sizes[0]; cut <= whole.size(); cut += 3) {
        Files::write(file(), whole.substr(0, cut));
        Preferences::load();
        EXPECT_TRUE(Preferences::flag("first", false)) << cut;
        // The last round that lies wholly before the cut. With sizes 40, 60 and 80 and a cut at
        // 65, upper_bound finds 80 at index 2, so round 1 must have survived. A later round may be
        // readable too, hence EXPECT_GE.
        auto saved = std::upper_bound(sizes.begin(), sizes.end(), cut) - sizes.begin() - 1;
        EXPECT_GE(Preferences::number("round", -1), saved) << cut;
        // The file may now end in the middle of an entry. What is saved behind such a stump must
        // be readable as well.
        Preferences::setText("after", "works");
        restart();
        EXPECT_EQ(Preferences::text("after"), "works") << cut;
        EXPECT_GE(Preferences::number("round", -1), saved) << cut;
    }
}

TEST_F(PreferencesTest, ADamagedFileKeepsItsGoodPart)
{
    for (const char* key : {"a", "b", "c"}) {
        Preferences::setText(key, std::string("value of ") + key);
        advance(0);
    }
    for (const std::string& damage : {std::string(6, '\0'), std::string("\xFF\xFE{{[["), std::string("\n\n\"\n")}) {
        std::string damaged = content();
        // Replaces as many bytes as it puts in, so the file keeps its length and only the value of
        // b is hit. The value is set anew at the end of each round, so the next round finds it
        // again.
        damaged.replace(damaged.find("value of b"), damage.size(), damage);
        Files::write(file(), damaged);
        Preferences::load();
        EXPECT_EQ(Preferences::text("a"), "value of a");
        EXPECT_EQ(Preferences::text("b", "lost"), "lost");
        EXPECT_EQ(Preferences::text("c"), "value of c");
        Preferences::setText("b", "value of b");
        restart();
        EXPECT_EQ(Preferences::text("b"), "value of b");
    }
}

TEST_F(PreferencesTest, AFullDiskLosesNothing)
{
    Preferences::setText("before", "saved");
    advance(0);
    rlimit usual{};
    getrlimit(RLIMIT_FSIZE, &usual);
    // Going over the size limit raises SIGXFSZ, which would end the process. Ignored, it lets the
    // write fail with an error, as on a full disk.
    auto* handler = signal(SIGXFSZ, SIG_IGN);
    // Leaves room for 100 more bytes, far fewer than the 5000 of the next value, so its save
    // breaks off halfway.
    rlimit full{content().size() + 100, usual.rlim_max};
    setrlimit(RLIMIT_FSIZE, &full);
    Preferences::setText("during", std::string(5000, 'x'));
    advance(0);
    setrlimit(RLIMIT_FSIZE, &usual);
    signal(SIGXFSZ, handler);

    EXPECT_EQ(content().size(), full.rlim_cur) << "the disk was not full";
    EXPECT_EQ(Preferences::text("during").size(), 5000u);
    Preferences::setFlag("after", true);
    restart();
    EXPECT_EQ(Preferences::text("before"), "saved");
    EXPECT_EQ(Preferences::text("during").size(), 5000u);
    EXPECT_TRUE(Preferences::flag("after", false));
}

TEST_F(PreferencesTest, ManyChangesCostOneWriteAndOldValuesMakeRoom)
{
    std::string text(5000, 'x');
    for (int i = 0; i < 100; ++i)
        Preferences::setText("log", text + std::to_string(i));
    // No frame has run since the changes, so there is no file yet. The frame that follows writes
    // just the last of the hundred values, about 5000 bytes.
    EXPECT_EQ(content(), "");
    advance(0);
    EXPECT_LT(content().size(), 6000u);

    Preferences::setFlag("old", true);
    // 300 saves of about 5000 bytes would add up to 1.5 million, so the file stays below the limit
    // only if outdated values are dropped. "old", set just once, must outlive that.
    for (int i = 0; i < 300; ++i) {
        Preferences::setText("log", text + std::to_string(i));
        advance(0);
        ASSERT_LT(std::filesystem::file_size(file()), 300000u);
    }
    restart();
    EXPECT_EQ(Preferences::text("log"), text + "299");
    EXPECT_TRUE(Preferences::flag("old", false));
}

} // namespace
