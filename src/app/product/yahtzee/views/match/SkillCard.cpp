#include "app/product/yahtzee/views/match/SkillCard.h"

#include "app/product/yahtzee/config/YahtzeeConfigHelp.h"
#include "app/product/yahtzee/model/PlayerInfo.h"
#include "app/utils/common/Layout.h"
#include "app/utils/common/ShowText.h"
#include "engine/layout/LayoutFile.h"
#include "engine/nodes/Label.h"

#include <algorithm>

namespace yahtzee {

namespace {

constexpr float kAir = 24, kGap = 18;
constexpr float kShown = 3, kFade = 0.6f;

} // namespace

SkillCard::SkillCard(const PlayerInfo& player, int skill) : player_(player), skill_(skill)
{
    setName(kName);
}

SkillCard::Aim SkillCard::getAim() const
{
    const ScoreSheet& sheet = player_.sheet;
    const std::vector<int>& fives = sheet.fivesOfAKind;
    const auto countFives = [&](int face) {
        const auto count = std::count(fives.begin(), fives.end(), face);
        return Aim{std::to_string(count), count > 0};
    };
    const auto outOf = [](int count, int aim) {
        return Aim{std::to_string(count) + "/" + std::to_string(aim), count >= aim};
    };
    switch (skill_) {
    case 3003: return countFives(6);
    case 3004: return countFives(1);
    case 3005: return outOf(int(fives.size()), 2);
    case 3006: return outOf(sheet.getUpperSum(), ScoreSheet::kUpperGoal);
    case 3007: return {std::to_string(player_.boughtInMatch)};
    case 3009: return {std::to_string(player_.winsInARow)};
    default: return {};
    }
}

void SkillCard::onEnter()
{
    Node* card = add(Layout::loadNode("layout/yahtzee/Node_Yahtzee_Skill.csb"));
    const SkillConfig* skill = YahtzeeConfigHelp::getSkillConfig(skill_);
    if (!skill)
        return remove();
    const Aim aim = getAim();
    const std::string text = skill->aimDesc.empty() ? "" : YahtzeeConfigHelp::getTip(skill->aimDesc) + aim.count;
    showText(*card, "desc", YahtzeeConfigHelp::getTip(skill->desc));
    showText(*card, "aim", text);
    card->find("reached")->setVisible(aim.isReached);

    const float aimHeight = text.empty() ? 0 : card->find("aim")->size().height + kGap;
    card->setSize({card->size().width, card->find("desc")->size().height + aimHeight + 2 * kAir});
    LayoutFile::fit(*card);
    card->setCascadesOpacity(true);
    card->run(sequence(wait(kShown), fadeOut(kFade), call([this] { remove(); })));
}

} // namespace yahtzee
