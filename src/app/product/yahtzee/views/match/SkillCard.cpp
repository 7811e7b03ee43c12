#include "app/product/yahtzee/views/match/SkillCard.h"

#include "app/product/yahtzee/model/PetSkill.h"
#include "app/product/yahtzee/views/common/ColouredText.h"
#include "app/utils/common/Layout.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/models/UserData.h"
#include "engine/nodes/Label.h"

namespace yahtzee {

namespace {

constexpr float kCardAir = 24, kCardGap = 18;
constexpr float kShown = 3, kFade = 0.6f;

} // namespace

SkillCard::SkillCard(const PlayerInfo& player, int skill) : player_(player), skill_(skill)
{
    setName(kName);
}

void SkillCard::onEnter()
{
    Node* card = add(Layout::loadNode("layout/yahtzee/Node_Yahtzee_Skill.csb"));
    if (UserData::isArLanguage())
        card->setAnchor({1, 1});
    const SkillConfig* skill = YahtzeeConfigHelp::getSkillConfig(skill_);
    if (!skill)
        return remove();
    const SkillAim aim = getAim(skill_, player_);
    const std::string text = skill->aimDesc.empty() ? "" : YahtzeeConfigHelp::getTip(skill->aimDesc) + aim.count;
    showColoured(*card, "desc", YahtzeeConfigHelp::getTip(skill->desc));
    showText(*card, "aim", text);
    card->find("reached")->setVisible(aim.isReached);

    const float aimHeight = text.empty() ? 0 : card->find("aim")->size().height + kCardGap;
    card->setSize({card->size().width, card->find("desc")->size().height + aimHeight + 2 * kCardAir});
    card->setCascadesOpacity(true);
    card->run(sequence(wait(kShown), fadeOut(kFade), call([this] { remove(); })));
}

} // namespace yahtzee
