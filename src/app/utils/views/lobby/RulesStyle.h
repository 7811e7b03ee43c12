#pragma once

#include <string>
#include <vector>

/// How a game explains itself: pages of paragraphs.
struct RulesStyle {
    struct Row {
        enum Kind { Text, Point, Warning, Heading, Picture, Table };
        Kind kind = Text;
        /// A text key, or the name of the picture.
        std::string text;
        /// Of a table: lines of cells. The first line has text keys, each above as many columns as there is room for.
        std::vector<std::vector<std::string>> cells{};
    };
    struct Page {
        std::string caption;
        std::vector<Row> rows;
        /// Above it, when the style has none. Else it is the caption.
        std::string title{};
    };
    std::vector<Page> pages;
    /// Above all pages; without one each has its own there.
    std::string title;
};
