#include "app/utils/views/lobby/AnteStepper.h"

#include "app/Game.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/Formats.h"
#include "app/utils/common/JsonValues.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/models/UserData.h"
#include "engine/base/Errors.h"

#include <algorithm>
#include <set>

using nlohmann::json;

namespace {

constexpr float kAmountWidth = 330;

std::map<long long, json> numbered(const json& value)
{
    std::map<long long, json> rows;
    if (value.is_array())
        for (const json& row : value)
            rows.emplace(rows.size() + 1, row);
    else if (value.is_object())
        for (const auto& [key, row] : value.items())
            rows.emplace(toInteger(key), row);
    return rows;
}

} // namespace

std::vector<long long> AnteStepper::antesOf(const json& config, int level)
{
    const bool opensByLevel = hasField(config, "limit");
    std::set<long long> open;
    if (opensByLevel)
        for (const auto& [needed, keys] : numbered(config["limit"]))
            if (needed <= level)
                for (int key : toIntegers(keys))
                    open.insert(key);
    std::vector<long long> antes;
    for (const auto& [key, ante] : numbered(opensByLevel ? fieldOf(config, "ante_config") : config))
        if (!opensByLevel || open.count(key))
            antes.push_back(toInteger(ante));
    return antes;
}

AnteStepper::AnteStepper(std::vector<long long> antes, int step) : antes_(std::move(antes)), step_(step) {}

void AnteStepper::onEnter()
{
    Node* more = parent()->find("btn_add");
    more->needsPause = true; // a tap that was meant for an earlier view must not raise the stake
    addClickEventListener(more, [this, more] {
        more->needsPause = false;
        choose(step_ + 1);
        notify(onChosen);
    });
    addClickEventListener(parent()->find("btn_reduce"), [this] {
        choose(step_ - 1);
        notify(onChosen);
    });
    choose(step_);
}

void AnteStepper::choose(int step)
{
    const int last = std::max(1, int(antes_.size()));
    step_ = std::clamp(step, 1, last);
    allowClick(*parent()->find("btn_add"), step_ < last);
    allowClick(*parent()->find("btn_reduce"), step_ > 1);

    const Game& game = Game::current();
    const std::string& unit = game.lobby.ante.unit;
    std::string amount = NumberFormatInternational(double(ante()));
    if (!unit.empty())
        amount = (UserData::isArLanguage() ? "\u200f\u200e" : "") + amount + " " + game.text(unit);
    showText(*parent(), game.lobby.ante.amount, amount, kAmountWidth);
}
