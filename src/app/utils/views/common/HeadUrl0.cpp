#include "app/utils/views/common/HeadUrl0.h"

#include "app/Globals.h"
#include "app/utils/common/Avatars.h"
#include "app/utils/common/KW.h"
#include "config/Config.h"
#include "engine/base/Errors.h"
#include "engine/io/Files.h"
#include "engine/io/HttpClient.h"
#include "engine/render/Image.h"

#include <algorithm>
#include <map>
#include <memory>
#include <vector>

namespace {

constexpr int kAttempts = 3;
constexpr int kLargestFace = 256;

/// Key: the address of a face; value: how often what arrived could not be used. A GIF or WebP counts `kAttempts` times.
std::map<std::string, int> inVain_;

using Callback = HeadUrl0::Callback;

bool isGifOrWebP(const std::string& bytes)
{
    return bytes.compare(0, 4, "GIF8") == 0 || (bytes.compare(0, 4, "RIFF") == 0 && bytes.find("WEBP") == 8);
}

bool keepFace(const std::string& path, const std::string& bytes)
{
    const Image image = Image::decode(bytes);
    if (std::max(image.width, image.height) > kLargestFace)
        return image.shrunk(kLargestFace).savePng(path);
    return image && Files::write(path, bytes);
}

/// The callbacks that wait for a face. They live as long as its request.
struct Waiting {
    std::vector<Callback> done;
    std::vector<Callback> failed;
};
std::map<std::string, std::weak_ptr<Waiting>> waiting_; // key: the face's address and file

void tell(const std::vector<Callback>& callbacks, const std::string& path)
{
    for (const Callback& callback : callbacks)
        notify(callback, path);
}

void request(const std::string& url, const std::string& path, const std::shared_ptr<Waiting>& waiting)
{
    HttpClient::get(url, [=](const HttpReply& reply) {
        const bool isKept = reply.ok() && keepFace(path, reply.body);
        const bool isTorn = reply.status == 200 && !reply.body.empty();
        if (!isKept && (reply.ok() || isTorn))
            inVain_[url] += isGifOrWebP(reply.body) ? kAttempts : 1;
        if (!isKept && reply.ok() && inVain_[url] < kAttempts)
            return request(url, path, waiting);
        waiting_.erase(url + path);
        isKept ? tell(waiting->done, path) : tell(waiting->failed, HeadUrl0::kPlaceholder);
    });
}

void downloadHeadIcon(const std::string& url, const std::string& path, Callback done, Callback failed)
{
    std::shared_ptr<Waiting> waiting = waiting_[url + path].lock();
    if (!waiting) {
        waiting_[url + path] = waiting = std::make_shared<Waiting>();
        request(url, path, waiting);
    }
    waiting->done.push_back(std::move(done));
    waiting->failed.push_back(std::move(failed));
}

} // namespace

HeadUrl0::HeadUrl0(long long playerId, std::string icon, Callback downloadCallback, Callback downErrorloadCallback)
    : playerId_(playerId),
      icon_(std::move(icon)),
      downloadCallback_(std::move(downloadCallback)),
      downErrorloadCallback_(std::move(downErrorloadCallback))
{
    if (PLAYER_ICON_UPDATE_LIST.insert(playerId).second)
        removePlayerHeadIcon(playerId);
}

std::string HeadUrl0::getHeadImgPath(bool force) const
{
    if (icon_.empty() || icon_ == config.URL_HEAD_ICON_FILE) {
        closeWithoutDownload();
        return kPlaceholder;
    }
    if (icon_.find("http") == std::string::npos && icon_.find("HTTP") == std::string::npos)
        return kPlaceholder;

    const std::string path = playerHeadIcon(playerId_), url = headIconX128(icon_);
    if (inVain_[url] >= kAttempts) {
        closeWithoutDownload();
        return kPlaceholder;
    }
    if (force || !Files::exists(path)) {
        downloadHeadIcon(url, path, downloadCallback_, downErrorloadCallback_);
        return Files::exists(path) && image_file_ok(path) ? path : kPlaceholder;
    }
    if (!image_file_ok(path)) {
        removePlayerHeadIcon(playerId_);
        return kPlaceholder;
    }
    closeWithoutDownload();
    return path;
}

void HeadUrl0::closeWithoutDownload() const
{
    if (downErrorloadCallback_)
        downErrorloadCallback_("");
}
