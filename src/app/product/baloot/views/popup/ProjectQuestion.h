#pragma once

#include "app/product/baloot/model/Projects.h"
#include "app/utils/views/common/PopUpBase.h"

namespace baloot {

/// Asks which projects the player declares: those that are ticked when the time is up.
class ProjectQuestion : public PopUpBaseMask {
public:
    using Callback = std::function<void(const Projects& chosen)>;
    ProjectQuestion(const Projects& offered, bool isSun, Callback onTimeUp);

    const Projects offered;

protected:
    void onEnter() override;

private:
    struct Row {
        Cards cards;
        Node* box;
        bool isTicked;
    };
    void addRow(Node& panel, const Cards& cards, float y, bool isTicked);
    void tick(size_t row, bool on);
    void onSecond();

    Projects projects_; // the weakest first
    const bool isSun_;
    const Callback onTimeUp_;
    std::vector<Row> rows_;
    Node* panel_ = nullptr;
    int left_ = 4;
};

} // namespace baloot
