#include "app/GameIds.h"
#include "app/utils/common/Avatars.h"
#include "app/utils/common/KW.h"
#include "app/utils/common/LanguageHandles.h"
#include "app/utils/common/Layout.h"
#include "app/utils/common/RichText.h"
#include "app/utils/common/Screenshots.h"
#include "app/utils/views/common/HeadUrl0.h"
#include "app/utils/views/lobby/Face.h"
#include "engine/nodes/Sprite.h"
#include "engine/render/Image.h"
#include "engine/ui/Button.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/TextField.h"
#include "support/AppTest.h"
#include "support/StandInHost.h"
#include "support/TemporaryFiles.h"

namespace {

std::string png(int width, int height, Color color = {200, 100, 50})
{
    Image image;
    image.width = width;
    image.height = height;
    for (int i = 0; i < width * height; ++i)
        image.pixels.insert(image.pixels.end(), {color.r, color.g, color.b, color.a});
    const std::string file = Files::writableFolder() + "made.png";
    image.savePng(file);
    return Files::read(file).value_or("");
}

class CommonNodesTest : public AppTest {
protected:
    Node* add(Node& parent, const std::string& name, Vec2 position, Vec2 anchor = {})
    {
        Node* node = parent.add<Node>();
        node->setName(name);
        node->setPosition(position);
        node->setAnchor(anchor);
        return node;
    }
    void resize(float width) { stage.setWindow({width, 1280}); }

    TemporaryFiles files;
};

// ---- Sizes

TEST_F(CommonNodesTest, LayersFitTheScreen)
{
    files.write("layout/a.xml", R"(<Node width="720" height="1280"><Node name="middle" x="50%" y="50%"/></Node>)");
    for (const float screen : {600, 720, 960}) {
        resize(screen);
        EXPECT_EQ(Layout::loadNode("layout/a.csb")->size().width, 720);
        EXPECT_EQ(Layout::loadLayer("layout/a.csb")->size().width, screen);
        std::unique_ptr<Node> popup = Layout::loadPopup("layout/a.csb");
        EXPECT_FLOAT_EQ(popup->size().width * popup->scale(), screen);
        EXPECT_FLOAT_EQ(popup->child("middle")->position().x, std::max(screen, 720.0f) / 2);
        EXPECT_EQ(popup->tag(), -1);
    }
    EXPECT_EQ(Layout::loadLayer("layout/missing.csb")->tag(), -1);
}

TEST_F(CommonNodesTest, PanelsShrinkOnNarrowScreens)
{
    const std::pair<float, float> scales[] = {{540, 0.75f}, {720, 1}, {960, 1}};
    for (const auto& [screen, scale] : scales) {
        resize(screen);
        Node* panel = scene->add<Node>();
        GlobalAutoSize(panel);
        EXPECT_EQ(panel->scale(), scale);
    }
}

TEST_F(CommonNodesTest, APictureTakesTheSizeOfItsNewFrame)
{
    files.write("sheet.png", png(40, 20));
    files.write("sheet.json", R"({"frames": {"new.png": {"area": [0, 0, 40, 20]}}})");
    Pictures::loadSheet("sheet");
    for (Node* widget : std::vector<Node*>{scene->add<Sprite>(), scene->add<NineSlice>(), scene->add<Button>()}) {
        GlobalUpdateSpriteFrame(widget, "none.png");
        EXPECT_EQ(widget->size(), Size());
        GlobalUpdateSpriteFrame(widget, "new.png");
        EXPECT_EQ(widget->size(), (Size{40, 20}));
    }
    Pictures::releaseSheet("sheet");
}

// ---- Texts and languages

TEST_F(CommonNodesTest, TextsComeFromTheTablesOfTheGame)
{
    struct Case {
        int gameId;
        decltype(&GlobalLanguageHandle) set;
        std::string text;
    };
    const Case cases[] = {
        {GAME_YAHTZEE_ID, GlobalLanguageHandle, "LEAVE THE GAME?"},
        {GAME_GUESS_ID, GlobalLanguageHandle, "Leaving already?"},
        {GAME_SPY_ID, GlobalLanguageHandle, ""}, // the spy game's own texts lack the key
        {GAME_LUDO_ID, GlobalLanguageHandle, "as before"},
        {GAME_SPY_ID, GlobalLoadLanguageHandle, "Leaving already?"},
    };
    for (const Case& c : cases) {
        Platform::gameId = c.gameId;
        auto* label = scene->add<Label>("as before");
        auto* button = scene->add<Button>();
        button->title().setText("as before");
        c.set(label, "EXIT_QUES", false, false);
        c.set(button, "EXIT_QUES", false, false);
        EXPECT_EQ(label->text(), c.text);
        EXPECT_EQ(button->title().text(), c.text);
        EXPECT_EQ(label->font(), "fonts/bold.ttf");
        c.set(label, "EXIT_QUES", true, false);
        EXPECT_EQ(label->text(), "EXIT_QUES");
    }
    GlobalLoadLanguageHandle(nullptr, "EXIT_QUES");
}

TEST_F(CommonNodesTest, ArabicIsAlignedWhereThePlatformDoesNotDoIt)
{
    using Set = std::function<void(Node*, bool noAlign)>;
    const Set byGame = [](Node* node, bool noAlign) { GlobalLanguageHandle(node, "a", true, noAlign); };
    const Set ludo = [](Node* node, bool noAlign) { GlobalLoadLanguageHandle(node, "a", true, noAlign); };
    auto aligned = [&](const Set& set, bool noAlign = false) {
        auto* label = scene->add<Label>();
        set(label, noAlign);
        return label->align() == HAlign::Right;
    };
    LANGUAGE = "ar";
    EXPECT_FALSE(aligned(byGame));
    EXPECT_TRUE(aligned(ludo));
    EXPECT_FALSE(aligned(ludo, true));
    {
        StandInHost phone(StandInHost::Ios);
        EXPECT_TRUE(aligned(byGame));
        EXPECT_FALSE(aligned(byGame, true));
        LANGUAGE = "en";
        EXPECT_FALSE(aligned(byGame));
        LANGUAGE = "ar";
    }
    StandInHost phone(StandInHost::Android);
    EXPECT_FALSE(aligned(ludo));
}

TEST_F(CommonNodesTest, AViewIsMirroredForArabic)
{
    Node* view = scene->add<Node>();
    view->setSize({600, 100});
    Node* left = add(*view, "left", {120, 10});
    Node* kept = add(*view, "kept", {100, 0});
    Node* panel = add(*view, "panel", {300, 0}, {0.5f, 0});
    panel->setSize({200, 100});
    Node* inner = add(*panel, "inner", {50, 0});
    auto* scroll = view->add<ScrollView>();

    GlobalViewFlipping(view, {"panel"}, {"kept"});
    EXPECT_EQ(left->position(), (Vec2{480, 10}));
    EXPECT_EQ(left->anchor(), (Vec2{1, 0}));
    EXPECT_EQ(kept->position().x, 100);
    EXPECT_EQ(panel->position().x, 300);
    EXPECT_EQ(inner->position().x, 150);
    EXPECT_EQ(scroll->scaleX(), -1);

    GlobalViewFlippingPortion(view, {"left"});
    EXPECT_EQ(left->position(), (Vec2{120, 10}));
    EXPECT_EQ(left->anchor(), Vec2());
    EXPECT_EQ(inner->position().x, 150);
}

TEST_F(CommonNodesTest, RichTextWrapsAtItsWidth)
{
    const std::string text = "[color=5AB3FF]Layla:[/color] well played, and a good game to all of you";
    auto* line = scene->add<RichText>(text, 24);
    auto* paragraph = scene->add<RichText>(text, 24, RichText::kBrown, 200);
    EXPECT_GT(line->size().width, 400);
    EXPECT_EQ(paragraph->size().width, 200);
    EXPECT_GT(paragraph->size().height, 2 * line->size().height);
    paragraph->setString("short");
    EXPECT_EQ(paragraph->size().height, line->size().height);
}

// ---- Avatars, flags and screenshots

class AvatarTest : public CommonNodesTest {
protected:
    AvatarTest()
    {
        files.write("head/icon_avatar.png", png(10, 10));
        head = scene->add<Node>();
    }
    static Sprite* avatar(const Node& node) { return dynamic_cast<Sprite*>(node.child(100)); }
    int across() const { return int(avatar(*head)->size().width); }

    Node* head;
};

TEST_F(AvatarTest, ShowsThePlaceholderAndThenTheFreshPicture)
{
    files.write("5.png", png(30, 30)); // an old avatar, kept from an earlier run
    server.answer("/face_128x128.png", {{200, "no picture"}, {200, png(64, 32)}});
    GlobalLoadHeadHandle(head, 5, server.url("/face.png"), 80);
    EXPECT_EQ(across(), 10);
    ASSERT_TRUE(wait([&] { return across() == 64; }));
    EXPECT_EQ(avatar(*head)->scaleX(), 80 / 64.0f);
    EXPECT_EQ(avatar(*head)->scaleY(), 80 / 32.0f);
    EXPECT_EQ(head->childCount(), 1u);

    Node* other = scene->add<Node>();
    GlobalLoadHeadHandle(other, 5, server.url("/face.png"));
    EXPECT_EQ(avatar(*other)->size().width, 64) << "kept for the rest of the run";
    EXPECT_EQ(server.requests().size(), 2u);

    GlobalLoadHeadHandle(head, 5, server.url("/face.png"), 80, true);
    head->remove();
    EXPECT_TRUE(wait([&] { return server.requests().size() == 3; }));
    advance(0.1f);
}

TEST_F(AvatarTest, KnowsWhenThereIsNothingToDownload)
{
    struct Case {
        std::string icon, kept, path;
        std::vector<std::string> closed;
    };
    const std::string placeholder = "head/icon_avatar.png";
    const std::string dead = "http://localhost:1/face.png";
    const Case cases[] = {
        {"", "", placeholder, {""}},       {config.URL_HEAD_ICON_FILE, "", placeholder, {""}},
        {"face.png", "", placeholder, {}}, {dead, png(4, 4), playerHeadIcon(6), {""}},
        {dead, "broken", placeholder, {}}, {dead, "", placeholder, {placeholder}},
    };
    PLAYER_ICON_UPDATE_LIST = {6};
    for (const Case& c : cases) {
        removePlayerHeadIcon(6);
        if (!c.kept.empty())
            files.write("6.png", c.kept);
        std::vector<std::string> closed;
        HeadUrl0 loader(6, c.icon, nullptr, [&](const std::string& path) { closed.push_back(path); });
        EXPECT_EQ(loader.getHeadImgPath(), c.path) << c.icon << c.kept.size();
        EXPECT_TRUE(wait([&] { return closed.size() == c.closed.size(); }));
        EXPECT_EQ(closed, c.closed) << c.icon << c.kept.size();
    }
    EXPECT_FALSE(Files::exists("6.png"));
}

TEST_F(AvatarTest, ALargePictureIsKeptSmall)
{
    server.answer("/face_128x128.png", {{200, png(1000, 500)}});
    GlobalLoadHeadHandle(head, 5, server.url("/face.png"), 80);
    ASSERT_TRUE(wait([&] { return across() != 10; }));
    EXPECT_EQ(across(), 250);
    EXPECT_EQ(Image::load(playerHeadIcon(5)).height, 125);
}

TEST_F(AvatarTest, OneDownloadServesAllPlacesThatShowAPlayer)
{
    server.answer("/face_128x128.png", {{200, png(64, 64)}});
    Node* other = scene->add<Node>();
    for (Node* place : {head, other})
        GlobalLoadHeadHandle(place, 5, server.url("/face.png"));
    EXPECT_TRUE(wait([&] { return across() == 64 && avatar(*other)->size().width == 64; }));
    EXPECT_EQ(server.requests().size(), 1u);
}

TEST_F(AvatarTest, WhatIsNeverShownIsAskedForAFewTimesInARun)
{
    files.write("9.png/there", "nothing can be written in its place");
    struct Case {
        const char* name;
        std::string face;
        size_t requests;
        size_t cutAfter = std::string::npos;
        long long playerId = 5;
        int status = 200;
    };
    const Case cases[] = {{"empty", "", 3},
                          {"nothing", "", 3, std::string::npos, 5, 204},
                          {"part", "", 3, std::string::npos, 5, 206},
                          {"gif", "GIF89a", 1},
                          {"webp", "RIFF1234WEBPVP8 ", 1},
                          {"cut", png(50, 50).substr(0, 60), 3},
                          {"torn", std::string(1000, ' '), 3, 500},
                          {"unkept", png(50, 50), 3, std::string::npos, 9}};
    for (const Case& c : cases) {
        const size_t before = server.requests().size();
        server.answer(std::string("/") + c.name + "_128x128.png", {{c.status, c.face, "", 0, c.cutAfter}});
        int closed = 0;
        for (int sight = 1; sight <= 5; ++sight) {
            HeadUrl0(c.playerId, server.url(std::string("/") + c.name + ".png"), nullptr, [&](const auto&) {
                ++closed;
            }).getHeadImgPath();
            EXPECT_TRUE(wait([&] { return closed == sight; })) << c.name;
        }
        EXPECT_EQ(server.requests().size(), before + c.requests) << c.name;
    }
}

TEST_F(AvatarTest, FacesThatAreKnownDoNotWaitForThoseBeforeThem)
{
    PLAYER_ICON_UPDATE_LIST = {6};
    files.write("6.png", png(30, 30));
    Node &unknown = *scene->add<Node>(), &known = *scene->add<Node>();
    showFaces({{&unknown, 7, server.url("/face.png"), 80}, {&known, 6, server.url("/face.png"), 80}});
    const auto across = [](const Node& place) {
        return dynamic_cast<Sprite*>(place.children().back())->frame()->size.width;
    };
    EXPECT_EQ(across(unknown), 10);
    EXPECT_EQ(across(known), 30);
}

TEST_F(AvatarTest, AFaceWhosePlaceHasGoneHoldsNoOtherUp)
{
    server.answer("/face_128x128.png", {{200, png(64, 64)}});
    std::vector<Node*> places;
    std::vector<WaitingFace> faces;
    for (int player = 7; player < 10; ++player) {
        places.push_back(scene->add<Node>());
        faces.push_back({places.back(), player, server.url("/face.png"), 80});
    }
    showFaces(faces);
    places[1]->remove();
    EXPECT_TRUE(wait([&] { return Files::exists(playerHeadIcon(9)); }));
}

TEST_F(AvatarTest, AddressesOfSmallPictures)
{
    const std::pair<std::string, std::string> cases[] = {
        {"http://a.b/c.d/face.jpg", "http://a.b/c.d/face_128x128.jpg"},
        {"http://a.b/face", "http://a_128x128.b/face"},
        {"face", "face"},
        {"", ""},
    };
    for (const auto& [address, small] : cases)
        EXPECT_EQ(headIconX128(address), small);
}

TEST_F(AvatarTest, NobodyHasTheFlagOfAnUnknownCountry)
{
    files.write("flags.png", png(60, 20));
    files.write("flags.json", R"({"frames": {"flag_CN.png": {"area": [0, 0, 20, 20]},
                                             "flag_SA.png": {"area": [20, 0, 40, 20]}}})");
    Pictures::loadSheet("flags");
    auto* flag = scene->add<Sprite>();
    for (const std::string unknown : {"-1", "", "XX"}) {
        GlobalLoadCountryHandle(flag, unknown);
        EXPECT_FALSE(flag->visible()) << unknown;
        GlobalLoadCountryHandle(flag, "SA");
        EXPECT_TRUE(flag->visible());
        EXPECT_EQ(flag->size().width, 40);
    }
    GlobalLoadCountryHandle(nullptr, "SA");
    Pictures::releaseSheet("flags");
}

TEST_F(CommonNodesTest, OnlyTheLastScreenshotIsKept)
{
    files.write("ludoshare.png", "old");
    files.write("other.png", "not ours");
    Preferences::setText("share", "{}");
    removeSceneScreenShotHad();
    EXPECT_TRUE(Files::exists("ludoshare.png"));
    sceneScreenshot(nullptr);
    EXPECT_EQ(Preferences::text("share"), R"(["ludoshare.png"])");
    sceneScreenshot(nullptr);
    EXPECT_EQ(Preferences::text("share"), R"(["ludoshare.png"])");
    EXPECT_FALSE(Files::exists("ludoshare.png"));
    removeSceneScreenShotHad();
    EXPECT_EQ(Preferences::text("share"), "{}");
    EXPECT_TRUE(Files::exists("other.png"));
}

} // namespace
