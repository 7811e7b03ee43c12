#include "SvgRenderer.h"

#include "Text.h"

#include <librsvg/rsvg.h>

#include <cmath>
#include <memory>
#include <sstream>

namespace {

struct Unref {
    void operator()(RsvgHandle* handle) const { g_object_unref(handle); }
};
using Handle = std::unique_ptr<RsvgHandle, Unref>;

[[noreturn]] void fail(GError* error)
{
    const std::string message = error ? error->message : "it cannot be drawn";
    g_clear_error(&error);
    throw std::runtime_error(message);
}

Handle load(const std::string& text)
{
    GError* error = nullptr;
    Handle handle(rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(text.data()), text.size(), &error));
    if (!handle)
        fail(error);
    return handle;
}

double widthOf(RsvgHandle* handle, const std::string& id)
{
    GError* error = nullptr;
    RsvgRectangle ink;
    if (!rsvg_handle_get_geometry_for_element(handle, ("#" + id).c_str(), &ink, nullptr, &error))
        fail(error);
    return ink.width;
}

/// Makes a text smaller around the point where it stands.
void shrink(pugi::xml_node text, double scale)
{
    const double x = text.attribute("x").as_double() * (1 - scale), y = text.attribute("y").as_double() * (1 - scale);
    const std::string before = text.attribute("transform").value();
    text.remove_attribute("transform");
    const std::string smaller = " translate(" + number(x) + " " + number(y) + ") scale(" + number(scale) + ")";
    text.append_attribute("transform").set_value((before + smaller).c_str());
}

/// The same picture with every text no wider than its data-fit.
std::string withFittedTexts(const std::string& svg)
{
    pugi::xml_document document;
    document.load_string(svg.c_str(), pugi::parse_default | pugi::parse_ws_pcdata_single);
    const pugi::xpath_node_set texts = document.select_nodes("//text[@data-fit]");
    auto save = [&document] {
        std::ostringstream text;
        document.save(text, "", pugi::format_raw | pugi::format_no_declaration);
        return text.str();
    };
    for (size_t i = 0; i < texts.size(); ++i)
        texts[i].node().append_attribute("id").set_value(("fit" + std::to_string(i)).c_str());
    const Handle measured = load(save());
    for (const pugi::xpath_node& found : texts) {
        const pugi::xml_node text = found.node();
        const double width = widthOf(measured.get(), text.attribute("id").value());
        if (const double room = text.attribute("data-fit").as_double(); width > room)
            shrink(text, room / width);
    }
    return save();
}

} // namespace

Picture renderSvg(const PlainSvg& svg, double density)
{
    const bool hasFittedTexts = svg.text.find("data-fit") != std::string::npos;
    const Handle handle = load(hasFittedTexts ? withFittedTexts(svg.text) : svg.text);
    Picture picture(int(std::ceil(svg.width * density)), int(std::ceil(svg.height * density)));
    const Canvas canvas(picture);
    const RsvgRectangle viewport{0, 0, svg.width * density, svg.height * density};
    GError* error = nullptr;
    if (!rsvg_handle_render_document(handle.get(), canvas.get(), &viewport, &error))
        fail(error);
    canvas.finish();
    return picture;
}
