#pragma once

#include "app/product/guess/model/GameUser.h"
#include "app/utils/common/LayoutParts.h"
#include "app/utils/views/party/StageClock.h"
#include "engine/scene/Node.h"

#include <optional>
#include <string>

namespace guess {

/// The bar above the seats, which says what there is to do now. A crayon draws the time that has passed.
class StageBar : public Node, public LayoutParts {
public:
    /// `layout` is that of the match.
    StageBar(const GameUser& room, Node& layout) : LayoutParts(layout), room_(room) {}

    /// Shows the text with this key, and the time that is left.
    void beginStage(const std::string& key);
    /// Shows words of the server in place of the stage's text.
    void show(const std::string& text);

    /// Starts the clock with `left` of `full` seconds. If `left` is 0, the earlier countdown goes on.
    void start(double left, double full);
    void stop() { clock_->stop(); }
    /// The seconds that are left; 0 while no clock runs.
    double left() const { return clock_->left(); }

protected:
    void onEnter() override;

private:
    void say(const std::string& key);
    void showTime();

    const GameUser& room_;
    std::optional<StageClock> clock_;
    double full_ = 0;
    std::string key_; // "" when the words came from the server
};

} // namespace guess
