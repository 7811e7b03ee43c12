#pragma once

#include <map>
#include <string>
#include <vector>

namespace server {

/// Two words that are alike, one for the civilians and one for the spies. Made-up players have something to say of them
/// that suits both.
class SpyWords {
public:
    /// One of those with clues, and never the same twice in a row.
    static const SpyWords& draw();

    /// By role, in any language of the client.
    const std::string& wordFor(int role, const std::string& language) const;
    /// Somebody who speaks another language than they do hears English.
    const std::vector<std::string>& cluesIn(const std::string& language) const;
    /// Whether this is what the civilians call it, in any language.
    bool isCivilianWord(const std::string& text) const;
    /// Whether somebody has given away his own word.
    bool isSaidIn(const std::string& text, int role) const;

private:
    static std::vector<SpyWords> readAll();

    using Texts = std::map<std::string, std::string>; // by language
    Texts civilian_;
    Texts spy_;
    std::map<std::string, std::vector<std::string>> clues_;
};

} // namespace server
