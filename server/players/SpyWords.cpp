#include "server/players/SpyWords.h"

#include "app/product/spy/model/RoomMessages.h"
#include "app/utils/common/Speech.h"
#include "engine/base/Random.h"
#include "engine/io/Files.h"

#include <algorithm>
#include <filesystem>
#include <stdexcept>

namespace server {

namespace {

constexpr const char* kAny = "any"; // the key of what suits every word
constexpr const char* kLanguages[] = {"en", "ar", "cn", "in", "tw"};

json readFile(const std::string& name)
{
    const std::optional<json> content = Json::decode(Files::read(name).value_or(""));
    if (!content)
        throw std::runtime_error("cannot read " + name);
    return *content;
}

std::map<std::string, std::vector<std::string>> readClues(const json& texts)
{
    std::map<std::string, std::vector<std::string>> clues;
    for (const std::string language : kLanguages)
        if (texts.contains(language))
            texts.at(language).get_to(clues[language]);
    return clues;
}

template <class Text> const Text& inLanguage(const std::map<std::string, Text>& texts, const std::string& language)
{
    const auto found = texts.find(language);
    return found == texts.end() ? texts.at("en") : found->second;
}

} // namespace

const SpyWords& SpyWords::draw()
{
    static const std::vector<SpyWords> all = readAll();
    static size_t last = 0;
    last = (last + size_t(Random::whole(1, int(all.size()) - 1))) % all.size();
    return all[last];
}

std::vector<SpyWords> SpyWords::readAll()
{
    const json pairs = readFile("config/spy/undercover.json");
    const json clues = readFile(std::filesystem::absolute("server/players/clues.json"));
    std::vector<SpyWords> all;
    for (const auto& [id, texts] : clues.items()) {
        if (id == kAny)
            continue;
        SpyWords words;
        for (const std::string language : kLanguages) {
            words.civilian_[language] = pairs.at(id).at("civ_" + language);
            words.spy_[language] = pairs.at(id).at("und_" + language);
        }
        words.bothClues_ = readClues(texts);
        words.civilianClues_ = readClues(texts.at("civilian"));
        words.spyClues_ = readClues(texts.at("spy"));
        words.smallTalk_ = readClues(clues.at(kAny));
        all.push_back(std::move(words));
    }
    return all;
}

const std::string& SpyWords::wordFor(int role, const std::string& language) const
{
    return inLanguage(role == spy::Spy ? spy_ : civilian_, language);
}

std::vector<std::string> SpyWords::cluesFor(int role, const std::string& language) const
{
    std::vector<std::string> clues = inLanguage(bothClues_, language);
    const std::vector<std::string>& own = inLanguage(role == spy::Spy ? spyClues_ : civilianClues_, language);
    clues.insert(clues.end(), own.begin(), own.end());
    return clues;
}

const std::vector<std::string>& SpyWords::smallTalk(const std::string& language) const
{
    return inLanguage(smallTalk_, language);
}

bool SpyWords::isCivilianWord(const std::string& text) const
{
    return std::any_of(civilian_.begin(), civilian_.end(), [&](const auto& word) { return isWord(text, word.second); });
}

bool SpyWords::isSaidIn(const std::string& text, int role) const
{
    const Texts& words = role == spy::Spy ? spy_ : civilian_;
    return std::any_of(words.begin(), words.end(), [&](const auto& word) { return isWordIn(text, word.second); });
}

} // namespace server
