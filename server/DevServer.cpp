#include "server/DevServer.h"

#include "app/utils/common/Numbers.h"
#include "app/utils/network/Http.h"
#include "engine/io/Deflate.h"
#include "engine/io/Files.h"
#include "engine/io/Json.h"
#include "engine/io/Url.h"
#include "server/requests/Protocols.h"

namespace server {

namespace {

constexpr size_t kMostLines = 200;
/// From the port for requests to the one for games.
constexpr int kToGamePort = 10;

/// Clients ask for a picture in a size, as cat_128x128.png. Ours come in one.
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
    acceptCalls();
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

void DevServer::acceptCalls()
{
    while (web_ && web_->called() && webLines_.size() < kMostLines)
        webLines_.emplace_back(web_->accept(), trouble);
    while (game_ && game_->called() && gameLines_.size() < kMostLines)
        gameLines_.push_back(std::make_shared<GameLine>(game_->accept(), trouble, lobby));
}

void DevServer::answerWeb(Line& line)
{
    HttpRequest request;
    const HttpRequest::State state = request.read(line.received);
    if (state == HttpRequest::State::Incomplete)
        return;
    line.received.clear();
    if (state == HttpRequest::State::Damaged) {
        line.send(httpAnswer(400, ""));
    } else {
        const std::optional<std::string> body = answerTo(request);
        line.send(httpAnswer(body ? 200 : 404, body.value_or("")));
    }
    line.close();
}

std::optional<std::string> DevServer::answerTo(const HttpRequest& request)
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
    if (folder != "/public/")
        return std::nullopt;
    const std::optional<json> envelope = Http::decode(request.body);
    if (!envelope)
        return std::nullopt;
    return Deflate::pack(Json::encode(answerRequest(lobby, fieldOf(*envelope, "parameter"))));
}

} // namespace server
