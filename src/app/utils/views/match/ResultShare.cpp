#include "app/utils/views/match/ResultShare.h"

#include "app/Platform.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/Effects.h"
#include "app/utils/common/KW.h"
#include "app/utils/common/Screenshots.h"
#include "engine/io/Json.h"

namespace {

constexpr int kPicture = 3;
/// Seconds after which the card has certainly been drawn.
constexpr float kBeforeCapture = 0.1f;
constexpr float kLongestCapture = 4;
/// Seconds after which the card closes by itself on a desktop.
constexpr float kDesktopShare = 5;
constexpr float kHostPatience = 3;

} // namespace

ResultShare::ResultShare(Node& result, HostText title, Afterwards afterwards)
    : result_(result), title_(std::move(title))
{
    if (afterwards == RemovePicture)
        result.whenLeft(removeSceneScreenShotHad);
}

void ResultShare::share(std::unique_ptr<Node> card, Node& button)
{
    KW::remove(card_);
    card_ = result_.add(std::move(card));
    delayCallBack(card_, kBeforeCapture, [this, button = Ref<Node>(&button)] {
        if (picture_.empty())
            take(button);
        else
            hand(picture_);
    });
}

/// Locks the button until there is a picture. The button may go before that.
void ResultShare::take(const Ref<Node>& button)
{
    const auto allow = [button](bool isClickable) {
        if (button)
            button->isClickable = isClickable;
    };
    allow(false);
    limit_ = delayCallBack(&result_, kLongestCapture, [this, allow] { // gives up: a hidden window gives no picture
        allow(true);
        KW::remove(card_);
    });
    sceneScreenshot(whileAlive(&result_, [this, allow](const std::string& picture) {
        limit_.stop();
        allow(true);
        picture_ = picture;
        if (!picture.empty())
            return hand(picture);
        KW::remove(card_);
        sayNotSaved();
    }));
}

void ResultShare::hand(const std::string& picture)
{
    Platform::Share share;
    share.type = kPicture;
    share.img = json::array({picture}).dump();
    share.title = title_;
    const Ref<Node> card = card_;
    Platform::shareToMoments(share, [card](int) { KW::remove(card); });
    if (Platform::isDesktop())
        delayCallBack(card, kDesktopShare, [card] { KW::remove(card); });
    else
        delayCallBack(card, kHostPatience, [this] { letClose(); });
}

void ResultShare::letClose()
{
    auto* cover = card_->add<Node>();
    cover->setSize(card_->size());
    addClickEventListener(
        cover, [this] { KW::remove(card_); }, "");
}
