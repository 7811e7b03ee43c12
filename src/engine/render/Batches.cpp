#include "engine/render/Batches.h"

Batches::Batches() : vertices_(new Vertex[kMostVertices]) {}

void Batches::begin(Size area)
{
    vertexCount_ = 0;
    batchCount_ = 0;
    cellsPerPointX_ = kCells / std::max(area.width, 1.0f);
    cellsPerPointY_ = kCells / std::max(area.height, 1.0f);
    lastBatch_.fill(0);
}

Vertex* Batches::add(const Look& look, const Rect& bounds, size_t vertexCount, const uint16_t* indices,
                     size_t indexCount)
{
    std::vector<uint16_t>& list = batchFor(look, bounds).indices;
    const size_t first = vertexCount_, before = list.size();
    list.resize(before + indexCount);
    for (size_t i = 0; i < indexCount; ++i)
        list[before + i] = uint16_t(first + indices[i]);
    vertexCount_ += vertexCount;
    return &vertices_[first];
}

Batches::Batch& Batches::batchFor(const Look& look, const Rect& bounds)
{
    const int left = cell(bounds.x * cellsPerPointX_), right = cell(bounds.right() * cellsPerPointX_);
    const int bottom = cell(bounds.y * cellsPerPointY_), top = cell(bounds.top() * cellsPerPointY_);

    // The search begins at the last batch that lies below the triangles: they must not be drawn before it.
    size_t index = 0;
    for (int y = bottom; y <= top; ++y)
        for (int x = left; x <= right; ++x)
            index = std::max<size_t>(index, lastBatch_[y * kCells + x]);
    while (index < batchCount_ && !(batches_[index].look == look))
        ++index;

    if (index == batchCount_) {
        if (batchCount_ == batches_.size())
            batches_.emplace_back();
        batches_[index].look = look;
        batches_[index].indices.clear();
        ++batchCount_;
    }
    for (int y = bottom; y <= top; ++y)
        for (int x = left; x <= right; ++x)
            lastBatch_[y * kCells + x] = uint16_t(index);
    return batches_[index];
}
