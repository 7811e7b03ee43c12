#pragma once

#include "app/utils/views/common/PopUpBase.h"

#include <string>

class Label;

namespace baloot {

/// The keys to type the code of a friend's table.
class CodePad : public PopUpBaseMask {
public:
    void onBack() override { remove(); }

protected:
    void onEnter() override;

private:
    void type(int digit);
    void eraseLast();
    void reset();
    void join();
    Label& slot(size_t place) const;

    Node* panel_ = nullptr;
    std::string code_;
};

} // namespace baloot
