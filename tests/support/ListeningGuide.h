#pragma once

#include "app/utils/views/common/GuideController.h"

class ListeningGuide : public GuideController {
public:
    void stepManage(const std::vector<int>&) override {}
    void stageManage(int stage) override { offered.push_back(stage); }
    std::vector<int> offered;
};
