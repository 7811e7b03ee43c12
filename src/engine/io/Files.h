#pragma once

#include <functional>
#include <map>
#include <optional>
#include <string>
#include <vector>

/// Reads and writes files by the names that the client uses. A file to read is looked for in one root folder after the
/// other, where "res/a.png" and "a.png" are the same file, and then in the writable folder. Writing puts files into the
/// writable folder. A full path is taken as it is.
class Files {
public:
    static void setRoots(std::vector<std::string> folders);
    static void addRootInFront(const std::string& folder);
    static const std::vector<std::string>& roots();
    /// Sets the files that the asset update has brought. They are read instead of those in the roots. Key: the file's
    /// name without "res/"; value: the full path of its new version.
    static void setReplacements(std::map<std::string, std::string> files);
    static void setWritableFolder(const std::string& folder);
    /// The full path of the writable folder, which ends with "/".
    static const std::string& writableFolder();

    static std::string find(const std::string& name);
    static bool exists(const std::string& name) { return !find(name).empty(); }
    static std::optional<std::string> read(const std::string& name);

    /// Replaces the whole file. Returns false when that fails: the file then keeps its old content.
    static bool write(const std::string& name, const std::string& content);
    static bool append(const std::string& name, const std::string& content);
    static bool remove(const std::string& name);
    /// Removes the files of a folder, except those whose names `isNeeded` accepts. Subfolders stay.
    static void clear(const std::string& folder, const std::function<bool(const std::string& name)>& isNeeded);
};
