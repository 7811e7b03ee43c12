#include "update/Manifest.h"

#include "engine/io/Json.h"

#include <algorithm>

namespace {

bool staysInside(const std::string& name)
{
    if (name.empty() || name.find_first_of("\\:") != std::string::npos || name.find('\0') != std::string::npos)
        return false;
    for (size_t start = 0; start <= name.size();) {
        size_t end = std::min(name.find('/', start), name.size());
        const std::string part = name.substr(start, end - start);
        if (part.empty() || part == "." || part == "..")
            return false;
        start = end + 1;
    }
    return true;
}

bool isHash(const std::string& text)
{
    return text.size() == 64 && text.find_first_not_of("0123456789abcdef") == std::string::npos;
}

bool startsWith(const std::string& text, const std::string& start)
{
    return text.compare(0, start.size(), start) == 0;
}

/// Whether the address is safe: nobody but the right server can answer there, and so change the client.
bool isSafe(const std::string& url)
{
    for (const std::string machine : {"http://127.0.0.1", "http://localhost"})
        if (startsWith(url, machine)) {
            const size_t port = machine.size(), end = url.find_first_not_of("0123456789", port + 1);
            return url[port] == '/' || (url[port] == ':' && end != std::string::npos && url[end] == '/');
        }
    return startsWith(url, "https://");
}

} // namespace

std::optional<Manifest> Manifest::parse(const std::string& text)
{
    auto record = Json::decode(text);
    if (!record || !record->is_object())
        return std::nullopt;
    try {
        Manifest manifest;
        manifest.version = record->at("version");
        manifest.url = record->value("url", "");
        if (!manifest.url.empty() && manifest.url.back() != '/')
            manifest.url += '/';
        if (!manifest.url.empty() && !isSafe(manifest.url))
            return std::nullopt;
        manifest.over = record->value("over", "");
        const json assets = record->value("assets", json::object());
        for (const auto& [name, asset] : assets.items()) {
            Asset& entry = manifest.assets[name];
            entry = {asset.at("sha256"), asset.at("size").get<size_t>()};
            if (!staysInside(name) || !isHash(entry.sha256))
                return std::nullopt;
        }
        return manifest;
    } catch (const json::exception&) {
        return std::nullopt;
    }
}

std::string Manifest::text() const
{
    json list = json::object();
    for (const auto& [name, asset] : assets)
        list[name] = {{"sha256", asset.sha256}, {"size", asset.size}};
    json record{{"version", version}, {"url", url}, {"assets", list}};
    if (!over.empty())
        record["over"] = over;
    return Json::encode(record);
}
