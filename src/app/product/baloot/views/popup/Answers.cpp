#include "app/product/baloot/views/popup/Answers.h"

#include "app/utils/common/Clicks.h"
#include "app/utils/common/Effects.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/common/SoundType.h"
#include "engine/nodes/Label.h"
#include "engine/ui/Button.h"

namespace baloot {

void showAnswer(const Node& menu, int number, const std::string& text, bool isOffered, std::function<void()> onChosen)
{
    constexpr float kTextWidth = 180;
    constexpr float kDim = 110;
    auto* answer = menu.find<Button>("item_" + std::to_string(number));
    Label* label = answer->find<Label>("ttf_title_" + std::to_string(number));
    if (!label)
        label = answer->find<Label>("ttf_title");
    showText(*answer, label->name(), text, kTextWidth);
    answer->setEnabled(isOffered);
    answer->needsPause = true;
    if (isOffered) {
        answer->onClick = [onChosen] {
            SoundType::BALOOT_EFFECT(BalootSound::ModelSelect);
            onChosen();
        };
        return;
    }
    label->setColor(Color(128, 128, 128));
    if (Node* sign = answer->find("icon")) {
        darkNode(sign);
        sign->setCascadesOpacity(true);
        sign->setOpacity(kDim);
    }
}

} // namespace baloot
