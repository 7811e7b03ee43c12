#pragma once

#include "app/utils/common/LayoutParts.h"
#include "engine/scene/Node.h"

#include <map>
#include <vector>

namespace yahtzee {

/// The player's pets: all of them in a row, and one on the stage. All this is shown in parts of the hall's layout.
class PetStage : public Node, public LayoutParts {
public:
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
    bool hasSwiped_ = false;
    bool isTalking_ = false;
};

} // namespace yahtzee
