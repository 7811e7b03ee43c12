#include "app/host/DesktopMail.h"

#include "app/MyApp.h"
#include "app/Platform.h"
#include "app/utils/common/JsonValues.h"
#include "app/utils/config/ClientTexts.h"
#include "app/utils/models/UserData.h"
#include "engine/io/Json.h"

#include <algorithm>
#include <map>
#include <vector>

using nlohmann::json;

namespace {

/// The keys of a letter's texts, and what the player may take out of it.
struct Letter {
    std::string title, text;
    int gold;
};

/// What comes with the first login. Index: `mailId`.
const std::map<long long, Letter> kLetters{
    {1, {"LETTER_WELCOME", "LETTER_WELCOME_TEXT", 500}},
    {2, {"LETTER_THANKS", "LETTER_THANKS_TEXT", 500}},
    {3, {"LETTER_QUICK", "LETTER_QUICK_TEXT", 0}},
};

/// Returns the letter's words in the present language, with its reward.
std::string contentOf(const Letter& letter)
{
    return Json::encode({{"title", clientTexts.get(letter.title)},
                         {"content", clientTexts.get(letter.text)},
                         {"extend", {{"reward", {{"gold", letter.gold}, {"diamonds", 0}}}}}});
}

std::vector<json>& mailsOf(long long aid)
{
    static std::map<long long, std::vector<json>> boxes;
    const auto [box, isNew] = boxes.try_emplace(aid);
    if (isNew)
        for (const auto& [id, letter] : kLetters)
            box->second.push_back({{"mailId", id}, {"state", 1}, {"flag", letter.gold > 0 ? 1 : 0}});
    return box->second;
}

std::vector<json>& mails()
{
    return mailsOf(app->userData->aid);
}

} // namespace

json DesktopMail::list()
{
    std::vector<json> list = mails();
    for (json& mail : list)
        mail["content"] = contentOf(kLetters.at(toInteger(mail, "mailId")));
    return {{"code", 1000}, {"params", Json::encode({{"list", list}})}};
}

int DesktopMail::countUnread(long long aid)
{
    constexpr int kUnread = 1;
    const std::vector<json>& mails = mailsOf(aid);
    return int(std::count_if(mails.begin(), mails.end(),
                             [](const json& mail) { return toInteger(mail, "state") == kUnread; }));
}

json DesktopMail::update(const json& values)
{
    const auto mail = std::find_if(mails().begin(), mails().end(), [&](const json& mail) {
        return toInteger(mail, "mailId") == toInteger(values, "mailId");
    });
    if (mail != mails().end() && toInteger(values, "cmd") == Platform::DeleteMail) {
        mails().erase(mail);
    } else if (mail != mails().end()) {
        (*mail)["state"] = values["state"];
        (*mail)["flag"] = values["flag"];
    }
    return {{"code", 1000}};
}

void DesktopMail::takeOut(long long mailId)
{
    constexpr int kRead = 2, kNothing = 0;
    update({{"cmd", Platform::SetMail}, {"mailId", mailId}, {"state", kRead}, {"flag", kNothing}});
}

json DesktopMail::clear()
{
    mails().clear();
    return {{"code", 1000}};
}
