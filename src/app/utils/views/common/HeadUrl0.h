#pragma once

#include <functional>
#include <string>

/// Finds the file that shows a player's avatar now: the one that the device keeps, or else the placeholder. After the
/// client's start, each avatar is downloaded anew when it is first needed.
class HeadUrl0 {
public:
    static constexpr const char* kPlaceholder = "head/icon_avatar.png";

    using Callback = std::function<void(const std::string& path)>;

    /// `downloadCallback` gets the fresh picture. `downErrorloadCallback` is called when none will come: with the
    /// placeholder if the download has failed, and with "" if there was no download. Neither is called if `icon` is the
    /// mere name of a file, or if the file on the device is damaged and getHeadImgPath() is not forced to download.
    HeadUrl0(long long playerId, std::string icon, Callback downloadCallback, Callback downErrorloadCallback = nullptr);

    /// The picture to show at once. With `force`, a fresh one is downloaded even if there is a file.
    std::string getHeadImgPath(bool force = false) const;

private:
    void closeWithoutDownload() const;

    long long playerId_;
    std::string icon_;
    Callback downloadCallback_;
    Callback downErrorloadCallback_;
};
