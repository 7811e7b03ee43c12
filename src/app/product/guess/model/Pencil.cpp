#include "app/product/guess/model/Pencil.h"

#include "app/product/guess/config/GuessConfigHelp.h"

#include <algorithm>
#include <cmath>

namespace guess {

namespace {

constexpr float kEdge = 10;
/// Height of the part at the page's lower edge that the tools cover.
constexpr float kTools = 100;
/// How far a point may lie beside a line and still belong to it.
constexpr float kStraight = 0.5f;

float distanceToLine(Vec2 point, Vec2 from, Vec2 to)
{
    const Vec2 way = to - from, there = point - from;
    return std::abs(way.x * there.y - way.y * there.x) / std::max(way.length(), 0.001f);
}

} // namespace

void Pencil::takePen(int pen)
{
    pen_ = pen;
    isErasing_ = false;
}

void Pencil::takeColor(int color)
{
    color_ = color;
    isErasing_ = false;
}

void Pencil::takeEraser(int eraser)
{
    eraser_ = eraser;
    isErasing_ = true;
}

bool Pencil::mayDraw(Vec2 point) const
{
    const Rect page{kEdge, kTools, area_.width - 2 * kEdge, area_.height - kEdge - kTools};
    return page.contains(point);
}

/// Returns how far the finger has to move before the pencil follows.
float Pencil::interval() const
{
    const PenConfig* tool =
        isErasing_ ? GuessConfigHelp::getEraserConfigById(eraser_) : GuessConfigHelp::getPenConfigById(pen_);
    return tool ? float(tool->interval) : 1;
}

void Pencil::moveTo(Vec2 point)
{
    if (!mayDraw(point)) {
        line_.clear();
        isAway_ = true; // where the finger comes back, the stroke goes on with a dot
        return;
    }
    if (isErasing_ && !picture_.hasPenStroke())
        return;
    if (!isDrawing_)
        begin(isErasing_ ? Picture::Operation{Picture::Operation::Eraser, eraser_, picture_.page(), {}}
                         : Picture::Operation{Picture::Operation::Pen, pen_, color_, {}});
    else if (!isAway_ && (point - last_).length() < interval())
        return;
    drawTo(point);
}

void Pencil::begin(const Picture::Operation& operation)
{
    picture_.begin(operation);
    news_.push_back(operation.write()[0]);
    isDrawing_ = operation.isStroke();
    line_.clear();
}

void Pencil::drawTo(Vec2 point)
{
    const auto thousandths = [&](Vec2 place) {
        return std::pair(int(place.x / area_.width * 1000), int(place.y / area_.height * 1000));
    };
    const auto [x, y] = thousandths(point);
    if (goesStraightOn(point)) {
        picture_.stretch(x, y);
        news_.back()[0] = x;
        news_.back()[1] = y;
    } else {
        const bool isFirst = picture_.operations().back().marks.empty() || isAway_;
        const auto [fromX, fromY] = isFirst ? std::pair(x, y) : thousandths(last_);
        picture_.add({x, y, fromX, fromY});
        news_.push_back(isFirst ? json{x, y} : json{x, y, fromX, fromY});
        line_ = isFirst ? std::vector<Vec2>() : std::vector{last_};
    }
    if (!line_.empty())
        line_.push_back(point);
    last_ = point;
    isAway_ = false;
}

/// Whether the newest line only has to be stretched to reach this point. Stretching takes no new record, which keeps
/// the messages of long strokes short.
bool Pencil::goesStraightOn(Vec2 point) const
{
    if (line_.empty() || (point - line_[0]).length() < (last_ - line_[0]).length())
        return false;
    return std::all_of(line_.begin(), line_.end(),
                       [&](Vec2 passed) { return distanceToLine(passed, line_[0], point) < kStraight; });
}

void Pencil::lift()
{
    isDrawing_ = isAway_ = false;
    line_.clear();
}

void Pencil::changePage(int page)
{
    lift();
    begin({Picture::Operation::Page, page, page, {}});
}

void Pencil::clear()
{
    lift();
    const auto& operations = picture_.operations();
    if (operations.empty() || operations.back().kind != Picture::Operation::Clear)
        begin({Picture::Operation::Clear, 0, 0, {}});
}

void Pencil::reset()
{
    lift();
    news_ = json::array();
    pen_ = color_ = eraser_ = 1;
    isErasing_ = false;
    picture_.replace({});
}

json Pencil::takeNews()
{
    line_.clear();
    return std::exchange(news_, json::array());
}

void Pencil::catchUp(const Picture& told)
{
    lift();
    news_ = picture_.catchUp(told);
}

} // namespace guess
