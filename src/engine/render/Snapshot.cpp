/*
 * Draws nodes into a texture of their own and gives access to its pixels, and saves the screen as
 * a PNG. Snapshot::draw hands the frame's texture to the renderer as its target, so drawings add
 * up; draw() and clear() drop `image_`, and image() reads it back only when asked. captureScreen
 * reads the pixels on the stage's thread but writes the file on another.
 */
#include "engine/render/Snapshot.h"

#include "engine/io/Files.h"
#include "engine/render/PictureReader.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Stage.h"

#include <algorithm>
#include <chrono>
#include <cmath>
#include <future>

namespace {

// Opens drawTreeOf to this code, which Node does not offer publicly.
struct PicturePainter : Node {
    using Node::drawTreeOf;
};

int pixels(float length, float density)
{
    return std::clamp(int(std::ceil(length * density)), 1, Image::kLongestSide);
}

// Looks again at each later() until the file is written, so the stage never waits for it. The
// future is shared because a std::function must be copyable, and a future is not.
void callWhenWritten(const std::shared_ptr<std::future<bool>>& written, const std::function<void(bool)>& callback)
{
    Stage::get().later([=] {
        if (written->wait_for(std::chrono::seconds(0)) != std::future_status::ready)
            callWhenWritten(written, callback);
        else
            callback(written->get());
    });
}

} // namespace

Snapshot::Snapshot(Size size, float density)
{
    const int width = pixels(size.width, density), height = pixels(size.height, density);
    Frame frame;
    frame.texture = std::make_shared<Texture>(Image(width, height));
    frame.area = {0, 0, float(width), float(height)};
    // Computed back from whole pixels, so that the density stays exact: 10.2 points at density 2
    // take 21 pixels, which are 10.5 points.
    frame.size = {width / density, height / density};
    frame.density = density;
    frame_ = std::make_shared<Frame>(std::move(frame));
}

void Snapshot::draw(const std::vector<Node*>& nodes)
{
    Renderer* renderer = Renderer::current();
    if (!renderer)
        return;
    const auto lacksPicture = [](const Node* node) { return Opening::lacksPicture(*node); };
    // Waits for pictures that are still being read: nobody would draw the nodes again once the pictures are there.
    if (std::any_of(nodes.begin(), nodes.end(), lacksPicture)) {
        PictureReader::finishReading();
        Stage::get().opening().advance();
    }
    renderer->beginTarget(frame_->size, frame_->density, frame_->texture);
    for (Node* node : nodes)
        PicturePainter::drawTreeOf(*node, *renderer, {}, 1);
    renderer->endTarget();
    image_ = {};
    Stage::get().requestDrawing(); // a Sprite on the screen may show this picture
}

void Snapshot::clear()
{
    frame_->texture->update(0, 0, Image(frame_->texture->width(), frame_->texture->height()));
    image_ = {};
    Stage::get().requestDrawing();
}

const Image& Snapshot::image() const
{
    if (!image_) {
        Renderer* renderer = Renderer::current();
        image_ =
            renderer ? renderer->read(*frame_->texture) : Image(frame_->texture->width(), frame_->texture->height());
    }
    return image_;
}

Color Snapshot::at(Vec2 point) const
{
    // At density 2 and 100 pixels high, the point (3.2, 0.4) is pixel 6 of row 99, the lowest.
    // Floor matters left of the edge: -0.2 becomes -1 and is transparent, where a plain cast would
    // give 0. image() also fills `image_`, which is used below.
    const int x = int(std::floor(point.x * frame_->density));
    const int y = image().height - 1 - int(std::floor(point.y * frame_->density));
    if (x < 0 || y < 0 || x >= image_.width || y >= image_.height)
        return {0, 0, 0, 0};
    const uint8_t* pixel = image_.at(x, y);
    return {pixel[0], pixel[1], pixel[2], pixel[3]};
}

void captureScreen(const std::string& name, std::function<void(const std::string& path)> saved)
{
    const std::string path = Files::writableFolder() + name;
    Stage::get().whenDrawn([=](Renderer& renderer) {
        auto save = [path, image = renderer.readScreen()] { return image.savePng(path); };
        callWhenWritten(std::make_shared<std::future<bool>>(std::async(std::launch::async, save)),
                        [=](bool isWritten) { saved(isWritten ? path : ""); });
    });
}
