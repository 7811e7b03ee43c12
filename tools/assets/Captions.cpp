/*
 * Reads a texts.txt into a map from each English text to its text in one language. The constructor
 * gathers the translations below an English line and hands them to keep() when the next English
 * line or the end of the file shows that the entry is complete.
 */
#include "Captions.h"

#include "Problem.h"
#include "Text.h"

#include <algorithm>
#include <filesystem>

const std::vector<std::string>& Captions::languages()
{
    static const std::vector<std::string> codes{"en", "ar", "cn", "in", "tw"};
    return codes;
}

std::string Captions::folderFor(const std::string& svg, const SourceFolder& sources)
{
    // The nearest folder wins: "hall/a/b.svg" tries "hall/a", then "hall". The empty path ends the
    // search, so a texts.txt at the top of the art folder is not considered.
    for (std::filesystem::path folder = std::filesystem::path(svg).parent_path(); !folder.empty();
         folder = folder.parent_path())
        if (sources.exists(folder / "texts.txt"))
            return folder;
    return {};
}

Captions::Captions(Sources& sources, const std::string& folder, const std::string& language)
    : language_(language), file_(sources.fullName(folder + "/texts.txt"))
{
    std::string english;
    Translations translations;
    int line = 0, englishLine = 0;
    for (const std::string& text : split(sources.read(folder + "/texts.txt"), '\n')) {
        ++line;
        // Without a space, find() gives npos and code is the whole entry; that is how a language
        // without a text is noticed below.
        const std::string entry = trim(text), code = entry.substr(0, entry.find(' '));
        if (entry.empty() || text[0] == '#')
            continue;
        if (text[0] != ' ') {
            // On the first English line this stores an empty text under an empty key, which
            // translate() answers like an unlisted one.
            keep(english, translations, englishLine);
            english = entry;
            englishLine = line;
            translations.clear();
        } else if (!english.empty() && code != entry && std::count(languages().begin(), languages().end(), code)) {
            translations[code] = trim(entry.substr(code.size()));
        } else {
            throw Problem(file_, line, "expected a language (ar, cn, in, tw), a space and the text");
        }
    }
    keep(english, translations, englishLine);
}

void Captions::keep(const std::string& english, const Translations& translations, int line)
{
    // An entry has either no translations or all of them. English is exempt, as the key itself
    // serves for it.
    for (const std::string& language : languages())
        if (language != "en" && !translations.empty() && !translations.count(language))
            throw Problem(file_, line, "\"" + english + "\" has no text for " + language);
    const auto translation = translations.find(language_);
    texts_[english] = translation == translations.end() ? english : translation->second;
}

std::string Captions::translate(const std::string& english) const
{
    const auto text = texts_.find(english);
    return text == texts_.end() ? "" : text->second;
}
