#pragma once

#include <map>
#include <string>
#include <vector>

namespace server {

/// Two similar words, one for the civilians and one for the spies, with clues that suit both. Made-up players describe
/// their words with the clues.
class SpyWords {
public:
    /// Draws a pair of words, never the same one twice in a row.
    static const SpyWords& draw();

    const std::string& wordFor(int role, const std::string& language) const;
    /// The clues in this language, or in English when there are none.
    const std::vector<std::string>& cluesIn(const std::string& language) const;
    bool isCivilianWord(const std::string& text) const;
    /// Whether the text contains the role's word, in any language.
    bool isSaidIn(const std::string& text, int role) const;

private:
    static std::vector<SpyWords> readAll();

    using Texts = std::map<std::string, std::string>; // key: the language
    Texts civilian_;
    Texts spy_;
    std::map<std::string, std::vector<std::string>> clues_;
};

} // namespace server
