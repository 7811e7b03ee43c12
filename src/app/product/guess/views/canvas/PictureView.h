#pragma once

#include "app/product/guess/model/Picture.h"
#include "engine/nodes/Sprite.h"
#include "engine/render/Snapshot.h"

namespace guess {

/// The strokes of a picture, without its page. What is new is drawn once into a picture in memory, so a long drawing
/// costs no more than a short one.
class PictureView : public Sprite {
public:
    /// The size in which the page is drawn, whatever the screen, so that strokes have the same shape and thickness for
    /// everybody. Scale the view to show the page smaller.
    static constexpr Size kPage{580, 676};

    PictureView();

    /// Draws what is new. Call this in each frame while somebody draws. `frames`: the number of calls over which new
    /// strokes appear bit by bit.
    void show(const Picture& picture, int frames = 1);

private:
    size_t countMissing(const std::vector<Picture::Operation>& operations) const;
    void drawNext(const std::vector<Picture::Operation>& operations);

    Snapshot drawn_;
    int changes_ = -1;
    int version_ = -1;
    // The first mark that may still change, or is still to be drawn
    size_t operation_ = 0;
    size_t mark_ = 0;
    size_t pace_ = 0; // marks to draw in each frame; 0 when all are drawn
};

} // namespace guess
