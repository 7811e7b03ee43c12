#pragma once

#include "app/utils/network/TcpFrame.h"

#include <map>
#include <set>
#include <vector>

namespace server {

/// How servers that others have written may send a game's messages. Our own tables send each message once, whole, at
/// once and in order; a client that is tested only with them comes to rely on that. The fields name messages by their
/// commands.
struct Manners {
    /// Messages that are records: lists whose entries have a meaning by their position. Other servers may add further
    /// entries.
    std::set<int> records;
    /// Records whose last entries may be missing when they are 0, false or empty.
    std::set<int> shortened;
    /// Key: the command of a record with a list of records, which may lack last entries as in `shortened`; value: the
    /// list's position.
    std::map<int, size_t> shortRows;
    /// Key: the command of a record whose last entry may be missing when it equals another one; value: that one's
    /// position.
    std::map<int, json::json_pointer> implied;
    /// Key: the command of a record with a list that may come in several messages; value: the list's position.
    std::map<int, size_t> inParts;
    /// Messages that do not depend on the course of the match: they may come earlier or later than others.
    std::set<int> loose{TcpFrame::Login};

    /// Returns the messages that another server might send in the place of this one.
    std::vector<TcpFrame> retell(int command, const json& data) const;

private:
    void shorten(int command, json& data) const;
};

} // namespace server
