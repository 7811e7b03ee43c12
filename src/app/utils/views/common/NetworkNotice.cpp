#include "app/utils/views/common/NetworkNotice.h"

#include "app/Call.h"
#include "app/Game.h"
#include "app/Globals.h"
#include "app/MyApp.h"
#include "app/utils/common/Effects.h"
#include "app/utils/common/ExitFlow.h"
#include "app/utils/common/KW.h"
#include "app/utils/config/ClientTexts.h"
#include "app/utils/models/UserData.h"
#include "app/utils/network/NetworkNews.h"
#include "app/utils/seats/Seats.h"
#include "app/utils/views/common/AlertView.h"
#include "app/utils/views/common/Loading.h"
#include "app/utils/views/common/Pastimes.h"
#include "engine/scene/Stage.h"

#include <algorithm>

namespace {

constexpr float kPatience = 8;
constexpr int kAboveWaits = 1001;

/// Texts that may be needed before any text table has been read.
struct Texts {
    const char* LONG_TIME_NOT_LOGIN = "No login for a long time, or logined in another device";
    const char* NETWORK_ERROR = "Network error";
};

Texts texts()
{
    if (PLATFORM_LANGUAGE == "cn")
        return {"您长时间未登录，或已在其他设备登录！", "网络请求错误"};
    if (PLATFORM_LANGUAGE == "tw")
        return {"您長時間未登錄,或已在其他設備登錄!", "網路請求錯誤"};
    if (LANGUAGE == "ar")
        return {"لم تسجّل الدخول منذ مدة طويلة، أو سُجّل الدخول من جهاز آخر", "خطأ في الشبكة"};
    if (LANGUAGE == "in")
        return {"Kamu sudah lama tidak masuk, atau akunmu dipakai di perangkat lain", "Kesalahan jaringan"};
    return {};
}

void sayDamaged()
{
    static Ref<Node> alert;
    if (!alert)
        alert = AlertView::tell("", texts().NETWORK_ERROR);
}

Ref<Loading> networkNotice;
bool saysLost = false;
double waitingSince = 0;

void leaveSplash()
{
    Call& call = Call::current;
    if (!call.involvesFriends() && call.game().login.findsRoom)
        call.isPostponed = false; // drops the call, since a login for it would only lead back to this match
    if (Call::followPostponed())
        return;
    if (Game::current().login.findsRoom)
        endToQelHallHandle();
    else
        app->enterHall();
}

Ref<Node> unreachable;

void sayUnreachable(const char* text)
{
    if (!unreachable)
        unreachable = AlertView::tell(clientTexts.get("LUDO_UH_ON"), clientTexts.get(text));
}

bool isShowing()
{
    const ViewBase* scene = AppBase::getRunningScene();
    return networkNotice && (!scene || scene->network_loading == networkNotice);
}

void giveUp()
{
    const Ref<ViewBase> scene = AppBase::getRunningScene();
    app->seats->goElsewhere();
    KW::remove(networkNotice);
    if (scene)
        scene->onConnectionGivenUp();
    else
        leaveSplash();
}

void showNotice(const std::string& text)
{
    ViewBase* scene = AppBase::getRunningScene();
    const double now = Stage::get().time();
    if (!isShowing())
        waitingSince = now;
    KW::remove(networkNotice);
    saysLost = false;
    if (scene)
        KW::remove(scene->network_loading);
    networkNotice = Loading::show(text);
    if (scene)
        scene->network_loading = networkNotice;
    if (networkNotice)
        delayCallBack(networkNotice, float(waitingSince + kPatience - now),
                      [] { networkNotice->offer(clientTexts.get("LEAVE_GAME"), giveUp); });
}

/// Offers the player to wait no longer for a room that the web server is to find, as soon as the notice of a lost line
/// would.
void offerCancel(double since, std::function<void()> cancel)
{
    const Ref<Loading> view = Wait::shown();
    if (!view)
        return;
    const auto end = [view, cancel = std::move(cancel)] {
        if (ViewBase* scene = AppBase::getRunningScene())
            catchLateFinger(*scene); // the button lies where the hall's was that has opened this view
        KW::remove(view);
        cancel();
    };
    delayCallBack(view, float(std::max(since + kPatience - Stage::get().time(), 0.0)),
                  [view, end] { view->offer(clientTexts.get("CANCEL"), end); });
}

} // namespace

void NetworkNotice::listen()
{
    NetworkNews::waits = [] { return [wait = std::make_shared<Wait>()] { wait->end(); }; };
    NetworkNews::mayCancel = offerCancel;
    NetworkNews::message = [](const std::string& text) { AlertView::toast(text, kAboveWaits); };
    NetworkNews::unreachable = [] { sayUnreachable("NOT_ABLE_TO_CONNECT"); };
    NetworkNews::seatUnknown = [] { sayUnreachable("SEAT_UNKNOWN"); };
    NetworkNews::damaged = sayDamaged;
    NetworkNews::sessionEnded = askForLogin;
    NetworkNews::noRoom = sayNoRoom;
    NetworkNews::lineLost = show;
    NetworkNews::lineOpen = hide;
}

void NetworkNotice::await()
{
    const ViewBase* scene = AppBase::getRunningScene();
    if (!isShowing() && !(scene && scene->network_loading))
        showNotice("");
}

void NetworkNotice::show()
{
    if (!Game::current().line.notice || (isShowing() && saysLost))
        return;
    showNotice(clientTexts.get("NETWORK_CLOSED"));
    saysLost = true;
    if (networkNotice)
        networkNotice->callOut();
}

void NetworkNotice::hide()
{
    KW::remove(networkNotice);
}

void NetworkNotice::takeBackUnreachable()
{
    KW::remove(unreachable);
}

void NetworkNotice::sayNoRoom()
{
    const std::function<void()> wayOut = wayOutOfSplash();
    AlertView::show({"", clientTexts.get("LOGIN_FAULT_NOT_ROOM"), wayOut},
                    wayOut ? AlertView::Message : AlertView::Toast);
}

void NetworkNotice::askForLogin()
{
    if (app && app->userData)
        app->userData->hasEnded = true;
    ViewBase* scene = AppBase::getRunningScene();
    if (scene)
        KW::remove(scene->httpNetErrorAlert);
    Node* alert = AlertView::show({"", texts().LONG_TIME_NOT_LOGIN, [] { app->enterLoginScene(); }}, AlertView::Message,
                                  kAboveWaits);
    if (scene)
        scene->httpNetErrorAlert = alert;
}
