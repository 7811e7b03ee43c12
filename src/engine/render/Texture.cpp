/*
 * Keeps a texture's pixels in main memory until it is needed for drawing, then moves them to the
 * graphics memory. The constructor, arrive() and update() queue parts in `waiting_`, and name()
 * creates the texture if necessary and uploads them in order, so that later parts cover earlier
 * ones. Thus textures can be made and changed without a context. Changes of the pixels go through
 * renew(), whose new version lets the renderer notice them.
 */
#include "engine/render/Texture.h"

#include "engine/render/GraphicsBin.h"

#include <SDL_opengles2.h>
#include <cstring>
#include <stdexcept>

// What the texture owns in the graphics memory. Its names go into the bin instead of being deleted
// at once, since triangles that still wait may use them; after the renderer's end they are left
// alone.
struct Texture::Gpu {
    std::shared_ptr<GraphicsBin> bin;
    GLuint texture = 0;
    GLuint framebuffer = 0;
    GLuint stencil = 0;

    ~Gpu()
    {
        if (bin->closed)
            return;
        bin->textures.push_back(texture);
        if (framebuffer) {
            bin->framebuffers.push_back(framebuffer);
            bin->renderbuffers.push_back(stencil);
        }
    }
};

namespace {

void copyInto(Image& whole, int x, int y, const Image& part)
{
    for (int row = 0; row < part.height; ++row)
        memcpy(whole.at(x, y + row), part.at(0, row), size_t(part.width) * 4);
}

} // namespace

size_t Texture::count_ = 0;
uint64_t Texture::versions_ = 0;

Texture::Texture(Image image) : width_(image.width), height_(image.height), opaque_(image.isOpaque())
{
    ++count_;
    waiting_.push_back({0, 0, std::move(image)});
}

Texture::Texture(int width, int height) : width_(width), height_(height)
{
    ++count_;
}

TexturePtr Texture::awaited(int width, int height)
{
    auto texture = std::make_shared<Texture>(width, height);
    texture->isThere_ = false;
    return texture;
}

void Texture::arrive(Image image, bool isOpaque)
{
    // A picture that could not be read becomes a blank one of the expected size, so that nobody
    // waits for it forever.
    if (!image)
        image = Image(width_, height_);
    renew();
    isThere_ = true;
    width_ = image.width;
    height_ = image.height;
    opaque_ = isOpaque;
    waiting_.push_back({0, 0, std::move(image)});
}

Texture::~Texture()
{
    --count_;
}

void Texture::renew()
{
    version_ = ++versions_;
}

void Texture::update(int x, int y, const Image& part)
{
    if (x < 0 || y < 0 || x + part.width > width_ || y + part.height > height_)
        throw std::out_of_range("a texture's new part lies outside of it");
    if (!part)
        return;
    renew();
    opaque_ = opaque_ && part.isOpaque();
    // If the full picture has not been uploaded yet, the part is written into it, so that many
    // small changes before the first drawing do not pile up. An opaque texture stays so only while
    // its parts are opaque.
    const bool wholeWaits =
        !waiting_.empty() && waiting_[0].image.width == width_ && waiting_[0].image.height == height_;
    if (wholeWaits)
        copyInto(waiting_[0].image, x, y, part);
    else
        waiting_.push_back({x, y, part});
}

unsigned Texture::name(const std::shared_ptr<GraphicsBin>& bin) const
{
    if (gpu_ && waiting_.empty() && gpu_->bin == bin)
        return gpu_->texture;
    if (!gpu_ || gpu_->bin != bin) {
        gpu_ = std::make_unique<Gpu>();
        // Comes first, as the destructor of Gpu reads the bin.
        gpu_->bin = bin;
        glGenTextures(1, &gpu_->texture);
        glBindTexture(GL_TEXTURE_2D, gpu_->texture);
        // OpenGL ES 2 asks for this, and for filters without mipmaps, where the sides are not
        // powers of two.
        for (GLenum direction : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T})
            glTexParameteri(GL_TEXTURE_2D, direction, GL_CLAMP_TO_EDGE);
        for (GLenum filter : {GL_TEXTURE_MIN_FILTER, GL_TEXTURE_MAG_FILTER})
            glTexParameteri(GL_TEXTURE_2D, filter, GL_LINEAR);
        glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA, width_, height_, 0, GL_RGBA, GL_UNSIGNED_BYTE, nullptr);
    }
    glBindTexture(GL_TEXTURE_2D, gpu_->texture);
    for (const Part& part : waiting_)
        glTexSubImage2D(GL_TEXTURE_2D, 0, part.x, part.y, part.image.width, part.image.height, GL_RGBA,
                        GL_UNSIGNED_BYTE, part.image.pixels.data());
    // From here on, the pixels exist only in the graphics memory.
    waiting_.clear();
    waiting_.shrink_to_fit();
    return gpu_->texture;
}

unsigned Texture::framebuffer(const std::shared_ptr<GraphicsBin>& bin) const
{
    // Also makes sure that `gpu_` exists. Only the first call leaves the framebuffer bound, so
    // callers have to bind it themselves.
    const GLuint texture = name(bin);
    if (gpu_->framebuffer)
        return gpu_->framebuffer;
    glGenRenderbuffers(1, &gpu_->stencil);
    glBindRenderbuffer(GL_RENDERBUFFER, gpu_->stencil);
    glRenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH24_STENCIL8_OES, width_, height_);
    glGenFramebuffers(1, &gpu_->framebuffer);
    glBindFramebuffer(GL_FRAMEBUFFER, gpu_->framebuffer);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture, 0);
    // One buffer holds both depth and stencil, so it is attached twice.
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_RENDERBUFFER, gpu_->stencil);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_STENCIL_ATTACHMENT, GL_RENDERBUFFER, gpu_->stencil);
    if (glCheckFramebufferStatus(GL_FRAMEBUFFER) != GL_FRAMEBUFFER_COMPLETE)
        throw std::runtime_error("cannot draw into a picture");
    return gpu_->framebuffer;
}
