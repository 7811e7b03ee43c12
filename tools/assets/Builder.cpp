/*
 * Brings the output folder up to date with as little work as it can: an asset is made again when
 * it has no record, or when its fingerprint or files no longer match that record. A run reads the
 * old records, lists the assets, makes the changed ones on several threads, then clears leftovers
 * and writes the records. The list must be complete before the threads start; from then on they
 * change records_ and succeeded_ under mutex_.
 */
#include "Builder.h"

#include "Captions.h"
#include "Parallel.h"
#include "Sheet.h"
#include "Sound.h"

#include <nlohmann/json.hpp>

#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <optional>
#include <thread>

namespace fs = std::filesystem;

namespace {

const char* const kRecords = ".records.json";

} // namespace

bool Builder::run()
{
    readRecords();
    // Taken before anything is made, since make() replaces records and with them the names of
    // files an asset used to have.
    const std::set<std::string> before = recordedFiles();
    findAssets();
    // These point into assets_, so that list must not change from here on.
    std::vector<const Asset*> changed;
    for (const Asset& asset : assets_)
        if (!isCurrent(asset))
            changed.push_back(&asset);

    const unsigned cores = std::max(1u, std::thread::hardware_concurrency());
    // When few assets changed, each gets several cores: 8 cores and 3 assets give 2 threads each,
    // 20 assets give 1. The inner max avoids a division by zero when nothing changed.
    const unsigned coresForEach = std::max<unsigned>(1, cores / std::max<size_t>(1, changed.size()));
    // attempt() catches the fault of one asset, so inParallel() does not see it and carries on
    // with the others.
    inParallel(changed.size(), cores, [&](size_t i) { attempt([&] { make(*changed[i], coresForEach); }); });
    // After a fault it is not certain what is still wanted.
    if (succeeded_)
        removeOrphans(before);
    // This happens after a fault too: assets that succeeded keep their new records, while a failed
    // one keeps its old record or none.
    if (!changed.empty() || recordedFiles() != before)
        writeRecords();
    return succeeded_;
}

void Builder::attempt(const std::function<void()>& step)
{
    try {
        step();
    } catch (const std::exception& fault) {
        std::lock_guard<std::mutex> lock(mutex_);
        fprintf(stderr, "%s\n", fault.what());
        succeeded_ = false;
    }
}

// ---- What there is to make

void Builder::findAssets()
{
    std::set<std::string> names;
    for (const fs::directory_entry& entry : fs::recursive_directory_iterator(art_.path()))
        names.insert(entry.path().lexically_relative(art_.path()));
    for (const std::string& name : names) {
        const fs::path path = name;
        if (path.extension() == ".svg")
            addSvg(name);
        else if (path.extension() == ".txt" && *path.begin() == "sound")
            attempt([&] { addSounds(name); });
    }
}

void Builder::addSvg(const std::string& name)
{
    const std::string folder = Captions::folderFor(name, art_);
    if (folder.empty()) {
        const std::string target = fs::path(name).replace_extension();
        assets_.push_back({target, "", [=](unsigned threads) { return makeSvg(name, target, "", "", threads); }});
        return;
    }
    for (const std::string& language : Captions::languages()) {
        // "hall/texts.txt" turns "hall/a/b.svg" into "hall/en/a/b.png".
        fs::path target = fs::path(folder) / language / fs::path(name).lexically_relative(folder);
        const std::string stem = target.replace_extension();
        assets_.push_back({stem, "", [=](unsigned threads) { return makeSvg(name, stem, folder, language, threads); }});
    }
}

void Builder::addSounds(const std::string& name)
{
    const std::string folder = fs::path(name).replace_extension(), file = art_.fullName(name);
    for (const Sound& sound : readSounds(art_.read(name), file)) {
        const std::string mp3 = folder + "/" + sound.name + ".mp3";
        // The product below names no sources, so the fingerprint rests on this recipe and the tool
        // version. An edit to one sound therefore leaves the others in the same file current.
        const std::string recipe = std::to_string(sound.loudness) + " " + sound.recipe;
        assets_.push_back({mp3, recipe, [=](unsigned) { return Product{{{mp3, makeSound(sound, file)}}, {}}; }});
    }
}

Builder::Product Builder::makeSvg(const std::string& name, const std::string& target, const std::string& captionFolder,
                                  const std::string& language, unsigned threads)
{
    Sources sources(art_);
    std::optional<Captions> captions;
    if (!captionFolder.empty())
        captions.emplace(sources, captionFolder, language);
    SvgExpander svg(sources, name, captions ? &*captions : nullptr);
    Product product;
    // An empty SVG yields no files but still gets a record with its sources, so it can count as
    // current next time.
    if (!svg.isEmpty()) {
        const SheetFiles files = makeSheet(svg, threads);
        product.files[target + ".png"] = files.png;
        if (!files.json.empty())
            product.files[target + ".json"] = files.json;
    }
    product.sources = sources.used();
    return product;
}

// ---- What has changed

std::string Builder::fingerprint(const Asset& asset, const std::set<std::string>& sources)
{
    // A new tool version changes every fingerprint. The zero bytes mark where a name ends and its
    // content begins.
    std::string all = TOOL_VERSION + asset.recipe;
    for (const std::string& source : sources)
        all += '\0' + source + '\0' + art_.read(source);
    return std::to_string(std::hash<std::string>()(all));
}

bool Builder::isCurrent(const Asset& asset)
{
    const auto found = records_.find(asset.name);
    if (found == records_.end())
        return false;
    const Record& record = found->second;
    return record.fingerprint == fingerprint(asset, record.sources) &&
           std::all_of(record.files.begin(), record.files.end(),
                       [this](const std::string& file) { return fs::exists(output_ + "/" + file); });
}

void Builder::make(const Asset& asset, unsigned threads)
{
    const Product product = asset.make(threads);
    // Which sources count is known only after making. The record is stored last, so a failed write
    // leaves the earlier one in place.
    Record record{fingerprint(asset, product.sources), product.sources, {}};
    for (const auto& [name, content] : product.files) {
        write(name, content);
        record.files.insert(name);
    }
    std::lock_guard<std::mutex> lock(mutex_);
    records_[asset.name] = std::move(record);
}

void Builder::write(const std::string& name, const std::string& content) const
{
    // Written under a second name and renamed only when complete, so a failed write leaves the
    // earlier file as it was.
    const std::string path = output_ + "/" + name, fresh = path + ".new";
    fs::create_directories(fs::path(path).parent_path());
    std::ofstream file(fresh, std::ios::binary);
    file << content;
    file.close();
    if (!file)
        throw std::runtime_error("cannot write " + fresh);
    fs::rename(fresh, path);
}

// ---- Records of earlier runs

void Builder::readRecords()
{
    // A missing file ends up in the handler too, because parse() throws on it. A wrong field can
    // throw after some records were taken, hence the clear().
    try {
        std::ifstream file(output_ + "/" + kRecords);
        const nlohmann::json all = nlohmann::json::parse(file);
        for (const auto& [name, record] : all.items())
            records_[name] = {record.at("fingerprint"), record.at("sources"), record.at("files")};
    } catch (const nlohmann::json::exception&) {
        records_.clear(); // missing or damaged: everything is made anew
    }
}

void Builder::writeRecords() const
{
    nlohmann::json all = nlohmann::json::object();
    for (const auto& [name, record] : records_)
        all[name] = {{"fingerprint", record.fingerprint}, {"sources", record.sources}, {"files", record.files}};
    write(kRecords, all.dump(1));
}

std::set<std::string> Builder::recordedFiles() const
{
    std::set<std::string> files;
    for (const auto& [name, record] : records_)
        files.insert(record.files.begin(), record.files.end());
    return files;
}

// Drops the records of assets no longer listed, then deletes the files that were recorded before
// and are in no record now. That includes the former .json of a picture that now makes only a
// .png.
void Builder::removeOrphans(const std::set<std::string>& before)
{
    std::set<std::string> wanted;
    for (const Asset& asset : assets_)
        wanted.insert(asset.name);
    for (auto record = records_.begin(); record != records_.end();)
        record = wanted.count(record->first) ? std::next(record) : records_.erase(record);
    const std::set<std::string> files = recordedFiles();
    for (const std::string& file : before)
        if (!files.count(file))
            fs::remove(output_ + "/" + file);
}
