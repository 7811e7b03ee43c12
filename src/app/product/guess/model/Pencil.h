#pragma once

#include "app/product/guess/model/Picture.h"
#include "engine/base/Geometry.h"

namespace guess {

/// The drawer's hand. It makes operations of the picture out of what his finger does, and the records by which the
/// others hear of them.
class Pencil {
public:
    explicit Pencil(Picture& picture) : picture_(picture) {}

    // ---- What he holds, by the tables of the game

    int pen() const { return pen_; }
    int color() const { return color_; }
    int eraser() const { return eraser_; }
    bool isErasing() const { return isErasing_; }
    void takePen(int pen);
    /// A pen of this colour.
    void takeColor(int color);
    void takeEraser(int eraser);

    // ---- What he does

    /// Of the page, in points.
    void setArea(Size area) { area_ = area; }
    /// His finger lies here. Nobody draws near the edges, or where the tools are.
    void moveTo(Vec2 point);
    void lift();
    void changePage(int page);
    /// Not twice in a row.
    void clear();
    /// Starts with other tools and an empty sheet.
    void reset();

    // ---- What the others need to hear

    bool hasNews() const { return !news_.empty(); }
    json takeNews();
    /// After a lost connection: see Picture::catchUp.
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
    bool isAway_ = false; // the finger has left the page
    Vec2 last_;
    /// Where the newest line began, and what lies on it; empty once others know how it ends.
    std::vector<Vec2> line_;
};

} // namespace guess
