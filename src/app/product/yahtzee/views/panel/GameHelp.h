#pragma once

#include "app/utils/views/common/PopUpBase.h"

#include <string>
#include <vector>

namespace yahtzee {

/// The owl explains something on up to three pages: the rules of the match, unless it has others.
class GameHelp : public PopUpBase {
public:
    /// All of it are text keys.
    struct Page {
        std::string tab, title;
        std::vector<std::string> paragraphs;
    };
    GameHelp();
    explicit GameHelp(std::vector<Page> pages) : PopUpBase(true, {0.6f}), pages_(std::move(pages)) {}

protected:
    void onEnter() override;
    void onExit() override;

private:
    void fill(int page);
    void open(int page);

    const std::vector<Page> pages_;
};

} // namespace yahtzee
