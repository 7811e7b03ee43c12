#include "app/utils/views/party/Pastimes.h"

#include "app/utils/views/chat/ChatPanel.h"
#include "app/utils/views/gift/ChatGiftViewBase.h"
#include "app/utils/views/lobby/LobbyPopup.h"

namespace {

bool isPastime(const Node* node)
{
    return dynamic_cast<const LobbyPopup*>(node) || dynamic_cast<const AwaitedPopup*>(node) ||
           dynamic_cast<const ChatPanel*>(node) || dynamic_cast<const ChatGiftViewBase*>(node);
}

} // namespace

void catchLateFinger(Node& scene)
{
    constexpr int kTop = 1000;
    constexpr float kLate = 0.5f;
    Node* guard = scene.add(std::make_unique<Node>(), kTop);
    TouchListener listener;
    listener.began = [](const Touch&) { return true; };
    guard->listenTouch(std::move(listener));
    guard->run(sequence(wait(kLate), removeSelf()));
}

void closePastimes(Node& scene)
{
    bool wasOpen = false;
    for (Node* child : scene.children())
        if (isPastime(child)) {
            child->remove();
            wasOpen = true;
        }
    if (wasOpen)
        catchLateFinger(scene);
}
