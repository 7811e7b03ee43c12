#include "server/DevServer.h"

#include "app/utils/common/JsonValues.h"
#include "app/utils/network/Http.h"
#include "engine/base/Errors.h"
#include "engine/io/Deflate.h"
#include "engine/io/Files.h"
#include "engine/io/Json.h"
#include "engine/io/Url.h"
#include "server/requests/Protocols.h"

namespace server {

namespace {

constexpr size_t kMostLines = 200;
/// The distance from a given port for requests to the port for matches.
constexpr int kToGamePort = 10;

/// Removes the size that clients add to a picture's name.
std::string withoutSize(std::string name)
{
    const std::string size = "_128x128";
    const size_t place = name.rfind(size);
    return place == std::string::npos ? name : name.erase(place, size.size());
}

} // namespace

DevServer::DevServer(int port) : port_(port), gamePort_(port ? port + kToGamePort : 0)
{
    start();
}

void DevServer::start()
{
    stop();
    web_ = std::make_unique<Listener>(port_);
    game_ = std::make_unique<Listener>(gamePort_);
    port_ = web_->port();
    lobby.gamePort = gamePort_ = game_->port();
}

void DevServer::stop()
{
    webLines_.clear();
    gameLines_.clear();
    web_.reset();
    game_.reset();
}

void DevServer::advance(double seconds)
{
    acceptLines();
    for (Line& line : webLines_) {
        line.advance(seconds);
        answerWeb(line);
    }
    for (const std::shared_ptr<GameLine>& line : gameLines_)
        line->advance(seconds);
    lobby.advance(seconds);
    webLines_.remove_if([](const Line& line) { return line.ended(); });
    gameLines_.remove_if([](const std::shared_ptr<GameLine>& line) { return line->ended(); });
}

void DevServer::acceptLines()
{
    while (web_ && web_->hasClient() && webLines_.size() < kMostLines)
        webLines_.emplace_back(web_->accept(), trouble, &Trouble::answersLate);
    while (game_ && game_->hasClient() && gameLines_.size() < kMostLines)
        gameLines_.push_back(std::make_shared<GameLine>(game_->accept(), trouble, lobby));
}

void DevServer::answerWeb(Line& line)
{
    HttpRequest request;
    const HttpRequest::State state = request.read(line.received);
    if (state == HttpRequest::State::Incomplete)
        return;
    line.received.clear();
    line.send(state == HttpRequest::State::Damaged ? httpAnswer(400, "") : answerTo(request));
    line.close();
}

std::string DevServer::answerTo(const HttpRequest& request)
{
    if (request.path.rfind("/public/", 0) == 0)
        return answerClient(request);
    const std::optional<std::string> body = find(request);
    return httpAnswer(body ? 200 : 404, body.value_or(""));
}

std::string DevServer::answerClient(const HttpRequest& request)
{
    const json parameter = fieldOf(Http::decode(request.body).value_or(json()), "parameter");
    if (parameter.is_null())
        return httpAnswer(404, "");
    notify(whenAsked, parameter);
    const bool isMeant = !trouble.answersTo || trouble.answersTo == toInteger(parameter, "protocolNo");
    const auto answer = [](const json& reply) { return httpAnswer(200, Deflate::pack(Json::encode(reply))); };
    switch (isMeant ? trouble.answers : Trouble::Right) {
    case Trouble::Right: return answer(answerRequest(lobby, parameter));
    case Trouble::Lost: answerRequest(lobby, parameter); return "";
    case Trouble::Refused: return answer({{"responseData", {{"code", 500}, {"msg", "The server has a bad day."}}}});
    case Trouble::Wordless: return answer({{"responseData", {{"code", 705}}}});
    case Trouble::SessionEnded: return answer({{"status", -3}});
    case Trouble::WebPage: break;
    }
    return httpAnswer(200, "<html>Welcome to our hotel</html>");
}

std::optional<std::string> DevServer::find(const HttpRequest& request)
{
    const size_t slash = request.path.find('/', 1) + 1;
    const std::string folder = request.path.substr(0, slash);
    const std::string name = Url::decode(request.path.substr(slash));
    if (folder == "/update/")
        return update.read(name);
    if (folder == "/icons/")
        return name.find('/') == std::string::npos ? Files::read("icons/" + withoutSize(name)) : std::nullopt;
    if (folder == "/host/")
        return Json::encode(host.exchange(decodedJson(request.body)));
    return std::nullopt;
}

} // namespace server
