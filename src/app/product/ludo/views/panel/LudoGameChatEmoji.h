#pragma once

#include "engine/scene/Node.h"

#include <functional>

namespace ludo {

/// Faces and quick phrases to send, above their button. One tap sends, and closes it.
class LudoGameChatEmoji : public Node {
public:
    LudoGameChatEmoji(const Node& button, std::function<void()> onClosed);

protected:
    void onEnter() override;
    void onExit() override;

private:
    void changLanguageHandle();

    const Node& button_;
    std::function<void()> onClosed_;
};

} // namespace ludo
