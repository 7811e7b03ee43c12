#include "app/host/DesktopExchange.h"

#include "app/HostNews.h"
#include "app/MyApp.h"
#include "app/utils/common/Numbers.h"
#include "app/utils/models/UserData.h"
#include "app/utils/network/HttpRpcCode.h"
#include "app/utils/views/common/AlertView.h"
#include "config/Config.h"
#include "engine/io/HttpClient.h"
#include "engine/io/Json.h"
#include "engine/scene/Stage.h"

using nlohmann::json;

namespace {

constexpr float kBetweenQuestions = 1;

void showInvitation(const json& invitation)
{
    const long long roomId = toInteger(invitation, "roomId");
    const std::string question = toText(invitation, "name") + " invites you to a table. Do you want to go there?";
    AlertView::show({"", question, [roomId] { HttpRpcCode::rpcJoinPrivateRoom(roomId); }}, AlertView::Question);
}

} // namespace

DesktopExchange::DesktopExchange()
{
    current_ = this;
    asking_ = Stage::get().scheduler().schedule([this] { post(json::object()); }, kBetweenQuestions);
}

DesktopExchange::~DesktopExchange()
{
    current_ = nullptr;
    asking_.stop();
}

void DesktopExchange::send(const std::string& news, const json& record, const json& to)
{
    post({{"news", news}, {"record", record}, {"to", to}});
}

void DesktopExchange::post(json call)
{
    if (!app || !app->userData)
        return;
    call["aid"] = app->userData->aid;
    HttpClient::post(config.SERVER_URL + "host/", Json::encode(call), [](const HttpReply& reply) {
        if (current_ && reply.ok())
            current_->receive(decodedJson(reply.body));
    });
}

void DesktopExchange::receive(const json& news)
{
    for (const json& item : toList(news)) {
        if (toText(item, "news") == "invitation")
            showInvitation(fieldOf(item, "record"));
        else
            HostNews::call(toText(item, "news"), fieldOf(item, "record"));
    }
}
