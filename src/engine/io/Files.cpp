#include "engine/io/Files.h"

#include "engine/base/Log.h"

#include <cerrno>
#include <cstring>
#include <fcntl.h>
#include <filesystem>
#include <fstream>
#include <unistd.h>

namespace fs = std::filesystem;

namespace {

std::vector<std::string> roots_{"res"};
std::map<std::string, std::string> replacements_;
std::string writable_ = "./";

std::string withSlash(std::string folder)
{
    if (folder.empty() || folder.back() != '/')
        folder += '/';
    return folder;
}

bool isFile(const std::string& path)
{
    std::error_code error;
    return fs::is_regular_file(path, error);
}

std::string writablePath(const std::string& name)
{
    return fs::path(name).is_absolute() ? name : writable_ + name;
}

bool writeAll(int file, const std::string& content)
{
    size_t done = 0;
    while (done < content.size()) {
        ssize_t count = ::write(file, content.data() + done, content.size() - done);
        if (count < 0 && errno == EINTR)
            continue;
        if (count <= 0)
            return false;
        done += size_t(count);
    }
    return fsync(file) == 0;
}

} // namespace

void Files::setRoots(std::vector<std::string> folders)
{
    roots_ = std::move(folders);
}
void Files::addRootInFront(const std::string& folder)
{
    roots_.insert(roots_.begin(), folder);
}
const std::vector<std::string>& Files::roots()
{
    return roots_;
}

void Files::setReplacements(std::map<std::string, std::string> files)
{
    replacements_ = std::move(files);
}

void Files::setWritableFolder(const std::string& folder)
{
    writable_ = withSlash(fs::absolute(folder));
    std::error_code error;
    fs::create_directories(writable_, error);
    if (error)
        logLine("cannot make the folder %s: %s", writable_.c_str(), error.message().c_str());
}

const std::string& Files::writableFolder()
{
    return writable_;
}

std::string Files::find(const std::string& name)
{
    if (name.empty())
        return {};
    if (fs::path(name).is_absolute())
        return isFile(name) ? name : std::string();
    const std::string plain = name.rfind("res/", 0) == 0 ? name.substr(4) : name;
    if (auto replacement = replacements_.find(plain); replacement != replacements_.end() && isFile(replacement->second))
        return replacement->second;
    for (const std::string& root : roots_)
        if (std::string path = withSlash(root) + plain; isFile(path))
            return path;
    std::string own = writable_ + name;
    return isFile(own) ? own : std::string();
}

std::optional<std::string> Files::read(const std::string& name)
{
    std::string path = find(name);
    if (path.empty())
        return std::nullopt;
    std::ifstream file(path, std::ios::binary | std::ios::ate);
    std::string content(file ? size_t(file.tellg()) : 0, '\0');
    if (!file.seekg(0).read(content.data(), std::streamsize(content.size()))) {
        logLine("cannot read %s", path.c_str());
        return std::nullopt;
    }
    return content;
}

bool Files::write(const std::string& name, const std::string& content)
{
    // The name of the temporary file contains the process number, since another client on this device may be writing
    // the same file.
    const std::string path = writablePath(name), fresh = path + "." + std::to_string(getpid()) + ".new";
    std::error_code ignored;
    fs::create_directories(fs::path(path).parent_path(), ignored);
    int file = open(fresh.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0644);
    bool written = file >= 0 && writeAll(file, content);
    written = (file < 0 || close(file) == 0) && written;
    if (written && rename(fresh.c_str(), path.c_str()) == 0)
        return true;
    logLine("cannot write %s: %s", path.c_str(), strerror(errno));
    unlink(fresh.c_str());
    return false;
}

bool Files::append(const std::string& name, const std::string& content)
{
    const std::string path = writablePath(name);
    std::error_code ignored;
    fs::create_directories(fs::path(path).parent_path(), ignored);
    std::ofstream file(path, std::ios::binary | std::ios::app);
    return bool(file << content << std::flush);
}

bool Files::remove(const std::string& name)
{
    std::error_code error;
    return fs::remove(writablePath(name), error);
}

void Files::clear(const std::string& folder, const std::function<bool(const std::string& name)>& isNeeded)
{
    std::error_code error, ignored;
    const fs::directory_iterator end;
    for (fs::directory_iterator file(writablePath(folder), error); !error && file != end; file.increment(error))
        if (file->is_regular_file(ignored) && !isNeeded(file->path().filename().string()))
            fs::remove(file->path(), ignored);
}
