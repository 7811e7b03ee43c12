#include "app/product/spy/views/result/SpyGameResult.h"

#include "app/product/spy/common/Paragraph.h"
#include "app/product/spy/config/SpyConfigHelp.h"
#include "app/product/spy/views/result/SpyShareView.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/Effects.h"
#include "app/utils/common/Layout.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/common/SoundType.h"
#include "app/utils/views/common/Stamp.h"
#include "app/utils/views/party/NextGame.h"
#include "engine/base/Errors.h"
#include "engine/nodes/Label.h"
#include "engine/nodes/Sprite.h"

namespace spy {

namespace {

constexpr int kRays = 18;
constexpr float kTurn = 6;

} // namespace

void SpyGameResult::onEnter()
{
    constexpr float kGoldWidth = 180, kShareWidth = 170, kYesWidth = 250;
    constexpr float kOneLine = 60;
    const bool won = outcome_.hasWon();
    SoundType::SPY_EFFECT(won ? SpySound::Win : SpySound::Fail);
    const std::string side = outcome_.isSpy() ? "_Spy" : "";
    add(Layout::loadPopup("layout/spy/Layer_Spy_" + std::string(won ? "Win" : "Fail") + side + ".csb"));
    outcome_.show(*this);
    for (const char* word : {"ttf_wodi_ci", "ttf_pingmin_ci"})
        fitParagraph(*find<Label>(word), kOneLine, {42, 36, 30});
    showText(*this, "ttf_gold", outcome_.gold(), kGoldWidth);
    showText(*this, "ttf_reason", outcome_.reason());
    auto* reason = find<Label>("ttf_reason");
    fitParagraph(*reason, reason->size().height, {25, 23, 20});
    showText(*this, "btn_share", SpyConfigHelp::getTip("SPY_SHARE"), kShareWidth);
    showText(*this, "btn_yes", SpyConfigHelp::getTip("CONFIRM"), kYesWidth);
    tellNextGame(
        *find<Label>("ttf_next"), [] { return SpyConfigHelp::getTip("SPY_NEXT_GAME"); }, untilNext_);
    addClickEventListener(find("btn_share"), [this] { share(); });
    addClickEventListener(find("btn_yes"), [this] { remove(); });
    if (won)
        shine();
    goSoon();
}

void SpyGameResult::unmask()
{
    constexpr float kSuspense = 0.3f, kThud = kSuspense + kStampFalls, kFlight = 0.4f, kFall = 2.5f;
    constexpr float kDuck = 60, kHop = 90, kWide = 1.35f;
    constexpr Vec2 kOverFace{0, -10};
    // Keeps a part away from its place, or hides it, until the thud sends it there.
    const auto comeFrom = [](Node& part, Vec2 away, float scale, float height = 0) {
        const Action flight = together(jumpBy(kFlight, -away, height), scaleTo(kFlight, part.scale()));
        part.run(sequence(wait(kThud), ease(Ease::QuadOut, flight)));
        part.setPosition(part.position() + away);
        part.setScale(part.scale() * scale);
    };
    stamp(*find("verdict"), kSuspense);
    for (const char* name : {"icon_bg1", "icon_bg8"}) {
        Node &spy = *find(name), &hat = *spy.find("hat");
        comeFrom(spy, {0, -kDuck}, 1);
        comeFrom(hat, kOverFace - hat.position(), kWide, kHop);
        comeFrom(*spy.find("player_index_bg"), {}, 0);
    }
    for (const char* name : {"light_bg", "feast", "ttf_gold"})
        comeFrom(*find(name), {}, 0);
    Node& feast = *find("feast");
    feast.setVisible(outcome_.hasWon());
    float seconds = kFall;
    for (Node* paper : feast.children())
        paper->run(
            sequence(wait(kThud), ease(Ease::QuadIn, moveBy(seconds += 0.2f, {0, -1.2f * feast.size().height}))));
}

void SpyGameResult::goSoon()
{
    if (going_.running())
        return;
    going_ = closeBeforeNextGame(*this, untilNext_, [this] {
        SoundType::SPY_EFFECT(SpySound::Click);
        remove();
    });
}

void SpyGameResult::shine() const
{
    Node& light = *find("node_light");
    for (int i = 0; i < kRays; ++i) {
        auto* ray = light.add<Sprite>("#spy_result_light02.png");
        ray->setAnchor({0.5f, 0});
        ray->setRotation(360.0f / kRays * float(i));
    }
    light.run(forever(rotateBy(kTurn, 360)));
}

void SpyGameResult::share()
{
    stay(); // restarts the time until the result closes, which leaves enough to take a picture of the card
    goSoon();
    notify(onShare);
    share_.share(std::make_unique<SpyShareView>(outcome_), *find("btn_share"));
}

} // namespace spy
