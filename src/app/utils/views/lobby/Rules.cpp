#include "app/utils/views/lobby/Rules.h"

#include "app/utils/common/Ink.h"
#include "app/utils/common/LanguageHandles.h"
#include "app/utils/views/lobby/TextTabs.h"
#include "engine/nodes/ColorLayer.h"
#include "engine/nodes/Label.h"
#include "engine/nodes/Sprite.h"
#include "engine/ui/ListView.h"

namespace {

constexpr float kRulesTextSize = 26, kHeadingSize = 32;
constexpr float kIndent = 15, kPointIndent = 25;
constexpr float kLine = 42, kCellSize = 24;
constexpr Color kWarning{214, 40, 57}, kHeading{154, 92, 16}, kGrid{226, 196, 143};

std::unique_ptr<Label> makeLabel(const std::string& text, float size, Color color)
{
    auto label = std::make_unique<Label>(text, size, GlobalGetFont());
    label->setColor(color);
    return label;
}

} // namespace

void Rules::onEnter()
{
    LobbyPopup::open(LobbyStyle::layout("Rules"), "bg", "btn_back");
    say("ttf_title", style_.title, kTitleWidth);
    if (style_.pages.size() > 1) {
        std::vector<TextTabs::Tab> tabs;
        for (const RulesStyle::Page& page : style_.pages)
            tabs.push_back({LobbyStyle::text(page.caption), [this, &page] { showPage(page); }});
        return TextTabs::fill(part("tabs"), tabs)->setDefaultItem(first_);
    }
    part("tabs").remove();
    for (const char* grown : {"paper", "list"})
        part(grown).setSize({part(grown).size().width, part(grown).size().height + kTabsHeight});
    part("paper").setPosition(part("paper").position() + Vec2{0, kTabsHeight});
    if (!style_.pages.empty())
        showPage(style_.pages[0]);
}

void Rules::showPage(const RulesStyle::Page& page) const
{
    if (style_.title.empty())
        say("ttf_title", page.title.empty() ? page.caption : page.title, kTitleWidth);
    auto& list = part<ListView>("list");
    list.removeChildren();
    for (const RulesStyle::Row& row : page.rows)
        list.add(makeRow(row));
    list.scrollToTop();
}

std::unique_ptr<Node> Rules::makeRow(const RulesStyle::Row& row) const
{
    switch (row.kind) {
    case RulesStyle::Row::Picture: return makePicture(row.text);
    case RulesStyle::Row::Table: return makeTable(row);
    default: return makeText(row);
    }
}

std::unique_ptr<Node> Rules::makeText(const RulesStyle::Row& row) const
{
    const bool isPoint = row.kind == RulesStyle::Row::Point, isHeading = row.kind == RulesStyle::Row::Heading;
    const float indent = isPoint ? kPointIndent : kIndent, width = part("list").size().width;
    auto label =
        makeLabel((isPoint ? "# " : "") + LobbyStyle::text(row.text), isHeading ? kHeadingSize : kRulesTextSize,
                  isHeading                              ? kHeading
                  : row.kind == RulesStyle::Row::Warning ? kWarning
                                                         : kInk);
    label->setBox({width - 2 * indent, 0});
    auto place = std::make_unique<Node>();
    place->setSize({width, label->size().height});
    label->setPosition(width / 2, place->size().height / 2);
    place->add(std::move(label));
    return place;
}

std::unique_ptr<Node> Rules::makePicture(const std::string& name) const
{
    auto picture = std::make_unique<Sprite>("#" + name + ".png");
    const float width = part("list").size().width, wide = picture->size().width;
    if (wide > width)
        picture->setSize({width, picture->size().height * width / wide});
    auto place = std::make_unique<Node>();
    place->setSize({width, picture->size().height});
    picture->setPosition(width / 2, place->size().height / 2);
    place->add(std::move(picture));
    return place;
}

std::unique_ptr<Node> Rules::makeTable(const RulesStyle::Row& row) const
{
    const float width = part("list").size().width - 2 * kIndent;
    auto table = std::make_unique<Node>();
    table->setSize({width + 2 * kIndent, kLine * float(row.cells.size())});
    float y = table->size().height;
    const auto draw = [&](Vec2 corner, Size size) {
        auto* line = table->add<ColorLayer>(kGrid);
        line->setPosition(corner);
        line->setSize(size);
    };
    for (const std::vector<std::string>& cells : row.cells) {
        const bool isHead = &cells == &row.cells.front();
        const float column = width / float(cells.size());
        draw({kIndent, y - kLine}, {width, 2});
        for (size_t i = 0; i < cells.size(); ++i) {
            auto label = makeLabel(isHead ? LobbyStyle::text(cells[i]) : cells[i], kCellSize, isHead ? kHeading : kInk);
            label->fit(column - kIndent);
            label->setPosition(kIndent + column * (float(i) + 0.5f), y - kLine / 2);
            table->add(std::move(label));
            if (i > 0)
                draw({kIndent + column * float(i), y - kLine}, {2, kLine});
        }
        y -= kLine;
    }
    return table;
}
