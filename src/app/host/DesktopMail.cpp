#include "app/host/DesktopMail.h"

#include "app/MyApp.h"
#include "app/Platform.h"
#include "app/utils/common/JsonValues.h"
#include "app/utils/models/UserData.h"
#include "engine/io/Json.h"

#include <algorithm>
#include <map>
#include <vector>

using nlohmann::json;

namespace {

json makeMail(int id, const std::string& title, const std::string& content, int gold)
{
    const json text{
        {"title", title}, {"content", content}, {"extend", {{"reward", {{"gold", gold}, {"diamonds", 0}}}}}};
    return {{"mailId", id}, {"state", 1}, {"flag", gold > 0 ? 1 : 0}, {"content", Json::encode(text)}};
}

std::vector<json>& mailsOf(long long aid)
{
    static const std::vector<json> first{
        makeMail(1, "Welcome!", "Here is something to begin with.", 500),
        makeMail(2, "Thank you for your help", "We have mended what you have found.", 500),
        makeMail(3, "New: quick games", "Bring one token home, and you have won.", 0)};
    static std::map<long long, std::vector<json>> boxes;
    return boxes.try_emplace(aid, first).first->second;
}

std::vector<json>& mails()
{
    return mailsOf(app->userData->aid);
}

} // namespace

json DesktopMail::list()
{
    return {{"code", 1000}, {"params", Json::encode({{"list", mails()}})}};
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
