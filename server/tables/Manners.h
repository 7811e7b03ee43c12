#pragma once

#include "app/utils/network/TcpFrame.h"

#include <map>
#include <set>
#include <vector>

namespace server {

/// How a server that others have written may send a game's messages. Our tables do the same if `Lobby::isStrange`.
/// Otherwise they send each message once, whole, at once and in order, and a client that is only tested like that comes
/// to rely on it. The fields name messages by their commands.
struct Manners {
    /// Messages that are records: lists whose entries have a meaning by their position. Other servers may add further
    /// entries.
    std::set<int> records;
    /// Records whose last entries may be missing when they are 0, false or empty.
    std::set<int> shortened;
    /// Records with a list of rows. Each row may lack its last entries, as in `shortened`. Key: the record's command;
    /// value: the list's position.
    std::map<int, size_t> shortRows;
    /// Records whose last entry may be missing when it equals another entry. Key: the record's command; value: the
    /// other entry's position.
    std::map<int, json::json_pointer> implied;
    /// Records with a list that may come in several messages. Key: the record's command; value: the list's position.
    std::map<int, size_t> inParts;
    /// Messages that do not depend on the course of the match: they may come earlier or later than others.
    std::set<int> loose{TcpFrame::Login};

    /// Returns the messages that another server might send in the place of this one.
    std::vector<TcpFrame> retell(int command, const json& data) const;

private:
    void shorten(int command, json& data) const;
};

} // namespace server
