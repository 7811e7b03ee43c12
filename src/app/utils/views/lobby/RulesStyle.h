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
        /// The cells of a table, line by line. The first line has text keys.
        std::vector<std::vector<std::string>> cells{};
    };
    struct Page {
        std::string caption;
        std::vector<Row> rows;
        /// The title above this page; "" to show the caption there.
        std::string title{};
    };
    std::vector<Page> pages;
    /// The title above all pages; "" if each page has its own.
    std::string title;
};
