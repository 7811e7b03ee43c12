#pragma once

#include "app/product/guess/model/Picture.h"
#include "engine/base/Geometry.h"

namespace guess {

/// The drawer's pencil. It turns the moves of the finger into operations of the picture, and into the records that the
/// others get.
class Pencil {
public:
    explicit Pencil(Picture& picture) : picture_(picture) {}

    // ---- What the player draws with, as numbers of the game's tables

    int pen() const { return pen_; }
    int color() const { return color_; }
    int eraser() const { return eraser_; }
    bool isErasing() const { return isErasing_; }
    void takePen(int pen);
    /// Takes a pen of this colour.
    void takeColor(int color);
    void takeEraser(int eraser);

    // ---- What the player does

    /// Sets the size of the page, in points.
    void setArea(Size area) { area_ = area; }
    /// Draws to the place where the finger is.
    void moveTo(Vec2 point);
    void lift();
    void changePage(int page);
    void clear();
    /// Starts anew, with the first tools and an empty page.
    void reset();

    // ---- The records that have not been sent yet

    bool hasNews() const { return !news_.empty(); }
    json takeNews();
    /// Compares the picture with the server's after a lost connection: see Picture::catchUp.
    void catchUp(const Picture& told);

private:
    bool mayDraw(Vec2 point) const;
    float interval() const;
    void begin(const Picture::Operation& operation);
    void drawTo(Vec2 point);
    bool goesStraightOn(Vec2 point) const;

    Picture& picture_;
    int pen_ = 1, color_ = 1, eraser_ = 1;
    bool isErasing_ = false;
    Size area_;
    json news_ = json::array();
    bool isDrawing_ = false;
    bool isAway_ = false; // the finger has left the part of the page that can be drawn on
    Vec2 last_;
    /// The points of the newest line. Empty once the line can't be stretched any more.
    std::vector<Vec2> line_;
};

} // namespace guess
