#pragma once

#include "engine/nodes/ColorLayer.h"

/// As large as the screen, and takes every touch. Views that close on a tap beside their panel override onTouchEnded.
class BaseLayer : public ColorLayer {
public:
    /// How dark it makes what lies below, from 0 to 1.
    explicit BaseLayer(float dim = 0);

protected:
    virtual void onTouchEnded(const Touch&) {}
    /// From now on touches go through.
    void letTouchesThrough() { blocker_->remove(); }

private:
    TouchListenerPtr blocker_;
};
