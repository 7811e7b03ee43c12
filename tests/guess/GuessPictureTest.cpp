#include "app/product/guess/model/Pencil.h"
#include "app/product/guess/views/canvas/PictureView.h"
#include "engine/base/Random.h"
#include "engine/io/Files.h"
#include "engine/io/Json.h"
#include "support/PictureTest.h"

namespace guess {

namespace {

using Operation = Picture::Operation;

class GuessPictureTest : public testing::Test {
protected:
    GuessPictureTest()
    {
        Files::setRoots({"res"});
        pencil.setArea({580, 676});
    }

    void stroke(float x, int points = 3)
    {
        for (int i = 0; i < points; ++i)
            pencil.moveTo({x + float(i % 2) * 20, 150 + float(i) * 20});
        pencil.lift();
    }
    void send()
    {
        const json news = pencil.takeNews();
        server.take(news);
        watcher.take(news);
    }
    /// Asks the server for an undo or a redo, which answer() carries out later.
    void ask(Picture::Change change = Picture::Change::Undo) { send(), own.await(change); }
    void answer(void (Picture::*change)())
    {
        for (Picture* picture : {&own, &server, &watcher})
            (picture->*change)();
    }
    void expectEqual(const std::string& when = {})
    {
        EXPECT_TRUE(own == server) << when << "\n" << own.write() << "\n" << server.write();
        EXPECT_TRUE(watcher == server) << when;
        EXPECT_TRUE(Picture::read(server.write()) == own) << when << ": who comes later sees the same";
    }

    Picture own, server, watcher;
    Pencil pencil{own};
};

TEST_F(GuessPictureTest, AStrokeMayArriveInPieces)
{
    pencil.moveTo({100, 200});
    pencil.moveTo({140, 240});
    send();
    pencil.moveTo({180, 200});
    pencil.lift();
    pencil.changePage(5);
    send();
    expectEqual();
    EXPECT_EQ(server.operations().size(), 2u);
    EXPECT_EQ(server.operations()[0].marks.size(), 3u);
    EXPECT_EQ(server.page(), 5);
}

TEST_F(GuessPictureTest, NobodyDrawsAtTheEdgesAndWhereTheToolsAre)
{
    for (const Vec2 place : {Vec2{5, 300}, {300, 99}, {300, 670}})
        pencil.moveTo(place);
    EXPECT_TRUE(own.operations().empty());
    pencil.takeEraser(1);
    pencil.moveTo({300, 300});
    EXPECT_TRUE(own.operations().empty()) << "there is nothing to erase";
}

TEST_F(GuessPictureTest, AStrokeThatLeavesThePageGoesOnWhereTheFingerComesBack)
{
    for (const Vec2 place : {Vec2{500, 300}, {560, 300}, {900, 300}, {900, 500}, {560, 500}, {500, 500}})
        pencil.moveTo(place);
    ASSERT_EQ(own.operations().size(), 1u) << "it is undone in one step";
    const Picture::Mark& back = own.operations()[0].marks.at(2);
    EXPECT_TRUE(back.x == back.fromX && back.y == back.fromY) << "no line leads there";
    send();
    expectEqual();
}

TEST_F(GuessPictureTest, FiveStepsCanBeUndoneLessThoseThatAreUndone)
{
    for (int i = 0; i < 7; ++i)
        stroke(100 + float(i) * 30);
    send();
    EXPECT_EQ(own.undoable(), 5);
    for (int i = 0; i < 4; ++i) {
        ask();
        answer(&Picture::undo);
    }
    EXPECT_EQ(own.undoable(), 1);
    EXPECT_EQ(own.redoable(), 4);
    stroke(400);
    EXPECT_EQ(own.undoable(), 2) << "others may hold no more";
    EXPECT_EQ(own.redoable(), 0);
    send();
    expectEqual();
}

TEST_F(GuessPictureTest, WhatIsDrawnWhileAnUndoIsOnItsWayIsLater)
{
    stroke(100);
    stroke(200);
    ask();
    EXPECT_EQ(own.undoable(), 1) << "the other one";
    EXPECT_EQ(own.redoable(), 1);
    stroke(300);
    answer(&Picture::undo);
    EXPECT_EQ(own.operations().size(), 2u);
    send();
    expectEqual("after undo");

    ask();
    answer(&Picture::undo);
    ask(Picture::Change::Redo);
    stroke(400);
    answer(&Picture::redo);
    EXPECT_EQ(own.operations().size(), 3u);
    send();
    expectEqual("after redo");
}

TEST_F(GuessPictureTest, UndoingAClearBringsBackWhatWasThere)
{
    for (int i = 0; i < 8; ++i)
        stroke(100 + float(i) * 30);
    pencil.clear();
    pencil.clear();
    send();
    EXPECT_EQ(own.operations().size(), 9u);
    EXPECT_EQ(own.firstShown(), 9u);
    Picture late = Picture::read(server.write());
    late.undo();
    EXPECT_EQ(late.firstShown(), 0u);
    EXPECT_EQ(late.operations().size(), 8u);
}

TEST_F(GuessPictureTest, StraightLinesNeedFewPoints)
{
    for (float x = 50; x <= 500; x += 5)
        pencil.moveTo({x, 200 + x / 2});
    pencil.lift();
    EXPECT_LE(own.operations()[0].marks.size(), 3u);
    for (float x = 50; x <= 500; x += 5)
        pencil.moveTo({x, 300 + (x - 250) * (x - 250) / 400});
    EXPECT_GT(own.operations()[1].marks.size(), 10u) << "a curve keeps its shape";
    send();
    expectEqual();
}

TEST_F(GuessPictureTest, TheServersPictureIsTakenOnlyWhereTheOwnDoesNotContinueIt)
{
    stroke(100);
    send();
    stroke(200, 5);
    json lost = pencil.takeNews();
    server.take(json(json::array_t(lost.begin(), lost.begin() + 3))); // only the stroke's first half arrives
    stroke(300);
    pencil.catchUp(Picture::read(server.write()));
    EXPECT_EQ(own.operations().size(), 3u);
    server.take(pencil.takeNews());
    EXPECT_TRUE(own == server);

    Picture other;
    other.take({{0, 3, 7}, {500, 500}});
    pencil.catchUp(other);
    EXPECT_FALSE(pencil.hasNews());
    EXPECT_TRUE(own == other);
}

/// A break of the line may lose anything: strokes, requests for an undo, and their answers.
TEST_F(GuessPictureTest, AllPicturesAgreeOverCutLines)
{
    struct Asked {
        json before; // the strokes sent before the request
        Picture::Change change;
    };
    const auto make = [](Picture& picture, Picture::Change change) {
        change == Picture::Change::Undo ? picture.undo() : picture.redo();
    };
    const auto some = [](size_t most) { return size_t(Random::whole(0, int(most))); };
    Random::seed(7);
    for (int step = 0; step < 4000; ++step) {
        const int chance = Random::whole(1, 12);
        if (chance <= 6)
            stroke(float(Random::whole(50, 500)), Random::whole(1, 9));
        else if (chance <= 8)
            Random::whole(1, 8) == 1 ? pencil.clear() : pencil.changePage(Random::whole(1, 10));
        std::vector<Asked> asked;
        for (int taps = chance > 8 ? Random::whole(1, 4) : 0; taps > 0; --taps) {
            const bool redo = Random::whole(0, 2) == 0 && own.redoable() > 0;
            if (!redo && own.undoable() == 0)
                continue;
            asked.push_back({pencil.takeNews(), redo ? Picture::Change::Redo : Picture::Change::Undo});
            own.await(asked.back().change);
            if (Random::whole(0, 2) == 0)
                stroke(float(Random::whole(50, 500)));
        }
        const size_t heard = Random::whole(1, 4) == 1 ? some(asked.size()) : asked.size();
        const size_t answered = Random::whole(1, 4) == 1 ? some(heard) : heard;
        for (size_t i = 0; i < heard; ++i)
            for (Picture* picture : {&server, &watcher}) {
                picture->take(asked[i].before);
                make(*picture, asked[i].change);
            }
        for (size_t i = 0; i < answered; ++i)
            make(own, asked[i].change);
        if (own.isAwaiting() || Random::whole(1, 20) == 1) { // the line has broken
            const json onItsWay = heard < asked.size() ? asked[heard].before : pencil.takeNews();
            const json arrived(json::array_t(onItsWay.begin(), onItsWay.begin() + long(some(onItsWay.size()))));
            server.take(arrived);
            watcher.take(arrived);
            pencil.catchUp(Picture::read(server.write()));
        }
        send();
        expectEqual("step " + std::to_string(step));
        if (HasFailure())
            return;
        if (own.operations().size() > 30)
            own = server = watcher = {};
    }
}

class PictureViewTest : public PictureTest {
protected:
    PictureViewTest()
    {
        screen();
        resize(kPage);
        Files::setRoots({"res"});
        view = scene->add<PictureView>();
        view->setPosition(kPage.width / 2, kPage.height / 2);
        view->show(picture);
        picture.take({{0, 3, 7}, {100, 500}}); // a red line
        for (int x = 150; x <= 900; x += 50)
            picture.take({{x, 500, x - 50, 500}});
    }
    /// Whether the red line shows halfway up the page at `x`, in hundredths of the page's width.
    bool isDrawnAt(int x) { return shown(int(kPage.width) * x / 100, int(kPage.height) / 2) == Color(238, 0, 0); }

    static constexpr Size kPage = PictureView::kPage;
    Picture picture;
    PictureView* view = nullptr;
};

TEST_F(PictureViewTest, TheDrawerSeesAllOfItAtOnce)
{
    view->show(picture);
    EXPECT_TRUE(isDrawnAt(12) && isDrawnAt(88));
    picture.undo();
    view->show(picture);
    EXPECT_FALSE(isDrawnAt(12));
}

TEST_F(PictureViewTest, OthersSeeItGrow)
{
    constexpr int kFrames = 5;
    view->show(picture, kFrames);
    EXPECT_TRUE(isDrawnAt(12));
    EXPECT_FALSE(isDrawnAt(50));
    for (int frame = 1; frame < kFrames; ++frame)
        view->show(picture, kFrames);
    EXPECT_TRUE(isDrawnAt(50) && isDrawnAt(88));
}

TEST_F(GuessPictureTest, NonsenseChangesNothing)
{
    for (const char* records : {"null", "7", "[[1,2]]", "[[9,1,1]]", "[[-1,0,0]]", "[[]]", "[\"x\",{}]", "[[1,2,3,4]]"})
        own.take(json::parse(records));
    EXPECT_TRUE(own.operations().empty());
    own.undo();
    own.redo();
    EXPECT_TRUE(own == Picture::read("no history"));
}

} // namespace

} // namespace guess
