#include "app/product/yahtzee/views/pve/YahtzeeLayerAchievementGushipu.h"

#include "app/Globals.h"
#include "app/product/yahtzee/config/YahtzeeConfigHelp.h"
#include "app/product/yahtzee/views/common/LongText.h"
#include "engine/nodes/Clip.h"
#include "engine/nodes/Sprite.h"
#include "engine/ui/ScrollView.h"

namespace yahtzee {

namespace {

void shine(Node& ribbon)
{
    constexpr float kRun = 1, kPause = 4; // seconds
    const Vec2 middle{ribbon.size().width / 2, ribbon.size().height / 2};
    auto shape = std::make_unique<Sprite>("#yahtzee_gushipu_mark.png");
    shape->setPosition(middle);
    auto* light = ribbon.add<Clip>(std::move(shape))->add<Sprite>("#kit_light.png");
    const float way = ribbon.size().height + light->size().width;
    light->setRotation(90);
    light->setPosition(middle + Vec2{0, way / 2});
    light->run(forever(sequence(wait(kPause), moveBy(kRun, {0, -way}), moveBy(0, {0, way}))));
}

} // namespace

void YahtzeeLayerAchievementGushipu::onEnter()
{
    open("layout/yahtzee/Layer_Yahtzee_Achievement_Gushipu.csb");
    node_bg = &panel();
    shine(part("icon_1"));
    say("title", "YA_GUSHI_TITLE_0" + std::to_string(chapter_));
    const std::string chapter = "YA_GUSHI_JUQING_0" + std::to_string(chapter_) + "_0";
    std::string text;
    for (int i = 1;; ++i) {
        const std::string& paragraph = YahtzeeConfigHelp::getTip(chapter + std::to_string(i), LANGUAGE);
        if (paragraph.empty())
            break;
        text += (text.empty() ? "" : "\n\n") + paragraph;
    }
    showLongText(part<ScrollView>("scrollView"), "ttf", text);
    part<ScrollView>("scrollView").setBar(false);
}

} // namespace yahtzee
