#include "app/utils/views/party/Pastimes.h"

#include "app/utils/views/lobby/LobbyPopup.h"

void closePastimes(const Node& scene)
{
    for (Node* child : scene.children())
        if (dynamic_cast<LobbyPopup*>(child) || dynamic_cast<AwaitedPopup*>(child))
            child->remove();
}
