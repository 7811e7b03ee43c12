#pragma once

#include "app/utils/views/guide/GuideController.h"

/// Shows no hint, and remembers which have been offered.
class ListeningGuide : public GuideController {
public:
    void stepManage(const std::vector<int>&) override {}
    void stageManage(int stage) override { offered.push_back(stage); }
    std::vector<int> offered;
};
