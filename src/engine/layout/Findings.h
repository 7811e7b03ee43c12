#pragma once

#include <functional>
#include <string>
#include <vector>

/// The mistakes that are found while layout and animation files are read.
struct Findings {
    std::vector<std::string> lines;
    /// The sheets in which the element that is being read may find its frames.
    std::vector<std::string> sheets;
    std::function<bool(const std::string& picture, const std::vector<std::string>& sheets)> knowsPicture;

    void add(const std::string& where, const std::string& what) { lines.push_back(where + ": " + what); }
    void addPicture(const std::string& where, const std::string& picture)
    {
        if (knowsPicture && !knowsPicture(picture, sheets))
            add(where, "there is no picture " + picture + (picture[0] == '#' ? " in its sheets" : ""));
    }
    void log() const;
};
