/*
 * Keeps picture sheets loaded by shared ownership. useSheet() finds or makes the Used for a name,
 * loads it and notes it in latest_. The nodes and latest_ own it, while used_ merely knows it, so
 * its file is released when the last owner lets go.
 */
#include "engine/nodes/Sheets.h"

#include "engine/layout/Values.h"
#include "engine/render/Pictures.h"
#include "engine/scene/Node.h"
#include "engine/scene/Stage.h"

#include <algorithm>
#include <map>
#include <memory>
#include <vector>

namespace {

struct Used {
    explicit Used(std::string name) : name(std::move(name)) {}
    ~Used() { Pictures::releaseSheet(file); }

    void load(Pictures::Haste haste)
    {
        const std::string now = Sheets::fileOf(name);
        if (now != file)
            Pictures::releaseSheet(file);
        Pictures::loadSheet(file = now, haste);
    }

    const std::string name;
    std::string file;
};
using UsedPtr = std::shared_ptr<Used>;

// These two are never destroyed: their sheets would call Pictures, which may be gone first when the program ends.
auto& used_ = *new std::map<std::string, std::weak_ptr<Used>>;
auto& latest_ = *new std::vector<UsedPtr>;

// Moves the sheet to the end, so the list runs from the longest unused to the latest. A sheet is
// idle when latest_ is its sole owner. With 13 idle ones the first of them goes, at most one in a
// call. The caller's own pointer keeps the new sheet from counting as idle here.
void remember(const UsedPtr& sheet)
{
    constexpr ptrdiff_t kMostIdle = 12;
    latest_.erase(std::remove(latest_.begin(), latest_.end(), sheet), latest_.end());
    latest_.push_back(sheet);
    const auto isIdle = [](const UsedPtr& known) { return known.use_count() == 1; };
    if (std::count_if(latest_.begin(), latest_.end(), isIdle) > kMostIdle)
        latest_.erase(std::find_if(latest_.begin(), latest_.end(), isIdle));
}

UsedPtr useSheet(const std::string& name, Pictures::Haste haste)
{
    std::weak_ptr<Used>& known = used_[name];
    UsedPtr sheet = known.lock();
    if (!sheet)
        known = sheet = std::make_shared<Used>(name);
    sheet->load(haste);
    remember(sheet);
    return sheet;
}

} // namespace

std::string (*Sheets::fileOf)(const std::string& name) = [](const std::string& name) { return name; };

void Sheets::use(Node& node, const std::string& names)
{
    for (const std::string& name : splitWords(names))
        node.whenLeft([sheet = useSheet(name, Pictures::Haste::Now)] {}); // keeps the sheet as long as the node lives
}

void Sheets::readAhead(const std::string& names)
{
    // No node holds these sheets, so they are idle from the start and can be dropped again before
    // they are used.
    for (const std::string& name : splitWords(names))
        Stage::get().later([name] { useSheet(name, Pictures::Haste::Ahead); });
}

void Sheets::exchange()
{
    // Also reaches idle sheets, since latest_ keeps them alive. Entries whose sheet has gone fail
    // to lock and are skipped.
    for (const auto& [name, known] : used_)
        if (const UsedPtr sheet = known.lock(); sheet && fileOf(name) != sheet->file)
            sheet->load(Pictures::Haste::Now);
}
