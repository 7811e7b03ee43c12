#include "app/product/yahtzee/views/guide/YahtzeeGuide.h"

#include "app/MyApp.h"
#include "app/product/yahtzee/config/YahtzeeConfigHelp.h"
#include "app/product/yahtzee/model/Account.h"
#include "app/product/yahtzee/views/hall/PetStage.h"
#include "app/product/yahtzee/views/openingAnimation/YahtzeeOpeningAnimation.h"
#include "app/utils/models/UserData.h"
#include "engine/base/Errors.h"
#include "packages/mvc/ViewBase.h"

#include <algorithm>

namespace yahtzee {

namespace {

/// The kinds of rows in the tutorial's table.
enum Type { Dialog = 1, Finger = 2, Explanation = 3, Remark = 4 };

constexpr int kStoryZ = 300;
constexpr int kMegaTicket = 1002;
constexpr int kLastLevel = 2;

GuideStep onThisSide(GuideStep row)
{
    if (UserData::isArLanguage() && !row.fingerPos.empty())
        row.fingerPos[0] = 1 - row.fingerPos[0];
    return row;
}

} // namespace

void YahtzeeGuide::reach(const std::vector<int>& points)
{
    if (current())
        current()->stepManage(points);
}

void YahtzeeGuide::endFirstMatch()
{
    app->userData->setGuide(FirstStage);
    report(FirstStage);
}

void YahtzeeGuide::resume()
{
    UserData& account = *app->userData;
    if (!account.isGuide())
        return;
    currentStep = account.getGuide() + 1;
    const GuideStep* row = stepAt(currentStep);
    if (row && row->backStep > 0) {
        currentStep = row->backStep;
        account.setGuide(currentStep - 1);
    }
    // A tutorial that was left at the scratch card is over: the player has the card, and can scratch it at any time.
    if (account.getLevel() > kLastLevel || currentStep == Scratch || currentStep == Farewell)
        finish();
    else if (currentStep == Welcome)
        tellStory();
    else
        stepManage({currentStep});
}

void YahtzeeGuide::stepManage(const std::vector<int>& steps)
{
    if (!std::count(steps.begin(), steps.end(), currentStep))
        return;
    if (currentStep == Over)
        return notify(onOver);
    if (!isPossible(currentStep))
        return finish();
    report(app->userData->getGuide());
    showPoint();
}

const GuideStep* YahtzeeGuide::stepAt(int point) const
{
    return YahtzeeConfigHelp::getGuideById(point);
}

/// Whether the player can do what the tutorial asks for at `point`. If not, the tutorial has to end, since it lets the
/// player touch nothing else.
bool YahtzeeGuide::isPossible(int point)
{
    const Account& account = app->userData->of<Account>();
    const bool hasPet = account.hasPet(PetStage::kPebble);
    switch (point) {
    case Campaign: return !account.progress.empty();
    case ToCards: return account.countOf(kMegaTicket) > 0 && !hasPet;
    case NewPet: return hasPet && account.petId != PetStage::kPebble;
    default: return true;
    }
}

void YahtzeeGuide::show(const GuideStep& row)
{
    switch (row.type) {
    case Dialog: return tell(row);
    case Finger: pointAt(onThisSide(row)); return;
    case Explanation:
    case Remark: return explain(row);
    }
}

void YahtzeeGuide::tellStory()
{
    AppBase::getRunningScene()->add(std::make_unique<YahtzeeOpeningAnimation>([this] { stepManage({Welcome}); }),
                                    kStoryZ);
}

void YahtzeeGuide::finish()
{
    removeGuideLayer();
    currentStep = Over;
    app->userData->setGuide(Farewell);
    report(Farewell);
    notify(onOver);
}

} // namespace yahtzee
