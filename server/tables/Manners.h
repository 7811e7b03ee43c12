#pragma once

#include "app/utils/network/TcpFrame.h"

#include <map>
#include <set>
#include <vector>

namespace server {

/// What a server that others have written may do with the messages of a game, by command. Our tables say each thing
/// once, whole, at once and in order, and a client that has met no other server comes to rely on it.
struct Manners {
    /// Lists whose entries mean something by their place. Further ones may follow.
    std::set<int> records;
    /// Records whose last entries may be missing when they are 0, false or empty.
    std::set<int> shortened;
    /// Records with a list of such records, and its place.
    std::map<int, size_t> shortRows;
    /// Records whose last entry may be missing when it is the same as another one.
    std::map<int, json::json_pointer> implied;
    /// Records with a list that may be told in parts, and its place.
    std::map<int, size_t> inParts;
    /// What belongs to no place in the course of the match: it may come earlier than it was said, or later.
    std::set<int> loose{TcpFrame::Login};

    /// The messages that a stranger would make of one.
    std::vector<TcpFrame> retell(int command, const json& data) const;

private:
    void shorten(int command, json& data) const;
};

} // namespace server
