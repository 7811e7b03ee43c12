#pragma once

#include "app/utils/views/common/PopUpBase.h"

namespace baloot {

/// The next tournament: what the best will win, when it begins, and what it costs to take part. When the tournament's
/// table opens, this view leads to it, if the player has signed up.
class TournamentSignUp : public PopUpBaseMask {
public:
    /// The tag by which the reminder finds this view: no reminder shows while the view is open.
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
    void pay();
    static bool isEnrolled();
    bool hasBegun() const { return left_ <= 0; }

    Node* panel_ = nullptr;
    long long left_; // seconds until the tournament begins
    bool isOpen_ = true;
};

} // namespace baloot
