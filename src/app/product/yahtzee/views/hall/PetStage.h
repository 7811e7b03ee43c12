#pragma once

#include "app/utils/common/LayoutParts.h"
#include "engine/scene/Node.h"

#include <map>
#include <vector>

namespace yahtzee {

/// The player's pets: all of them in a row, and one on the stage. A swipe over the stage brings the next pet, a tap
/// lets the pet say something, and the button takes it along into matches. All this is shown in parts of the hall's
/// layout.
class PetStage : public Node, public LayoutParts {
public:
    /// Shows the texts in the current language.
    void showTexts() const;

    static constexpr int kTakeTag = 6025, kPebbleTag = 6024;
    /// The pet that the tutorial brings.
    static constexpr int kPebble = 5031;

protected:
    void onEnter() override;

private:
    void followAccount();
    void addRow();
    void addHead(int petId, float x);
    void scrollTo(int petId, float seconds) const;
    void connectArrow(const char* name, float way);

    void show(int petId);
    void mark();
    void listen();
    void follow(const Touch& touch);
    void step(int way);

    void speak();
    void takeAlong();

    std::vector<int> pets_;
    std::map<int, Node*> heads_;
    int shown_ = 0;
    int used_ = 0; // the pet that comes along into matches
    Ref<Node> pet_;
    bool hasSwiped_ = false; // whether the finger that is down has swiped
    bool isTalking_ = false;
};

} // namespace yahtzee
