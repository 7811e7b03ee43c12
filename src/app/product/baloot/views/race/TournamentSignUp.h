#pragma once

#include "app/utils/views/common/PopUpBase.h"

namespace baloot {

/// The next tournament: what the best will win, when it starts, and what it costs to be there. It takes those along who
/// have signed up.
class TournamentSignUp : public PopUpBaseMask {
public:
    /// Nobody is reminded of the tournament while he looks at it.
    static constexpr int kTag = 1999;

    TournamentSignUp();

    void onBack() override { remove(); }

protected:
    void onEnter() override;

private:
    void showTime() const;
    void showButton();
    void onSecond();
    void signUp();
    static bool isEnrolled();

    Node* panel_ = nullptr;
    long long left_; // seconds
    bool isOpen_ = true;
};

} // namespace baloot
