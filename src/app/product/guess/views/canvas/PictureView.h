#pragma once

#include "app/product/guess/model/Picture.h"
#include "engine/nodes/Sprite.h"
#include "engine/render/Snapshot.h"

namespace guess {

/// The strokes of a picture, without its page. What is new is drawn once into a picture in memory, so a long drawing
/// costs no more than a short one.
class PictureView : public Sprite {
public:
    /// Of the page, in points.
    explicit PictureView(Size size);

    /// Draws what has come since the last time.
    void show(const Picture& picture);

private:
    const Size page_;
    Snapshot drawn_;
    int changes_ = -1;
    int version_ = -1;
    // The first mark that may still change
    size_t operation_ = 0;
    size_t mark_ = 0;
};

} // namespace guess
