#pragma once

#include "app/utils/network/TcpFrame.h"

#include <map>
#include <set>
#include <vector>

namespace server {

/// What a server that others have written may do with the messages of a game, by command. Our tables send everything
/// once, whole, at once and in order, and a client that has met no other server comes to rely on that.
struct Manners {
    /// Messages that are records: lists whose entries have a meaning by their position. Other servers may add further
    /// entries.
    std::set<int> records;
    /// Records whose last entries may be missing when they are 0, false or empty.
    std::set<int> shortened;
    /// Records that hold a list of further records, which may be shortened in this way, and the list's position.
    std::map<int, size_t> shortRows;
    /// Records whose last entry may be missing when it equals another one, and the position of that one.
    std::map<int, json::json_pointer> implied;
    /// Records with a list that may come in several messages, and the list's position.
    std::map<int, size_t> inParts;
    /// Messages that do not depend on the course of the match: they may come earlier or later than others.
    std::set<int> loose{TcpFrame::Login};

    /// Returns the messages that another server might send in the place of this one.
    std::vector<TcpFrame> retell(int command, const json& data) const;

private:
    void shorten(int command, json& data) const;
};

} // namespace server
