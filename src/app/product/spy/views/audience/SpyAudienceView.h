#pragma once

#include "app/product/spy/model/GameUser.h"
#include "engine/scene/Node.h"

namespace spy {

class SpyAudienceView : public Node {
public:
    explicit SpyAudienceView(GameUser& room) : room_(room) {}

protected:
    void onEnter() override;

private:
    void showWay(Node& slot);
    static void showViewer(const Node& slot, const BasePlayer& viewer);

    GameUser& room_;
};

} // namespace spy
