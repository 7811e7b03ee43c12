#include "app/GlobalFun.h"
#include "app/Globals.h"
#include "engine/layout/LayoutCheck.h"
#include "engine/layout/LayoutFile.h"
#include "engine/nodes/Clip.h"
#include "engine/nodes/Progress.h"
#include "engine/nodes/Sheets.h"
#include "engine/ui/CheckBox.h"
#include "engine/ui/PageView.h"
#include "engine/ui/TextField.h"
#include "support/StageTest.h"
#include "support/TemporaryFiles.h"

namespace {

using Lines = std::vector<std::string>;

class LayoutTest : public StageTest {
protected:
    LayoutTest() { LayoutFile::releaseAll(); }
    ~LayoutTest() override
    {
        LayoutFile::releaseAll();
        LayoutFile::isFromRight = isFromRight;
        Sheets::fileOf = sheetFor;
    }

    Node* show(const std::string& xml)
    {
        files.write("layout/test/Page.xml", xml);
        auto root = LayoutFile::load("layout/test/Page.csb");
        return root ? scene->add(std::move(root)) : nullptr;
    }

    TemporaryFiles files;
    bool (*const isFromRight)() = LayoutFile::isFromRight;
    std::string (*const sheetFor)(const std::string&) = Sheets::fileOf;
};

void expectPlace(const Node* node, Vec2 position, Size size)
{
    ASSERT_NE(node, nullptr);
    EXPECT_FLOAT_EQ(node->position().x, position.x) << node->name();
    EXPECT_FLOAT_EQ(node->position().y, position.y) << node->name();
    EXPECT_FLOAT_EQ(node->size().width, size.width) << node->name();
    EXPECT_FLOAT_EQ(node->size().height, size.height) << node->name();
}

TEST_F(LayoutTest, NodesGetWhatTheFileSays)
{
    Node* root = show(R"(
        <Node name="page" width="400" height="200">
            <Node name="front" z="3" tag="7" x="10" y="20" anchor="0.5 1" scale="2" scaleY="-1" rotation="30"
                  opacity="100" visible="false" cascadesOpacity="true" color="#ff8000"/>
            <Node name="back" z="-1"/>
        </Node>)");
    ASSERT_NE(root, nullptr);
    expectPlace(root, {0, 0}, {400, 200});
    EXPECT_EQ(root->children()[0]->name(), "back");
    Node* front = root->child(7);
    ASSERT_NE(front, nullptr);
    expectPlace(front, {10, 20}, {0, 0});
    EXPECT_EQ(front->anchor(), (Vec2{0.5f, 1}));
    EXPECT_EQ(front->scaleX(), 2);
    EXPECT_EQ(front->scaleY(), -1);
    EXPECT_EQ(front->rotation(), 30);
    EXPECT_EQ(front->opacity(), 100);
    EXPECT_FALSE(front->visible());
    EXPECT_TRUE(front->cascadesOpacity());
    EXPECT_EQ(front->color(), Color(255, 128, 0));
}

TEST_F(LayoutTest, SharesOfTheParentFollowItsSizeButNotOverWhatCodeHasSet)
{
    Node* root = show(R"(
        <Node width="100%" height="100%">
            <Node name="panel" x="50%" y="100%-40" width="100%-20" height="25%+5">
                <Node name="inside" x="10%" y="7" width="50%" height="9"/>
            </Node>
            <Node name="moved" x="50%" y="50%"/>
        </Node>)");
    Node *panel = root->child("panel"), *inside = panel->child("inside"), *moved = root->child("moved");
    expectPlace(root, {0, 0}, {720, 1280});
    expectPlace(panel, {360, 1240}, {700, 325});
    expectPlace(inside, {70, 7}, {350, 9});

    moved->setPosition(5, moved->position().y);
    panel->setSize({600, panel->size().height});
    root->setSize({1000, 800});
    expectPlace(root, {0, 0}, {1000, 800});
    expectPlace(panel, {500, 760}, {600, 205});
    expectPlace(inside, {60, 7}, {300, 9});
    expectPlace(moved, {5, 400}, {0, 0});
}

TEST_F(LayoutTest, WhatShowsFollowsTheWindow)
{
    Node* page = show(R"(
        <Node width="100%" height="100%">
            <Node name="panel" x="50%" y="100%-40" width="100%-20" height="9"/>
            <Node name="corner" x="100%-40" y="40"><Node name="fixed" x="5" width="720"/></Node>
            <ListView name="list" x="50%" y="50%" width="100%" height="50%"/>
            <Node name="beside" x="260" y="5"/>
            <Node name="halfway" y="50%"/>
            <Node name="design" x="50%" width="720" height="90"><Node name="end" x="700"/></Node>
        </Node>)");
    const auto addTo = [](Node& parent, Vec2 place, Size size) {
        Node* node = parent.add<Node>();
        node->setPosition(place);
        node->setSize(size);
        return node;
    };
    Node* group = scene->add<Node>();
    Node *left = addTo(*group, {60, 5}, {}), *middle = addTo(*group, {260, 5}, {}), *right = addTo(*page, {700, 5}, {});
    Node *filling = addTo(*scene, {}, {720, 1280}), *inside = addTo(*filling, {360, 640}, {100, 100});
    Node* row = addTo(*page->child("list"), {}, {720, 90});
    page->child("corner")->setPosition(690, 40); // moved away from its place in the file
    page->child("halfway")->setPosition(700, 640);
    const auto frame = std::make_shared<Frame>();
    frame->size = {720, 90};
    frame->texture = std::make_shared<Texture>(720, 90);
    Sprite* picture = scene->add<Sprite>(frame);
    Size heard;
    filling->whenScreenChanges([&] { heard = filling->size(); });

    stage.setWindow({500, 640});
    EXPECT_EQ(stage.size(), (Size{1000, 1280}));
    expectPlace(page->child("panel"), {500, 1240}, {980, 9});
    expectPlace(page->child("corner"), {970, 40}, {0, 0});
    expectPlace(page->find("fixed"), {5, 0}, {720, 0});
    expectPlace(page->find("beside"), {260, 5}, {0, 0});
    expectPlace(page->find("halfway"), {980, 640}, {0, 0});
    expectPlace(page->find("design"), {500, 0}, {720, 90});
    expectPlace(page->find("end"), {700, 0}, {0, 0});
    expectPlace(left, {60, 5}, {0, 0});
    expectPlace(middle, {400, 5}, {0, 0});
    expectPlace(right, {980, 5}, {0, 0});
    expectPlace(filling, {0, 0}, {1000, 1280});
    expectPlace(inside, {500, 640}, {100, 100});
    EXPECT_EQ(row->size(), (Size{1000, 90}));
    EXPECT_EQ(picture->size(), frame->size) << "it was as wide as the screen by chance";
    EXPECT_EQ(heard, (Size{1000, 1280}));
}

TEST_F(LayoutTest, WhatHasBeenPlacedForTheNewWindowIsNotMovedOnceMore)
{
    Node* page = show(R"(
        <Node width="100%" height="100%">
            <ListView name="list" x="50%" width="100%" height="300"><Node width="400" height="50" anchor="0.5 0.5"/></ListView>
            <PageView name="pages" x="50%" width="100%" height="300"/>
            <Button name="button" width="100%" height="100" textX="50%+40" text="OK"/>
            <Node name="strip" width="100%" height="9"/>
        </Node>)");
    auto* pages = page->find<PageView>("pages");
    for (int i = 0; i < 3; ++i)
        pages->add<Node>()->setSize(pages->size());
    pages->scrollToPage(1);
    Node &strip = *page->child("strip"), *mark = strip.add<Node>(), *half = strip.add<Node>();
    strip.fitToScreen([&] {
        mark->setPosition(300, 0);
        half->setSize({strip.size().width / 2, 9});
    });

    stage.setWindow({1440, 1280});
    expectPlace(page->child("list")->children()[0], {200, 275}, {400, 50});
    expectPlace(pages->children()[1], {1440, 0}, {1440, 300});
    EXPECT_EQ(pages->page(), 1);
    expectPlace(&page->find<Button>("button")->title(), {760, 50}, page->find<Button>("button")->title().size());
    expectPlace(mark, {300, 0}, {0, 0});
    EXPECT_EQ(half->size().width, 720);
}

TEST_F(LayoutTest, HoweverOftenTheWindowChangesAllComesBackToItsPlace)
{
    Node* page = show(R"(<Node width="100%" height="100%"><Node name="wide" width="100%-60" widest="700"/></Node>)");
    std::vector<Node*> nodes;
    for (float x = 0; x <= 720; x += 45) {
        nodes.push_back(page->add<Node>());
        nodes.back()->setPosition(x, 0);
    }
    for (float width : {700.0f, 650.0f, 500.0f, 560.0f, 900.0f, 2000.0f, 720.0f}) {
        stage.setWindow({width, 1280});
        EXPECT_EQ(page->child("wide")->size().width, std::min(width - 60, 700.0f));
    }
    for (size_t i = 0; i < nodes.size(); ++i)
        EXPECT_NEAR(nodes[i]->position().x, 45 * float(i), 0.01f);
}

TEST_F(LayoutTest, WhatIsMarkedChangesSidesWhereTextsAreReadFromTheRight)
{
    LayoutFile::isFromRight = [] { return true; };
    Node* root = show(R"(
        <Node mirror="true" x="10" width="400" height="200">
            <Node name="back" x="40" width="100" anchor="0 0.5" rotation="6">
                <Sprite name="arrow" x="50%+10" mirror="picture"/>
            </Node>
            <Node name="board" x="25%" mirror="false"><Node name="piece" x="30"/></Node>
        </Node>)");
    Node *back = root->find("back"), *arrow = root->find("arrow");
    const auto expectFromRight = [&](float width) {
        expectPlace(back, {width - 40, 0}, {100, 0});
        EXPECT_EQ(back->anchor(), (Vec2{1, 0.5f}));
        EXPECT_FLOAT_EQ(back->rotation(), -6) << "it leans to the other side";
        EXPECT_FLOAT_EQ(arrow->position().x, 40);
        EXPECT_TRUE(dynamic_cast<Sprite*>(arrow)->flipX());
        EXPECT_FLOAT_EQ(root->find("board")->position().x, width / 4);
        EXPECT_FLOAT_EQ(root->find("piece")->position().x, 30);
    };
    EXPECT_FLOAT_EQ(root->position().x, 10) << "it stands where code puts it";
    expectFromRight(400);
    root->setSize({600, 200});
    expectFromRight(600);

    LayoutFile::changeSides(*scene);
    expectFromRight(600);
    LayoutFile::isFromRight = [] { return false; };
    LayoutFile::changeSides(*scene);
    expectPlace(back, {40, 0}, {100, 0});
    EXPECT_FLOAT_EQ(back->rotation(), 6);
    EXPECT_FLOAT_EQ(arrow->position().x, 60);
    EXPECT_FALSE(dynamic_cast<Sprite*>(arrow)->flipX());
}

TEST_F(LayoutTest, PiecesAreUsedWithParameters)
{
    files.write("layout/common/Box.xml", R"(
        <Node tag="{number}" width="{width:100}" height="50" opacity="200">
            <Node name="{inner:box}_{number}" x="50%"/>
        </Node>)");
    files.write("layout/common/WideBox.xml", R"(<Use layout="common/Box" width="300" opacity="150"/>)");
    Node* root = show(R"(
        <Node>
            <Use name="plain" layout="common/Box"/>
            <Use name="full" layout="common/Box" number="4" inner="x" width="80" y="5"><Node name="more"/></Use>
            <Use name="wide" layout="common/WideBox" opacity="10" height="60"/>
        </Node>)");
    Node *plain = root->child("plain"), *full = root->child("full"), *wide = root->child("wide");
    expectPlace(plain, {0, 0}, {100, 50});
    EXPECT_EQ(plain->tag(), 0);
    EXPECT_EQ(plain->opacity(), 200);
    EXPECT_EQ(plain->children()[0]->name(), "") << "an attribute with an open blank is left out";
    expectPlace(full, {0, 5}, {80, 50});
    EXPECT_EQ(full->tag(), 4);
    expectPlace(full->child("x_4"), {40, 0}, {0, 0});
    EXPECT_NE(full->child("more"), nullptr);
    expectPlace(wide, {0, 0}, {300, 60});
    EXPECT_EQ(wide->opacity(), 10);
}

TEST_F(LayoutTest, WhatIsWrongIsNamedWithItsLineAndTheRestIsBuilt)
{
    files.write("layout/common/Mirror.xml", R"(<Node><Use layout="common/Mirror"/></Node>)");
    testing::internal::CaptureStderr();
    Node* root = show(R"(<Node>
        <Node name="a" colour="#ffffff" width="wide" x="5"/>
        <Nod name="b"/>
        <Node name="c" color="red"
              y="50%%"/>
        <Use name="d" layout="common/Mirror"/>
        <Use layout="common/Nowhere"/>
        <Node name="last" x="3"/>
    </Node>)");
    std::string log = testing::internal::GetCapturedStderr();
    expectPlace(root->child("a"), {5, 0}, {0, 0});
    expectPlace(root->child("last"), {3, 0}, {0, 0});
    EXPECT_NE(root->child("d"), nullptr);
    for (const char* line :
         {"layout/test/Page.xml:2: <Node> has no attribute colour",
          "layout/test/Page.xml:2: width: \"wide\" is not a length", "layout/test/Page.xml:3: there is no <Nod>",
          "layout/test/Page.xml:4: color: \"red\" is not a colour",
          "layout/test/Page.xml:4: y: \"50%%\" is not a length",
          "layout/common/Mirror.xml:1: layout/common/Mirror.xml uses itself",
          "layout/common/Nowhere.xml: there is no such file"})
        EXPECT_NE(log.find(line), std::string::npos) << line << " is not in\n" << log;
}

TEST_F(LayoutTest, MissingAndDamagedFilesGiveNothingAndOneLine)
{
    files.write("layout/Damaged.xml", "<Node>\n<Node name=></Node>");
    files.write("layout/Empty.xml", "");
    for (auto [name, line] :
         {std::pair("layout/Missing", "layout/Missing.xml: there is no such file\n"),
          std::pair("layout/Damaged", "layout/Damaged.xml:2: "), std::pair("layout/Empty", "layout/Empty.xml:1: ")}) {
        testing::internal::CaptureStderr();
        EXPECT_EQ(LayoutFile::load(name), nullptr);
        std::string log = testing::internal::GetCapturedStderr();
        EXPECT_NE(log.find(line), std::string::npos) << log;
        EXPECT_EQ(std::count(log.begin(), log.end(), '\n'), 1) << log;
    }
}

TEST_F(LayoutTest, WidgetsTakeTheirAttributesAndChildren)
{
    testing::internal::CaptureStderr();
    Node* root = show(R"(
        <Node width="400" height="800">
            <ColorLayer color="#102030" opacity="150" width="100%" height="50%"/>
            <NineSlice name="slice" middle="10 10 1 1" width="300" height="200"/>
            <Label name="title" text="One two three four" textSize="30" width="50%" font="fonts/bold.ttf" bold="true"
                   align="right top" lineSpacing="2" outline="#a85a00 4" shadow="#00000080 0 -3" color="#ff0000"/>
            <Button name="ok" text="OK" textSize="36" textColor="#00ff00" textY="50%+4" outline="#000000 2"
                    width="200" height="100" pressZoom="-0.1" enabled="false"/>
            <CheckBox name="sound" ticked="true" width="60" height="60"/>
            <TextField name="code" width="200" height="60" text="7" placeholder="Code" maxLength="4" numeric="true"
                       align="centre" textColor="#3d2a78" placeholderColor="#999999"/>
            <Progress name="bar" from="clockwise" percent="40"/>
            <ScrollView name="scroll" width="100%" height="300" innerSize="400 1000" bounce="false" bar="false">
                <Node name="row" y="100%-50"/>
            </ScrollView>
            <ListView name="list" direction="horizontal" margin="10" gravity="centre" width="300" height="100">
                <Node width="40" height="40"/><Node name="second" width="40" height="40"/>
            </ListView>
            <PageView name="pages" width="300" height="100"><Node/><Node/></PageView>
            <Clip name="clip" width="100" height="60" threshold="0" inverted="true">
                <NineSlice name="hole" width="50%" height="20"/>
                <Node name="seen" x="50%"/>
            </Clip>
        </Node>)");
    EXPECT_EQ(testing::internal::GetCapturedStderr(), "");
    advance(0.1f);

    auto* label = root->find<Label>("title");
    EXPECT_EQ(label->box().width, 200);
    EXPECT_GT(label->size().height, 45) << "the text wraps";
    auto* button = root->find<Button>("ok");
    EXPECT_EQ(button->title().text(), "OK");
    EXPECT_EQ(button->title().color(), Color(0, 255, 0));
    EXPECT_EQ(button->title().position(), (Vec2{100, 54}));
    EXPECT_FALSE(button->enabled());
    EXPECT_TRUE(root->find<CheckBox>("sound")->ticked());
    EXPECT_EQ(root->find<TextField>("code")->text(), "7");
    EXPECT_EQ(root->find<Progress>("bar")->percent(), 40);
    EXPECT_EQ(root->child("scroll")->child("row")->position().y, 950);
    EXPECT_GT(root->child("list")->child("second")->position().x, 40);
    EXPECT_EQ(root->child("pages")->childCount(), 2u);
    auto* clip = root->find<Clip>("clip");
    ASSERT_NE(clip->stencil(), nullptr);
    EXPECT_EQ(clip->stencil()->name(), "hole");
    EXPECT_EQ(clip->stencil()->size(), (Size{50, 20}));
    EXPECT_EQ(clip->child("seen")->position().x, 50);

    // A text that code has set must also wrap to the label's new width.
    label->setText("More words than fit into half of the page");
    root->setSize({600, 800});
    EXPECT_EQ(label->box().width, 300);
}

TEST_F(LayoutTest, TheCheckFindsPicturesThatDoNotExist)
{
    Files::setRoots({Files::roots().front()});
    files.write("ludo.json", R"({"frames": {"known.png": {}}})");
    files.write("kit.json", R"({"frames": {"row.png": {}}})");
    files.write("ludo/back.png", "");
    files.write("layout/A.xml", R"(<Node sheet="ludo"><Sprite picture="#known.png"/><Sprite picture="ludo/back.png"/>
        <Use layout="Row"/><Use layout="Row" sheet="ludo" sign="known"/></Node>)");
    files.write("layout/B.xml", "<Node>\n<Sprite picture='#known.png'/><Sprite picture='gone.png'/></Node>");
    files.write("layout/Row.xml", R"(<Sprite sheet="kit" picture="#row.png"><Sprite picture="#{sign}.png"/></Sprite>)");
    files.write("animate/C.xml", R"(<Animation sheet="ludo"><Sprite name="a"/><Movement name="go">
        <Track part="a" picture="0:#known.png 1:#lost.png"/><Track part="b" x="0:0"/></Movement></Animation>)");
    EXPECT_EQ(checkLayouts(), (Lines{"animate/C.xml:1: there is no part \"b\" to move",
                                     "animate/C.xml:2: there is no picture #lost.png in its sheets",
                                     "layout/B.xml:2: there is no picture #known.png in its sheets",
                                     "layout/B.xml:2: there is no picture gone.png"}));
}

TEST_F(LayoutTest, AllFilesOfTheClientAreRight)
{
    Files::setRoots({"res", "build/assets"});
    LANGUAGE = "en";
    Sheets::fileOf = GlobalFun::sheetFor;
    for (const std::string& problem : checkLayouts())
        ADD_FAILURE() << problem;
}

} // namespace
