#pragma once

#include "engine/scene/Node.h"

#include <functional>
#include <nlohmann/json_fwd.hpp>
#include <vector>

/// Lets the player choose a stake. It lies in the panel that shows the stake, and uses the buttons `btn_reduce` and
/// `btn_add` there.
class AnteStepper : public Node {
public:
    /// The stakes that a player of this level can choose. `config`: the `ante_config` of a HallRow.
    static std::vector<long long> antesOf(const nlohmann::json& config, int level);

    /// `step` is the stake that is chosen first, counted from 1.
    AnteStepper(std::vector<long long> antes, int step);

    std::function<void()> onChosen;

    int step() const { return step_; }
    void choose(int step);
    long long ante() const { return antes_.empty() ? 0 : antes_[size_t(step_ - 1)]; }

protected:
    void onEnter() override;

private:
    const std::vector<long long> antes_;
    int step_;
};
