#pragma once

#include "app/product/guess/model/GameUser.h"
#include "app/utils/common/LayoutParts.h"
#include "app/utils/views/party/StageClock.h"
#include "engine/scene/Node.h"

#include <optional>
#include <string>

namespace guess {

/// Above the seats: what there is to do now, and how long. A crayon draws the time that has passed.
class StageBar : public Node, public LayoutParts {
public:
    /// `layout` is that of the match.
    StageBar(const GameUser& room, Node& layout) : LayoutParts(layout), room_(room) {}

    /// What the stage is for, by the key of its text, and the time that is left of it.
    void beginStage(const std::string& key);
    /// What the server has said takes the place of that.
    void show(const std::string& text);

    /// Seconds. Without any left, the count before goes on.
    void start(double left, double full);
    void stop() { clock_->stop(); }
    /// Seconds; 0 while none run.
    double left() const { return clock_->left(); }

protected:
    void onEnter() override;

private:
    void say(const std::string& key);
    void showTime();

    const GameUser& room_;
    std::optional<StageClock> clock_;
    double full_ = 0;
    std::string key_; // "" when the server has said the words
};

} // namespace guess
