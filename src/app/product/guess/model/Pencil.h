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

    int pen = 1;
    int color = 1;
    int eraser = 1;
    bool isErasing = false;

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
    Size area_;
    json news_ = json::array();
    bool isDrawing_ = false;
    Vec2 last_;
    /// Where the newest line began, and what lies on it; empty once others know how it ends.
    std::vector<Vec2> line_;
};

} // namespace guess
