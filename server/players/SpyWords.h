#pragma once

#include <map>
#include <string>
#include <vector>

namespace server {

/// Two similar words, one for the civilians and one for the spies, with the clues by which made-up players describe
/// them.
class SpyWords {
public:
    /// Draws a pair of words, never the same one twice in a row.
    static const SpyWords& draw();

    const std::string& wordFor(int role, const std::string& language) const;
    /// Clues for the role's word. Most suit the other word, too. They are in English if this language has none.
    std::vector<std::string> cluesFor(int role, const std::string& language) const;
    /// What can be said about any word. It gives nothing away.
    const std::vector<std::string>& smallTalk(const std::string& language) const;
    bool isCivilianWord(const std::string& text) const;
    /// Whether the text contains the role's word, in any language.
    bool isSaidIn(const std::string& text, int role) const;

private:
    static std::vector<SpyWords> readAll();

    // Key: the language
    using Texts = std::map<std::string, std::string>;
    using Clues = std::map<std::string, std::vector<std::string>>;
    Texts civilian_;
    Texts spy_;
    Clues bothClues_, civilianClues_, spyClues_, smallTalk_;
};

} // namespace server
