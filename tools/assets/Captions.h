#pragma once

#include "Sources.h"

#include <map>
#include <string>
#include <vector>

/// The texts drawn into pictures, in one language. They stand in a "texts.txt", which covers its folder and all below
/// it: an English text alone on its line, its translations indented below it; without any it is the same in every
/// language.
///
///     SHOP
///         ar المتجر
///         cn 商店
class Captions {
public:
    static const std::vector<std::string>& languages();
    /// The folder whose texts.txt covers an SVG, or "" when the SVG has no languages.
    static std::string folderFor(const std::string& svg, const SourceFolder& sources);

    Captions(Sources& sources, const std::string& folder, const std::string& language);

    const std::string& language() const { return language_; }
    /// "" when the text is not listed.
    std::string translate(const std::string& english) const;

private:
    using Translations = std::map<std::string, std::string>;
    void keep(const std::string& english, const Translations& translations, int line);

    const std::string language_, file_;
    std::map<std::string, std::string> texts_;
};
