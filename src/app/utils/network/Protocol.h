#pragma once

#include "app/utils/network/ByteArray.h"

#include <nlohmann/json.hpp>
#include <set>

/// Packs lists of values into bytes, and unpacks them. The names of the types say what the bytes hold, in this order; a
/// list of types stands for a group of values that repeats:
///
///     const json types = json::parse(R"(["String", "Int", ["Byte", "Long"]])");
///     ByteArray bytes = Protocol::synthesize({"hello", 5, {{1, 2}, {3, 4}}}, types);
///     const std::optional<json> values = Protocol::analyze(bytes, types);
///
/// "Byte", "Short", "Int" and "Long" are whole numbers of 8, 16, 32 and 64 bits. There are also "Boolean", "Float",
/// "Double", "String", and "Json", which is a text, too.
/// Reserved: the client never uses it.
class Protocol {
public:
    /// Reads on from the bytes' position, and moves it past what it has read. Returns nothing, and leaves the
    /// position where it is, when the bytes end too early.
    static std::optional<nlohmann::json> analyze(ByteArray& bytes, const nlohmann::json& types);
    /// Returns the values as bytes. Missing values count as 0 or "". Throws when a text or a group is too long.
    static ByteArray synthesize(const nlohmann::json& values, const nlohmann::json& types);

    void addWried(int module, int action) { wired_.insert({module, action}); }
    void removeWired(int module, int action) { wired_.erase({module, action}); }
    bool keepAlive(int module, int action) const { return wired_.count({module, action}) > 0; }

private:
    std::set<std::pair<int, int>> wired_;
};
