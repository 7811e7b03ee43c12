#include "SvgFile.h"

#include "Text.h"

#include <filesystem>

SvgFile::SvgFile(Sources& sources, const std::string& name)
    : name_(name), fullName_(sources.fullName(name)), text_(sources.read(name))
{
    const unsigned options = pugi::parse_default | pugi::parse_pi | pugi::parse_ws_pcdata_single;
    const pugi::xml_parse_result result = document_.load_buffer(text_.data(), text_.size(), options);
    if (!result)
        throw Problem(fullName_, ::lineOf(text_, size_t(result.offset)), result.description());
    if (root().name() != std::string("svg"))
        throw Problem(fullName_, 1, "expected an <svg>");
    readStyles(sources);
}

void SvgFile::readStyles(Sources& sources)
{
    for (pugi::xml_node node : document_.children("xml-stylesheet")) {
        const std::string value = node.value(), start = "href=\"";
        const size_t from = value.find(start), to = value.find('"', from + start.size());
        const std::string sheet =
            to == std::string::npos ? "" : resolve(value.substr(from + start.size(), to - from - start.size()));
        if (!sources.exists(sheet))
            throw problem(node, "there is no such stylesheet");
        style_.add(sources.read(sheet), sources.fullName(sheet));
    }
    for (const pugi::xpath_node& found : document_.select_nodes("//style"))
        style_.add(found.node().child_value(), fullName_, lineOf(found.node()));
}

pugi::xml_node SvgFile::byId(const std::string& id) const
{
    return document_.find_node([&id](pugi::xml_node node) { return node.attribute("id").value() == id; });
}

int SvgFile::lineOf(pugi::xml_node node) const
{
    return ::lineOf(text_, size_t(node.offset_debug()));
}

Problem SvgFile::problem(pugi::xml_node place, const std::string& message) const
{
    return Problem(fullName_, lineOf(place), message);
}

std::string SvgFile::resolve(const std::string& reference) const
{
    return (std::filesystem::path(name_).parent_path() / reference).lexically_normal();
}
