#pragma once

#include "engine/base/Geometry.h"
#include "engine/render/Renderer.h"

#include <array>
#include <memory>
#include <vector>

/// How triangles are drawn. Triangles with equal looks can be drawn in one call.
struct Look {
    enum class Stencil : uint8_t {
        Off,
        Keep,  // draws only where the stencil holds `level`
        Raise, // draws nothing, but raises the stencil by 1 where it holds `level`
        Lower, // draws nothing, but lowers the stencil by 1 where it holds `level`
    };
    static constexpr Rect kEverywhere{-1e9f, -1e9f, 2e9f, 2e9f};

    unsigned texture = 0;
    Effect effect = Effect::None;
    Blend blend = Blend::Normal;
    Stencil stencil = Stencil::Off;
    uint8_t level = 0;
    /// Whether pixels are left out when their alpha is not above the threshold.
    bool cuts = false;
    uint8_t threshold = 0;
    Rect scissor = kEverywhere;

    bool operator==(const Look& o) const
    {
        return texture == o.texture && effect == o.effect && blend == o.blend && stencil == o.stencil &&
               level == o.level && cuts == o.cuts && threshold == o.threshold && scissor == o.scissor;
    }
};

/// Gathers triangles for as few draw calls as possible. Triangles join an earlier call with the same look when nothing
/// that was added in between lies where they do.
class Batches {
public:
    struct Batch {
        Look look;
        std::vector<uint16_t> indices;
    };

    Batches();

    void begin(Size area);
    bool hasRoomFor(size_t vertices) const { return vertexCount_ + vertices <= kMostVertices; }

    /// Adds triangles that lie within `bounds`. Returns where the caller writes their vertices.
    Vertex* add(const Look& look, const Rect& bounds, size_t vertexCount, const uint16_t* indices, size_t indexCount);

    const Vertex* vertices() const { return vertices_.get(); }
    size_t vertexCount() const { return vertexCount_; }
    size_t size() const { return batchCount_; }
    const Batch& operator[](size_t index) const { return batches_[index]; }

private:
    static constexpr size_t kMostVertices = 1 << 16; // an index has 16 bits
    static constexpr int kCells = 64;                // rows and columns of cells into which the area is divided

    Batch& batchFor(const Look& look, const Rect& bounds);
    static int cell(float place) { return int(std::clamp(place, 0.0f, kCells - 1.0f)); }

    std::unique_ptr<Vertex[]> vertices_;
    size_t vertexCount_ = 0;
    std::vector<Batch> batches_; // the first batchCount_ are in use; the others keep their memory for later
    size_t batchCount_ = 0;
    float cellsPerPointX_ = 1;
    float cellsPerPointY_ = 1;
    std::array<uint16_t, kCells * kCells> lastBatch_{};
};
