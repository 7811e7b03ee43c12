#pragma once

#include "app/product/guess/model/GameUser.h"
#include "app/product/guess/views/canvas/ToolPicker.h"

namespace guess {

class DrawerTools : public Node {
public:
    /// `layout` is that of the page.
    DrawerTools(GameUser& room, Node& layout) : room_(room), layout_(layout) {}

    void setShown(bool shown);

protected:
    void onEnter() override;

private:
    void open(std::vector<ToolPicker::Choice> choices, int chosen, std::function<void(int id)> onChosen);
    void choosePen();
    void chooseColor();
    void choosePage();
    void chooseEraser();
    void takePen(int color);
    void askToClear();
    void refresh();
    void showSteps(const char* button, int steps);

    GameUser& room_;
    Node& layout_;
    Ref<Node> picker_;
    Ref<Node> question_;
    int undoable_ = -1;
    int redoable_ = -1;
};

} // namespace guess
