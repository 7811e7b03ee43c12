#include "engine/layout/XmlFile.h"

#include "engine/base/Log.h"
#include "engine/io/Files.h"

#include <algorithm>
#include <map>

namespace {

std::map<std::string, std::shared_ptr<const XmlFile>> kept_;

} // namespace

void Findings::log() const
{
    for (const std::string& line : lines)
        logLine("%s", line.c_str());
}

std::shared_ptr<const XmlFile> XmlFile::read(const std::string& name, Findings& findings)
{
    auto text = Files::read(name);
    if (!text) {
        findings.lines.push_back(name + ": there is no such file");
        return nullptr;
    }
    auto file = std::make_shared<XmlFile>();
    file->name_ = name;
    file->text_ = std::move(*text);
    auto result =
        file->document_.load_buffer(file->text_.data(), file->text_.size(), pugi::parse_default, pugi::encoding_utf8);
    if (!result) {
        findings.lines.push_back(file->where(result.offset) + ": " + result.description());
        return nullptr;
    }
    return file;
}

std::shared_ptr<const XmlFile> XmlFile::keep(const std::string& name, Findings& findings)
{
    std::shared_ptr<const XmlFile>& known = kept_[name];
    if (!known)
        known = read(name, findings);
    return known;
}

void XmlFile::releaseKept()
{
    kept_.clear();
}

std::string XmlFile::plainName(const std::string& clientName)
{
    std::string name = clientName.rfind("res/", 0) == 0 ? clientName.substr(4) : clientName;
    size_t file = name.rfind('/') + 1;
    return name.substr(0, name.find('.', file));
}

std::string XmlFile::where(ptrdiff_t offset) const
{
    auto end = text_.begin() + std::clamp<ptrdiff_t>(offset, 0, ptrdiff_t(text_.size()));
    return name_ + ":" + std::to_string(1 + std::count(text_.begin(), end, '\n'));
}
