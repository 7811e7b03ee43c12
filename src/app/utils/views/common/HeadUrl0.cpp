#include "app/utils/views/common/HeadUrl0.h"

#include "app/Globals.h"
#include "app/utils/common/Avatars.h"
#include "app/utils/common/KW.h"
#include "config/Config.h"
#include "engine/io/Files.h"
#include "engine/io/HttpClient.h"
#include "engine/render/Image.h"

#include <algorithm>
#include <map>

namespace {

/// How often a face is asked for in a run of the client while something else arrives than can be shown or kept.
constexpr int kAttempts = 3;
/// Pixels of the longer side. The web server may have larger ones, but nobody sees more of them.
constexpr int kLargestFace = 256;

/// How often that was so, by addresses.
std::map<std::string, int> inVain_;

using Callback = HeadUrl0::Callback;

bool isGifOrWebP(const std::string& bytes)
{
    return bytes.compare(0, 4, "GIF8") == 0 || (bytes.compare(0, 4, "RIFF") == 0 && bytes.find("WEBP") == 8);
}

/// A large picture is kept small.
bool keepFace(const std::string& path, const std::string& bytes)
{
    const Image image = Image::decode(bytes);
    if (std::max(image.width, image.height) > kLargestFace)
        return image.shrunk(kLargestFace).savePng(path);
    return image && Files::write(path, bytes);
}

void downloadHeadIcon(const std::string& url, const std::string& path, Callback done, Callback failed)
{
    HttpClient::get(url, [=](const HttpReply& reply) {
        if (reply.ok() && keepFace(path, reply.body))
            return notify(done, path);
        if (!reply.body.empty())
            inVain_[url] += isGifOrWebP(reply.body) ? kAttempts : 1;
        if (reply.ok() && inVain_[url] < kAttempts)
            downloadHeadIcon(url, path, done, failed);
        else
            notify(failed, HeadUrl0::kPlaceholder);
    });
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
        return kPlaceholder;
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
