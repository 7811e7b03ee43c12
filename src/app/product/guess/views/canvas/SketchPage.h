#pragma once

#include "app/product/guess/model/GameUser.h"
#include "app/product/guess/views/canvas/PictureView.h"
#include "app/product/guess/views/canvas/WatcherButtons.h"

class NineSlice;

namespace guess {

class DrawerTools;

class SketchPage : public Node {
public:
    /// Makes a page as large as the screen allows. Its upper edge lies at the height of the parent's origin.
    SketchPage(GameUser& room, WatcherButtons::Actions actions) : room_(room), actions_(std::move(actions)) {}

    enum class Use { Watching, Drawing, Finished };
    void setUse(Use use);

    /// How high above the screen's lower edge the page and its tools end.
    float bottom() const;
    /// Returns a point on the screen near the middle of the page, at which an egg lands.
    Vec2 getTarget() const;

protected:
    void onEnter() override;

private:
    void fit();
    void build(const char* layout);
    void hang();
    void listenToFinger();
    void showNews();

    GameUser& room_;
    const WatcherButtons::Actions actions_;
    Use use_ = Use::Watching;
    float beside_ = 0; // how far the page is moved aside
    std::string layoutName_;
    Node* layout_ = nullptr;
    Ref<NineSlice> page_;
    Ref<PictureView> picture_;
    DrawerTools* tools_ = nullptr;
    WatcherButtons* buttons_ = nullptr;
    int shownPage_ = -1;
    struct {
        Vec2 place;
        float way = 0; // how far the finger has moved, not counting its trembling
        double movedAt = 0;
    } finger_;
};

} // namespace guess
