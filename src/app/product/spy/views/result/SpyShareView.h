#pragma once

#include "app/product/spy/views/result/Outcome.h"
#include "app/utils/views/common/PopUpBase.h"

namespace spy {

class SpyShareView : public PopUpBase {
public:
    explicit SpyShareView(const Outcome& outcome) : outcome_(outcome) {}

protected:
    void onEnter() override;

private:
    const Outcome outcome_;
};

} // namespace spy
