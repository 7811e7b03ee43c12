#include "engine/render/Painter.h"

#include <SDL_opengles2.h>
#include <cmath>

namespace {

void setBlend(Blend blend)
{
    if (blend == Blend::Replace) {
        glDisable(GL_BLEND); // much faster than mixing with what has been drawn before
        return;
    }
    glEnable(GL_BLEND);
    switch (blend) {
    case Blend::Replace: break;
    case Blend::Normal: glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA); break;
    case Blend::Add: glBlendFunc(GL_ONE, GL_ONE); break;
    case Blend::Erase: glBlendFunc(GL_ZERO, GL_ONE_MINUS_SRC_ALPHA); break;
    }
}

void setStencil(Look::Stencil stencil, int level)
{
    const bool shapes = stencil == Look::Stencil::Raise || stencil == Look::Stencil::Lower;
    const GLboolean shows = !shapes;
    glColorMask(shows, shows, shows, shows);
    if (stencil == Look::Stencil::Off) {
        glDisable(GL_STENCIL_TEST);
        return;
    }
    glEnable(GL_STENCIL_TEST);
    glStencilFunc(GL_EQUAL, level, 0xff);
    glStencilOp(GL_KEEP, GL_KEEP, !shapes ? GL_KEEP : stencil == Look::Stencil::Raise ? GL_INCR : GL_DECR);
}

const void* offset(size_t bytes)
{
    return reinterpret_cast<const void*>(bytes);
}

} // namespace

void Surface::project(float (&projection)[4]) const
{
    const float up = picture ? -1 : 1;
    projection[0] = 2 / points.width;
    projection[1] = up * 2 / points.height;
    projection[2] = -1;
    projection[3] = -up;
}

void Surface::setScissor(const Rect& area) const
{
    const float scaleX = width / points.width, scaleY = height / points.height;
    auto pixel = [](float place, int limit) { return int(std::clamp(std::round(place), 0.0f, float(limit))); };
    const int left = pixel(area.x * scaleX, width), right = pixel(area.right() * scaleX, width);
    const int bottom = pixel(area.y * scaleY, height), top = pixel(area.top() * scaleY, height);
    glScissor(left, picture ? height - top : bottom, right - left, top - bottom);
}

Painter::Painter()
{
    glGenBuffers(2, buffers_);
    glBindBuffer(GL_ARRAY_BUFFER, buffers_[0]);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, buffers_[1]);
    for (GLuint input : {Shaders::Position, Shaders::Place, Shaders::Tint})
        glEnableVertexAttribArray(input);
    glVertexAttribPointer(Shaders::Position, 2, GL_FLOAT, GL_FALSE, sizeof(Vertex), offset(offsetof(Vertex, x)));
    glVertexAttribPointer(Shaders::Place, 2, GL_FLOAT, GL_FALSE, sizeof(Vertex), offset(offsetof(Vertex, u)));
    glVertexAttribPointer(Shaders::Tint, 4, GL_UNSIGNED_BYTE, GL_TRUE, sizeof(Vertex), offset(offsetof(Vertex, r)));
}

Painter::~Painter()
{
    glDeleteBuffers(2, buffers_);
}

void Painter::bind(const Surface& surface) const
{
    glBindFramebuffer(GL_FRAMEBUFFER, surface.framebuffer);
    glViewport(0, 0, surface.width, surface.height);
    glDisable(GL_SCISSOR_TEST);
    glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
}

void Painter::load(const Batches& batches)
{
    indices_.clear();
    for (size_t i = 0; i < batches.size(); ++i)
        indices_.insert(indices_.end(), batches[i].indices.begin(), batches[i].indices.end());
    glBufferData(GL_ARRAY_BUFFER, batches.vertexCount() * sizeof(Vertex), batches.vertices(), GL_STREAM_DRAW);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, indices_.size() * sizeof(uint16_t), indices_.data(), GL_STREAM_DRAW);
}

void Painter::draw(const Batches& batches, const Surface& surface, const Rect& area)
{
    size_t done = 0;
    for (size_t i = 0; i < batches.size(); ++i) {
        draw(batches[i], done, surface, area);
        done += batches[i].indices.size();
    }
}

void Painter::draw(const Batches::Batch& batch, size_t firstIndex, const Surface& surface, const Rect& area)
{
    const Look& look = batch.look;
    const Rect scissor = look.scissor & area;
    float projection[4];
    surface.project(projection);
    shaders_.use(look.effect, look.cuts, projection, (look.threshold + 0.5f) / 255);
    glBindTexture(GL_TEXTURE_2D, look.texture);
    setBlend(look.blend);
    setStencil(look.stencil, look.level);
    if (scissor == Look::kEverywhere) {
        glDisable(GL_SCISSOR_TEST);
    } else {
        glEnable(GL_SCISSOR_TEST);
        surface.setScissor(scissor);
    }
    glDrawElements(GL_TRIANGLES, GLsizei(batch.indices.size()), GL_UNSIGNED_SHORT,
                   offset(firstIndex * sizeof(uint16_t)));
    ++drawCalls;
}

void Painter::clear(const Surface& surface, const Rect& area) const
{
    glEnable(GL_SCISSOR_TEST);
    surface.setScissor(area);
    setStencil(Look::Stencil::Off, 0);
    glClearColor(0, 0, 0, 1);
    glClear(GL_COLOR_BUFFER_BIT | GL_STENCIL_BUFFER_BIT);
}
