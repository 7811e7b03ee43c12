#pragma once

#include <functional>
#include <string>

/// Finds the picture that shows a player's avatar now: the file that is kept for him, or the placeholder while a fresh
/// one is downloaded. Each player's file is renewed once in a run of the client.
class HeadUrl0 {
public:
    static constexpr const char* kPlaceholder = "head/icon_avatar.png";

    /// Gets the path of a picture.
    using Callback = std::function<void(const std::string& path)>;

    /// `downloadCallback` gets the fresh picture. `downErrorloadCallback` hears that the matter is closed without one:
    /// with the placeholder when the download failed, and with "" when none was needed.
    HeadUrl0(long long playerId, std::string icon, Callback downloadCallback, Callback downErrorloadCallback = nullptr);

    /// With `force` it is downloaded whatever is there.
    std::string getHeadImgPath(bool force = false) const;

private:
    void closeWithoutDownload() const;

    long long playerId_;
    std::string icon_;
    Callback downloadCallback_;
    Callback downErrorloadCallback_;
};
