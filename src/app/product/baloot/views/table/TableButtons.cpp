#include "app/product/baloot/views/table/TableButtons.h"

#include "app/product/baloot/views/guide/Hints.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/KW.h"
#include "app/utils/common/TalkButton.h"
#include "app/utils/views/chat/ChatPanel.h"
#include "app/utils/views/guide/GuideController.h"
#include "packages/mvc/Cover.h"

namespace baloot {

namespace {

constexpr int kPanelZ = 119, kLiftedZ = 220;

} // namespace

TableButtons::TableButtons(ViewBase& scene, const Node& layout, std::function<void()> onHome) : scene_(scene)
{
    for (const char* name : {"btn_home", "btn_chat", "btn_sound", "btn_face", "btn_chat_exit", "btn_face_exit"})
        layout.find(name)->moveTo(scene, kZ);
    button("btn_face").setTag(tagOf(FacesHint));
    button("btn_sound").setTag(tagOf(VoiceHint));
    addClickEventListener(&button("btn_home"), std::move(onHome));
    for (const char* name : {"btn_chat", "btn_chat_exit"})
        addClickEventListener(&button(name), [this] { toggle("btn_chat", "layout/baloot/Layer_Baloot_Chat.csb"); });
    for (const char* name : {"btn_face", "btn_face_exit"})
        addClickEventListener(&button(name), [this] {
            GuideController::endStage(FacesHint);
            toggle("btn_face", "layout/baloot/Layer_Baloot_Chat_Phrase.csb");
            if (!panel_)
                return;
            panel_->find("Image_1")->setTag(tagOf(FaceHint));
            panel_->find("scroll_view")->setTag(kFacesTag);
            GuideController::offerStage(FaceHint);
        });
    dynamic_cast<Button&>(button("btn_sound")).onPhase = [](TouchPhase phase) {
        GuideController::endStage(VoiceHint);
        GlobalSoundClickHandle(phase);
    };
}

void TableButtons::closePanels()
{
    KW::remove(panel_);
}

void TableButtons::toggle(const std::string& name, const char* layout)
{
    const bool wasOpen = panel_ && open_ == name;
    closePanels();
    if (wasOpen)
        return;
    Cover::closePastimes();
    open_ = name;
    const auto swap = [this, name](bool isOpen) {
        button(name).setVisible(!isOpen);
        button(name + "_exit").setVisible(isOpen);
    };
    panel_ = scene_.add(std::make_unique<ChatPanel>(button(name), layout,
                                                    [swap] {
                                                        GuideController::endStage(FaceHint);
                                                        swap(false);
                                                    }),
                        kPanelZ);
    swap(true);
}

void TableButtons::liftHome(bool lifted)
{
    button("btn_home").setZ(lifted ? kLiftedZ : kZ);
}

} // namespace baloot
