#include "app/utils/views/common/HeadUrl0.h"

#include "app/Globals.h"
#include "app/utils/common/Avatars.h"
#include "app/utils/common/KW.h"
#include "config/Config.h"
#include "engine/io/Files.h"
#include "engine/io/HttpClient.h"

namespace {

/// How often a reply that is no picture is asked for again.
constexpr int kAttempts = 3;

using Callback = HeadUrl0::Callback;

void downloadHeadIcon(const std::string& url, const std::string& path, Callback done, Callback failed, int attempts)
{
    HttpClient::download(url, path, [=](const HttpReply& reply) {
        if (reply.ok() && image_file_ok(path)) {
            if (done)
                done(path);
        } else if (reply.ok() && attempts > 1) {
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

    const std::string path = playerHeadIcon(playerId_);
    if (force || !Files::exists(path)) {
        downloadHeadIcon(headIconX128(icon_), path, downloadCallback_, downErrorloadCallback_, kAttempts);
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
