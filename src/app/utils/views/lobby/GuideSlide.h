#pragma once

#include "app/utils/common/ExitFlow.h"
#include "engine/scene/Node.h"
#include "packages/mvc/Cover.h"

#include <functional>
#include <string>
#include <vector>

/// Teaches a drag: it darkens the scene but for a control and the place where that belongs, and a finger shows the way
/// again and again. The view that is dragged tells how the player gets on. Lies over the running scene.
class GuideSlide : public Node, public Cover {
public:
    void onBack() override { endToQelHandle(); }
    bool isHint() const override { return true; }

    /// `goal` is where the control belongs, on the screen. The texts go by their keys.
    GuideSlide(const Node& control, Rect goal, std::vector<std::string> texts);

    /// The player has brought it there, or has let it go elsewhere. Neither comes before he has tried.
    std::function<void()> onDone;
    std::function<void()> onFailed;

    /// He has begun to drag: nothing points at the control any longer.
    void moving();
    /// He has let go, at this point of the screen. False when it is not where the control belongs.
    bool ending(Vec2 point);

protected:
    void onEnter() override;

private:
    void addMask();
    void addTexts();
    void showWay();

    const Rect control_;
    const Rect goal_;
    const std::vector<std::string> texts_;
    bool hasBegun_ = false;
    Ref<Node> shape_, frame_, finger_;
};
