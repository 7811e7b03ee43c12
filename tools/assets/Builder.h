#pragma once

#include "SourceFolder.h"

#include <functional>
#include <map>
#include <mutex>
#include <set>
#include <string>
#include <vector>

/// Keeps a folder of finished assets in step with the art folder: makes what has changed and removes what has lost its
/// source.
class Builder {
public:
    Builder(const std::string& art, const std::string& output) : art_(art), output_(output) {}

    /// False when a source has a fault. Faults are written to standard error; what was made from that source before
    /// stays.
    bool run();

private:
    /// What came of an asset: files by their names, and the sources that were read on the way.
    struct Product {
        std::map<std::string, std::string> files;
        std::set<std::string> sources;
    };
    struct Asset {
        std::string name;
        /// What it is made from besides the sources that its product names.
        std::string recipe;
        std::function<Product(unsigned threads)> make;
    };
    /// What is known of an asset that was made in this or an earlier run.
    struct Record {
        std::string fingerprint;
        std::set<std::string> sources, files;
    };

    void findAssets();
    void addSvg(const std::string& name);
    void addSounds(const std::string& name);
    Product makeSvg(const std::string& name, const std::string& target, const std::string& captionFolder,
                    const std::string& language, unsigned threads);

    std::string fingerprint(const Asset& asset, const std::set<std::string>& sources);
    bool isCurrent(const Asset& asset);
    void make(const Asset& asset, unsigned threads);
    void write(const std::string& name, const std::string& content) const;

    void readRecords();
    void writeRecords() const;
    std::set<std::string> recordedFiles() const;
    /// Removes those of these files that nothing makes any more.
    void removeOrphans(const std::set<std::string>& before);
    /// Runs a step that others do not depend on: a fault is written down and the work goes on.
    void attempt(const std::function<void()>& step);

    SourceFolder art_;
    const std::string output_;
    std::vector<Asset> assets_;
    std::map<std::string, Record> records_;
    std::mutex mutex_;
    bool succeeded_ = true;
};
