/*
 * Checks which picture sheets get loaded, how long they stay and which file stands behind a
 * sheet's name. The tests write small sheets and layouts to temporary files and load them through
 * the layout code. The sheets differ in the width of their one frame, so a node's width tells
 * which sheet its picture came from. Layouts, loaded sheets and Sheets::fileOf outlast a single
 * test, so the fixture clears or restores what it can.
 */
#include "engine/nodes/Sheets.h"
#include "engine/layout/LayoutFile.h"
#include "engine/nodes/Sprite.h"
#include "engine/render/Pictures.h"
#include "support/Eventually.h"
#include "support/StageTest.h"
#include "support/TemporaryFiles.h"

namespace {

// Stands outside the fixture because Sheets::fileOf is a plain function pointer: a lambda stored
// there can't capture anything.
std::string shownLanguage = "en";

class SheetsTest : public StageTest {
protected:
    SheetsTest() { LayoutFile::releaseAll(); }
    ~SheetsTest() override
    {
        LayoutFile::releaseAll();
        Sheets::fileOf = fileOf;
    }

    // Writes a sheet with a single frame that covers the whole picture, width x 4.
    void write(const std::string& name, const std::string& frame, int width = 4)
    {
        files.write(name + ".json",
                    R"({"frames": {")" + frame + R"(": {"area": [0, 0, )" + std::to_string(width) + ", 4]}}}");
        Image(width, 4).savePng(name + ".png");
    }

    // Uses 40 other sheets one after the other and lets go of each, which pushes out sheets that
    // nobody uses any more. advance(0) runs the stage without letting time pass.
    void visitOthers()
    {
        for (int i = 0; i < 40; ++i) {
            const std::string name = "other" + std::to_string(i);
            write(name, name + ".png");
            Node* other = scene->add<Node>();
            Sheets::use(*other, name);
            other->remove();
            advance(0);
        }
    }

    Node* show(const std::string& layout) { return scene->add(LayoutFile::load(layout)); }
    float widthOf(const std::string& part) const { return scene->find(part)->size().width; }

    TemporaryFiles files;
    // Keeps the function found at the start, since the destructor has to put it back for later
    // tests.
    std::string (*const fileOf)(const std::string&) = Sheets::fileOf;
};

TEST_F(SheetsTest, ALayoutBringsItsSheetsAndThoseOfItsPieces)
{
    write("hall", "door.png");
    write("kit", "row.png", 5);
    write("own", "sign.png", 6);
    // The sheet "kit" and the picture "row" are defaults. The second Use below replaces both, and
    // "sign.png" is found in "own" alone, so a width of 6 proves that its sheet was taken.
    files.write("layout/Row.xml", R"(<Sprite sheet="kit" name="{name}" picture="#{picture:row}.png"/>)");
    files.write("layout/Hall.xml", R"(
        <Node sheet="hall">
            <Sprite name="door" picture="#door.png"/>
            <Use layout="Row" name="row"/>
            <Use layout="Row" sheet="own" name="sign" picture="sign"/>
        </Node>)");
    Node* hall = show("layout/Hall");
    EXPECT_EQ(widthOf("door"), 4);
    EXPECT_EQ(widthOf("row"), 5);
    EXPECT_EQ(widthOf("sign"), 6);

    // The hall is still on the scene, so its sheet has to survive the crowd. The same call after
    // its removal drives it out.
    visitOthers();
    EXPECT_TRUE(Pictures::sheetLoaded("hall"));
    EXPECT_TRUE(Pictures::sheetLoaded("other39")) << "it may be wanted again";
    EXPECT_FALSE(Pictures::sheetLoaded("other0"));
    hall->remove();
    advance(0);
    visitOthers();
    EXPECT_FALSE(Pictures::sheetLoaded("hall"));
}

TEST_F(SheetsTest, AnotherLanguageHasItsOwnPictures)
{
    write("title/en", "title.png", 10);
    write("title/ar", "title.png", 20);
    files.write("layout/Hall.xml", R"(<Sprite name="title" sheet="title" picture="#title.png"/>)");
    Sheets::fileOf = [](const std::string& name) { return name + "/" + shownLanguage; };
    show("layout/Hall");
    auto* title = scene->find<Sprite>("title");
    EXPECT_EQ(title->size().width, 10);
    // Goes back to languages shown before, so a sheet kept from an earlier turn must not be mixed
    // up with the present one.
    for (const auto& [next, width] : {std::pair("ar", 20.0f), std::pair("en", 10.0f), std::pair("ar", 20.0f)}) {
        shownLanguage = next;
        Sheets::exchange();
        title->setPicture("#title.png");
        EXPECT_EQ(title->size().width, width) << next;
    }
    shownLanguage = "en"; // this time without a call of exchange()
    show("layout/Hall")->setName("another");
    EXPECT_EQ(widthOf("another"), 10);
}

TEST_F(SheetsTest, ALayoutCanBeReadAhead)
{
    write("match", "board.png");
    write("kit", "row.png");
    files.write("layout/Match.xml", R"(<Node sheet="match"><Sprite sheet="kit"/></Node>)");
    LayoutFile::readAhead("layout/Match");
    EXPECT_FALSE(Pictures::sheetLoaded("match")) << "somebody waits for it";
    // The reading goes on in the background, and the stage has to run for the sheets to arrive.
    // The sprite's "kit" counts as well as the root's "match".
    EXPECT_TRUE(eventually([&] {
        advance(0);
        return Pictures::sheetLoaded("match") && Pictures::sheetLoaded("kit");
    }));
}

TEST_F(SheetsTest, AFrameThatIsMissingIsToldOnce)
{
    testing::internal::CaptureStderr();
    scene->add<Sprite>("#nowhere.png");
    scene->add<Sprite>("#nowhere.png");
    const std::string log = testing::internal::GetCapturedStderr();
    const size_t told = log.find("#nowhere.png");
    EXPECT_NE(told, std::string::npos);
    // Searches on behind the first mention, so a second message for the same frame would be found.
    EXPECT_EQ(log.find("#nowhere.png", told + 1), std::string::npos);
}

} // namespace
