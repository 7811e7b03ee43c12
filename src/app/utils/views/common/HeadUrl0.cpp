#include "app/utils/views/common/HeadUrl0.h"

#include "app/Globals.h"
#include "app/utils/common/Avatars.h"
#include "app/utils/common/KW.h"
#include "config/Config.h"
#include "engine/io/Files.h"
#include "engine/io/HttpClient.h"
#include "engine/render/Image.h"

#include <algorithm>
#include <set>

namespace {

/// How often a reply that is no picture is asked for again.
constexpr int kAttempts = 3;
/// Pixels of the longer side. The web server may have larger ones, but nobody sees more of them.
constexpr int kLargestFace = 256;

/// Where there are pictures of a kind that the client cannot show. It asks for each only once.
std::set<std::string> unreadable_;

using Callback = HeadUrl0::Callback;

bool isGifOrWebP(const std::string& bytes)
{
    return bytes.compare(0, 4, "GIF8") == 0 || (bytes.compare(0, 4, "RIFF") == 0 && bytes.find("WEBP") == 8);
}

/// Whether a file that has been downloaded can be shown. A large one is made small, and what is no picture goes.
bool takeFace(const std::string& path, const std::string& bytes)
{
    const Image image = Image::decode(bytes);
    const bool isLarge = std::max(image.width, image.height) > kLargestFace;
    if (image && (!isLarge || image.shrunk(kLargestFace).savePng(path)))
        return true;
    Files::remove(path);
    return false;
}

void downloadHeadIcon(const std::string& url, const std::string& path, Callback done, Callback failed, int attempts)
{
    HttpClient::download(url, path, [=](const HttpReply& reply) {
        if (reply.ok() && takeFace(path, reply.body)) {
            if (done)
                done(path);
            return;
        }
        if (reply.ok() && isGifOrWebP(reply.body))
            unreadable_.insert(url);
        if (reply.ok() && !unreadable_.count(url) && attempts > 1) {
            downloadHeadIcon(url, path, done, failed, attempts - 1);
        } else if (failed) {
            failed(HeadUrl0::kPlaceholder);
        }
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
    if (unreadable_.count(url)) {
        closeWithoutDownload();
        return kPlaceholder;
    }
    if (force || !Files::exists(path)) {
        downloadHeadIcon(url, path, downloadCallback_, downErrorloadCallback_, kAttempts);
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
