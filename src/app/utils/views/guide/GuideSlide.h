#pragma once

#include "app/utils/common/ExitFlow.h"
#include "engine/scene/Node.h"
#include "packages/mvc/Cover.h"

#include <functional>
#include <string>
#include <vector>

/// Teaches the player to drag a control to its place. The view that has the control must call beginDrag() and endDrag()
/// during the drag.
/// Reserved: the client never opens it.
class GuideSlide : public Node, public Cover {
public:
    void onBack() override { endToQelHandle(); }
    bool isHint() const override { return true; }

    /// `goal` is the area of the screen where the control belongs. `texts`: the keys of what the mascot says.
    GuideSlide(const Node& control, Rect goal, std::vector<std::string> texts);

    /// `onDone` is called when the player has let the control go at its goal, and `onFailed` when they have let it go
    /// elsewhere. A mere touch calls neither.
    std::function<void()> onDone;
    std::function<void()> onFailed;

    void beginDrag();
    /// Ends the drag: the player has let go at this point of the screen. False if the control does not belong there.
    bool endDrag(Vec2 point);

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
