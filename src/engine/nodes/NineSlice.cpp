/*
 * Draws a frame over a node in up to nine cells. setPicture() looks a frame up for setFrame(), and
 * draw() passes it on to drawStretched(). There a Cuts for each direction pairs marks in the
 * picture with marks on the node, trim() fits them to what the sheet holds, and a cell is drawn
 * between neighbouring marks. The marks count upwards from the bottom, the middle and the texels
 * downwards from the top.
 */
#include "engine/nodes/NineSlice.h"

#include "engine/render/Renderer.h"

#include <array>

namespace {

/// One direction of a nine-slice: where its three parts begin and end, in the picture and on the node.
struct Cuts {
    std::array<float, 4> picture;
    std::array<float, 4> place;

    Cuts(float whole, float before, float after, float length, float capScale)
        : picture{0, before, whole - after, whole}, place{0, before * capScale, length - after * capScale, length}
    {
    }

    /// Leaves out the picture's transparent border, which the sheet does not contain.
    void trim(float start, float end)
    {
        // placeOf() needs the marks as they were, so it reads a copy while the loop overwrites
        // this object. With picture marks 0, 20, 80, 100 and places 0, 20, 180, 200, trim(10, 95)
        // moves the outer marks to 10 and 95, and their places to 10 and 195.
        const Cuts all = *this;
        for (int i = 0; i < 4; ++i) {
            picture[i] = std::clamp(all.picture[i], start, end);
            if (picture[i] != all.picture[i])
                place[i] = all.placeOf(picture[i]);
        }
    }

private:
    float placeOf(float mark) const
    {
        const int part = mark < picture[1] ? 0 : mark < picture[2] ? 1 : 2;
        const float span = picture[part + 1] - picture[part];
        const float share = span > 0 ? (mark - picture[part]) / span : 0;
        return place[part] + (place[part + 1] - place[part]) * share;
    }
};

} // namespace

NineSlice::NineSlice(const std::string& picture, Rect middle) : middle_(middle)
{
    setAnchor({0.5f, 0.5f});
    setPicture(picture);
}

bool NineSlice::setPicture(const std::string& picture)
{
    FramePtr found = Pictures::find(picture);
    if (!found)
        return false;
    setFrame(std::move(found));
    return true;
}

void NineSlice::setFrame(FramePtr frame)
{
    frame_ = std::move(frame);
    // Goes past this class's own setSize(), which would set sized_ and keep later pictures from
    // setting the size.
    if (!sized_)
        Node::setSize(frame_ ? frame_->size : Size{});
    changed();
}

void NineSlice::setMiddle(Rect middle)
{
    middle_ = middle;
    changed();
}

void NineSlice::setSize(Size size)
{
    sized_ = true;
    Node::setSize(size);
}

void NineSlice::draw(Renderer& renderer, const Affine& toScreen, float alpha)
{
    if (frame_)
        drawStretched(renderer, *frame_, middle_, *this, toScreen, alpha);
}

void drawStretched(Renderer& renderer, const Frame& frame, const Rect& ownMiddle, const Node& node,
                   const Affine& toScreen, float alpha)
{
    const Size box = node.size();
    if (!(box.width > 0 && box.height > 0))
        return;
    const Size whole = frame.size;
    const Rect all{0, 0, whole.width, whole.height}, wanted = ownMiddle.empty() ? frame.middle : ownMiddle;
    const Rect middle = wanted.empty() ? all : wanted & all;
    const float right = whole.width - middle.right(), bottom = whole.height - middle.top();
    // Caps of 30 and 30 in a width of 40 give 2/3, so they take 20 each and the middle gets
    // nothing. The smaller factor applies to both directions, so the corners keep their
    // proportions.
    auto room = [](float length, float caps) { return caps > length ? length / caps : 1; };
    const float capScale = std::min(room(box.width, middle.x + right), room(box.height, middle.y + bottom));

    const Rect& area = frame.area;
    const float density = frame.density;
    Cuts x(whole.width, middle.x, right, box.width, capScale), y(whole.height, bottom, middle.y, box.height, capScale);
    x.trim(frame.offset.x, frame.offset.x + area.width / density);
    y.trim(frame.offset.y, frame.offset.y + area.height / density);

    for (int row = 0; row < 3; ++row)
        for (int column = 0; column < 3; ++column) {
            const Rect place{x.place[column], y.place[row], x.place[column + 1] - x.place[column],
                             y.place[row + 1] - y.place[row]};
            // Row 0 is the bottom one, but texels run downwards, so y is the distance from the
            // topmost mark to the row's upper edge.
            const Rect texels{area.x + (x.picture[column] - x.picture[0]) * density,
                              area.y + (y.picture[3] - y.picture[row + 1]) * density,
                              (x.picture[column + 1] - x.picture[column]) * density,
                              (y.picture[row + 1] - y.picture[row]) * density};
            if (!place.empty())
                renderer.drawImage(*frame.texture, texels, toScreen, place, node.color(), alpha,
                                   node.grey() ? Effect::Grey : Effect::None);
        }
}
