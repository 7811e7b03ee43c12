#include "app/product/yahtzee/model/Season.h"

#include "app/Globals.h"
#include "app/MyApp.h"
#include "app/product/yahtzee/model/Account.h"
#include "app/utils/common/JsonValues.h"
#include "app/utils/models/UserData.h"

#include <algorithm>

namespace yahtzee {

Season::Season(const Account& account)
{
    const std::vector<int>& taken = account.takenPrizes;
    for (const auto& [key, prize] : fieldOf(account.season, "achievement").items()) {
        const int score = int(toInteger(nlohmann::json(key)));
        steps_.push_back({score, toText(prize, 0), int(toInteger(prize, 1)), account.seasonScore >= score,
                          std::find(taken.begin(), taken.end(), score) != taken.end()});
    }
    std::sort(steps_.begin(), steps_.end(), [](const Step& a, const Step& b) { return a.score < b.score; });
}

size_t Season::next() const
{
    const auto waiting =
        std::find_if(steps_.begin(), steps_.end(), [](const Step& step) { return step.isReached && !step.isTaken; });
    if (waiting != steps_.end())
        return size_t(waiting - steps_.begin());
    const auto ahead = std::find_if(steps_.begin(), steps_.end(), [](const Step& step) { return !step.isReached; });
    return size_t(std::min(ahead - steps_.begin(), std::max(steps_.end() - steps_.begin() - 1, 0L)));
}

long long Season::secondsLeft()
{
    return toInteger(app->userData->of<Account>().season, "endTime") - SERVERTIME;
}

const std::string& nameOfRealm(int realm)
{
    return YahtzeeConfigHelp::getTip("YA_REALM_" + std::to_string(realm));
}

} // namespace yahtzee
