#include "app/product/guess/views/canvas/PictureView.h"

#include "app/product/guess/config/GuessConfigHelp.h"
#include "app/utils/common/Formats.h"
#include "engine/nodes/Drawing.h"
#include "engine/scene/Stage.h"

#include <memory>

namespace guess {

namespace {

using Operation = Picture::Operation;

float radiusOf(const Operation& stroke)
{
    const bool isPen = stroke.kind == Operation::Pen;
    const PenConfig* tool =
        isPen ? GuessConfigHelp::getPenConfigById(stroke.size) : GuessConfigHelp::getEraserConfigById(stroke.size);
    return float((tool ? *tool : GuessConfigHelp::getPenConfig().front()).value);
}

Color colorOf(const Operation& stroke)
{
    const PenColorConfig* color = GuessConfigHelp::getPenColorConfigById(stroke.color);
    return Color16ToC4b((color ? *color : GuessConfigHelp::getPenColorConfig().front()).value);
}

/// Strokes in layers, one above the other. A new layer begins wherever the eraser follows the pen, or the pen the
/// eraser.
class Layers {
public:
    void add(const Operation& stroke, size_t from, size_t end)
    {
        const Blend blend = stroke.kind == Operation::Eraser ? Blend::Erase : Blend::Normal;
        if (layers_.empty() || blend != blend_) {
            layers_.push_back(std::make_unique<Drawing>());
            layers_.back()->setBlend(blend_ = blend);
        }
        const float radius = radiusOf(stroke);
        const Color color = colorOf(stroke);
        for (size_t i = from; i < end; ++i) {
            const Picture::Mark& mark = stroke.marks[i];
            if (mark.isDot())
                layers_.back()->dot(place(mark.x, mark.y), radius, color);
            else
                layers_.back()->segment(place(mark.fromX, mark.fromY), place(mark.x, mark.y), radius, color);
        }
    }
    std::vector<Node*> nodes() const
    {
        std::vector<Node*> nodes;
        for (const auto& layer : layers_)
            nodes.push_back(layer.get());
        return nodes;
    }

private:
    static Vec2 place(int x, int y)
    {
        return {PictureView::kPage.width * float(x) / 1000, PictureView::kPage.height * float(y) / 1000};
    }

    std::vector<std::unique_ptr<Drawing>> layers_;
    Blend blend_ = Blend::Normal;
};

} // namespace

PictureView::PictureView() : drawn_(kPage, Stage::get().pixelsPerPoint())
{
    setFrame(drawn_.frame());
    Stage::get().events().listen(kGraphicsLost, *this, [this](const Event&) { changes_ = version_ = -1; });
}

void PictureView::show(const Picture& picture, int frames)
{
    if (const float density = Stage::get().pixelsPerPoint(); drawn_.frame()->density != density) {
        drawn_ = Snapshot(kPage, density); // the window has become larger or smaller
        setFrame(drawn_.frame());
        changes_ = version_ = -1;
    }
    if (std::exchange(changes_, picture.changes()) != picture.changes()) {
        if (std::exchange(version_, picture.version()) != picture.version()) {
            drawn_.clear();
            operation_ = picture.firstShown();
            mark_ = 0;
            frames = 1;
        }
        pace_ = 2 + countMissing(picture.operations()) / size_t(frames);
    }
    if (pace_)
        drawNext(picture.operations());
}

size_t PictureView::countMissing(const std::vector<Operation>& operations) const
{
    size_t marks = 0;
    for (size_t i = operation_; i < operations.size(); ++i)
        marks += operations[i].marks.size();
    return marks - std::min(marks, mark_);
}

/// Draws as many marks as belong to one frame. Begins with the last mark of the frame before, whose line may have
/// become longer.
void PictureView::drawNext(const std::vector<Operation>& operations)
{
    Layers layers;
    size_t left = pace_;
    while (operation_ < operations.size()) {
        const Operation& operation = operations[operation_];
        const size_t end = std::min(operation.marks.size(), mark_ + left);
        if (operation.isStroke())
            layers.add(operation, mark_, end);
        left -= end - mark_;
        mark_ = std::max<size_t>(end, 1) - 1;
        if (left == 0 || operation_ + 1 == operations.size())
            break;
        ++operation_;
        mark_ = 0;
    }
    if (left > 0)
        pace_ = 0;
    if (const std::vector<Node*> nodes = layers.nodes(); !nodes.empty())
        drawn_.draw(nodes);
}

} // namespace guess
