#include "app/utils/views/LoginScene.h"

#include "app/Game.h"
#include "app/Globals.h"
#include "app/MyApp.h"
#include "app/Platform.h"
#include "app/utils/common/Effects.h"
#include "app/utils/common/ExitFlow.h"
#include "app/utils/common/JsonValues.h"
#include "app/utils/common/KW.h"
#include "app/utils/config/ClientTexts.h"
#include "app/utils/models/UserData.h"
#include "app/utils/network/Http.h"
#include "app/utils/network/HttpRpcCode.h"
#include "app/utils/seats/Seats.h"
#include "app/utils/views/common/AlertView.h"
#include "engine/scene/Stage.h"

using nlohmann::json;

void LoginScene::logIn()
{
    const Call call = Call::prepareLogin();
    if (!call.game().isHere())
        return MyApp::sayMissing(call.game().name);
    triedAgain_ = 0;
    send(call);
}

void LoginScene::send(const Call& call)
{
    constexpr int kMostRefusals = 2;
    // Only one login at a time: a second one would end the session of the first.
    if (!underWay_.expired())
        return;
    if (!AppBase::getRunningScene())
        prepareSplash();

    const bool warPlayer = call.game().login.findsRoom && call.isBattle;
    json fields = call.fields();
    fields["sid"] = Platform::sessionId;
    fields["uid"] = Platform::uid;
    fields["warPlayer"] = int(warPlayer);
    if (warPlayer && (call.roomId || call.teamId || call.link))
        Call::endBattle(); // the login itself leads the player to this battle
    LANGUAGE = Platform::language;

    // Whether `answered` or `failed` has run. After some refusals neither does, and only post()'s last callback runs.
    const auto isHeard = std::make_shared<bool>(false);
    underWay_ = isHeard;
    app->seats->hangUpDuring(underWay_);
    auto answered = [call, isHeard](const json& reply) {
        *isHeard = true;
        const LoginReply login(fieldOf(reply, "responseData"), call);
        if (login.succeeded()) { // not before: until then, the player may use the hall of another game
            Platform::gameId = call.gameId;
            Call::current.isPostponed = false; // handle() postpones the call again if a match still runs
        } else if (login.isFinal()) {
            Call::current = {}; // where the host app does not close the client, each hall would follow the call again
        }
        login.handle(login.isFinal() ? endToQelHallHandle : wayOn(call));
    };
    auto failed = [call, isHeard](bool unreachable) {
        *isHeard = true;
        if (unreachable)
            showNetworkError(call);
        else
            retry(call);
    };
    call.game().readHallAhead();
    const auto over = [call, isHeard](long long code) {
        if (!*isHeard && code != Http::kSessionEnded) // the end of a session has a message of its own
            showNetworkError(call);
        const bool isRefused = code == Http::kRefused || code == Http::kRefusedWithMessage;
        // The server may have been busy for a moment. Later, each table where the player waits would follow the call.
        if (isRefused && call.gameId != Platform::gameId && AppBase::getRunningScene() &&
            ++Call::current.refusals == kMostRefusals)
            Call::current = {};
    };
    Http::post(ACT_LOGIN_CODE, fields, answered, failed, true, over, true, call.gameId);
}

void LoginScene::prepareSplash()
{
    if (!Stage::get().scene())
        Stage::get().show(std::make_unique<Scene>("LoginScene"));
    const Ref<Node> splash = Stage::get().scene();
    if (std::exchange(splash_, splash) == splash)
        return;
    splash->listenKey([](Key key) {
        if (key != Key::Back)
            return;
        if (leaving_)
            leaving_->remove();
        else
            leaving_ = endToQelHandle();
    });
}

/// Tries again after a pause. If the call has been dropped by then, the player stays in their hall, and is logged in to
/// its game only if that has become necessary.
void LoginScene::retry(const Call& call)
{
    constexpr float kPause = 3;
    const auto again = [call] {
        const bool isDropped = app->userData && !Call::current.gameId;
        if (!isDropped)
            send(call);
        else if (app->userData->hasEnded || app->userData->gameId != Platform::gameId)
            send(Call::prepareLogin());
    };
    delayCallBack(Stage::get().scene(), kPause, again);
}

/// Returns what the client does once the player has read that the login has failed. While they are at a table, it tries
/// again, at most twice, since leaving could cost them the match; and so it does on their way out of a match whose line
/// was lost, since the network may be back. Otherwise the client closes.
std::function<void()> LoginScene::wayOn(const Call& call)
{
    constexpr int kMostTries = 2;
    return [call] {
        const ViewBase* scene = AppBase::getRunningScene();
        const bool isAtTable = app->seats->isSeated() || (scene && scene->isMatch());
        if (isAtTable && triedAgain_++ < kMostTries)
            send(call);
        else
            endToQelHallHandle();
    };
}

void LoginScene::showNetworkError(const Call& call)
{
    KW::remove(errorAlert_);
    errorAlert_ = AlertView::show({clientTexts.get("LOGIN_FAIL"), clientTexts.get("NOT_ABLE_TO_CONNECT"), wayOn(call)},
                                  AlertView::Message);
}
