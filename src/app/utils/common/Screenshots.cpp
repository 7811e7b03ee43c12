#include "app/utils/common/Screenshots.h"

#include "app/utils/config/ClientTexts.h"
#include "app/utils/views/common/AlertView.h"
#include "app/utils/views/common/Loading.h"
#include "app/utils/views/common/Toast.h"
#include "engine/io/Files.h"
#include "engine/io/Json.h"
#include "engine/io/Preferences.h"
#include "engine/render/Snapshot.h"
#include "engine/scene/Stage.h"

namespace {

constexpr const char* kFile = "ludoshare.png";
/// The preference that keeps the names of the files: a JSON list, or "{}" when there are none.
constexpr const char* kList = "share";

void redraw(bool hasPassing)
{
    Stage::get().whenDrawn([hasPassing](Renderer& renderer) {
        for (Node* node : Stage::get().scene()->children())
            if (dynamic_cast<Toast*>(node) || dynamic_cast<Loading*>(node))
                node->setVisible(hasPassing);
        Stage::get().draw(renderer);
    });
}

} // namespace

void sceneScreenshot(std::function<void(const std::string&)> onSaved)
{
    removeSceneScreenShotHad();
    Preferences::setText(kList, Json::encode(json::array({kFile})));
    redraw(false);
    captureScreen(kFile, std::move(onSaved));
    redraw(true); // shows the toasts again, before the player can see them gone
}

void sayNotSaved()
{
    AlertView::toast(clientTexts.get("SHARE_NOT_SAVED"));
}

void removeSceneScreenShotHad()
{
    const json files = Json::decode(Preferences::text(kList)).value_or(json());
    if (files.is_array())
        for (const json& file : files)
            if (file.is_string())
                Files::remove(file.get<std::string>());
    Preferences::setText(kList, "{}");
}
