#pragma once

#include "app/utils/views/gift/ChatGiftViewBase.h"

namespace ludo {

/// The gifts of Ludo, to choose one for another player.
class LudoChatGiftView : public ChatGiftViewBase {
public:
    using ChatGiftViewBase::ChatGiftViewBase;

protected:
    void onBalootGuideStage() override;
    void onExit() override;
};

} // namespace ludo
