#pragma once

#include "SourceFolder.h"

#include <set>

/// The art folder as one asset sees it: remembers which files the asset is made from.
class Sources {
public:
    explicit Sources(SourceFolder& folder) : folder_(folder) {}

    std::string fullName(const std::string& name) const { return folder_.fullName(name); }
    bool exists(const std::string& name) const { return folder_.exists(name); }
    const std::string& read(const std::string& name)
    {
        used_.insert(name);
        return folder_.read(name);
    }
    const std::set<std::string>& used() const { return used_; }

private:
    SourceFolder& folder_;
    std::set<std::string> used_;
};
