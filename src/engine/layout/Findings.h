#pragma once

#include <functional>
#include <string>
#include <vector>

/// What is found wrong while layout and animation files are read.
struct Findings {
    /// A line each, beginning with the place: "layout/ludo/Hall.xml:12: ...".
    std::vector<std::string> lines;
    /// The sheets that have the frames for the element which is being read.
    std::vector<std::string> sheets;
    /// Tells whether a picture exists: a file, or a frame in one of these sheets. Pictures are not checked without it.
    std::function<bool(const std::string& picture, const std::vector<std::string>& sheets)> knowsPicture;

    void add(const std::string& where, const std::string& what) { lines.push_back(where + ": " + what); }
    void addPicture(const std::string& where, const std::string& picture)
    {
        if (knowsPicture && !knowsPicture(picture, sheets))
            add(where, "there is no picture " + picture + (picture[0] == '#' ? " in its sheets" : ""));
    }
    /// Writes the lines to the log.
    void log() const;
};
