#include "app/utils/views/LoginSceneWin.h"

#include "app/Game.h"
#include "app/Globals.h"
#include "app/MyApp.h"
#include "app/Platform.h"
#include "app/host/DesktopHost.h"
#include "app/host/DesktopMail.h"
#include "app/host/DesktopPlayer.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/JsonValues.h"
#include "app/utils/common/LanguageHandles.h"
#include "app/utils/common/Layout.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/config/ClientTexts.h"
#include "app/utils/models/UserData.h"
#include "app/utils/network/Http.h"
#include "app/utils/network/HttpRpcCode.h"
#include "app/utils/seats/Seats.h"
#include "app/utils/views/LoginHouse.h"
#include "app/utils/views/LoginReply.h"
#include "app/utils/views/common/AlertView.h"
#include "app/utils/views/lobby/LanguageChoice.h"
#include "config/Config.h"
#include "engine/io/Json.h"
#include "engine/io/Preferences.h"
#include "engine/io/Secrets.h"
#include "engine/scene/Stage.h"
#include "engine/ui/TextField.h"

#include <algorithm>

using nlohmann::json;

REGISTER_VIEW("app.utils.views.LoginSceneWin", LoginSceneWin);

namespace {

const Color kChosen{255, 0, 0};

void setIfEmpty(const char* key, const char* text)
{
    if (Preferences::text(key).empty())
        Preferences::setText(key, text);
}

/// Describes a test account, like "7001 Layla Group 3(leader)  [ID:3]".
std::string describe(const json& row)
{
    std::string text = toText(row, 3) + " " + toText(row, 2) + " " + toText(row, 4);
    const std::string role = toText(row, 6);
    return role.empty() ? text : text + "(" + role + ")  [ID:" + toText(row, 5) + "]";
}

json fieldsOf(const Call& call, const std::string& accName, const std::string& password)
{
    json fields = call.fields();
    fields["accName"] = accName;
    fields["password"] = password;
    return fields;
}

void takeReply(const json& reply, const Call& call, const std::string& accName,
               const std::function<void()>& onRefused = nullptr)
{
    const json& answer = fieldOf(reply, "responseData");
    const LoginReply login(answer, call, accName);
    if (login.succeeded()) {
        Platform::gameId = call.gameId;
        const long long aid = toInteger(fieldOf(answer, "account"), "aid");
        if (!app->userData || app->userData->aid != aid) // the client knows better what the same player has seen
            Platform::newMailNum = DesktopHost::answersAll ? DesktopMail::countUnread(aid) : 0;
    }
    login.handle(onRefused);
}

void stay()
{
    Call::current = {};
    app->enterHall();
}

constexpr float kFoot = 32; // space below the panel

bool isWide()
{
    constexpr float kNarrowest = 680;
    return Stage::get().size().width >= kNarrowest;
}

Size panelSize()
{
    constexpr float kMargin = 8;
    return isWide() ? Size{696, 374} : Size{Stage::get().size().width - kMargin, 494};
}

/// Places a field on the panel. Column 0 takes the whole line, -1 its first half and 1 its second, in reading order.
void placeField(Node& field, int column, int line)
{
    constexpr float kAround = 88, kGap = 12, kTop = 89, kLine = 104;
    const Size panel = panelSize();
    const float room = panel.width - kAround, side = UserData::isArLanguage() ? -1 : 1;
    field.setSize({column ? (room - kGap) / 2 : room, field.size().height});
    field.setPosition((panel.width + side * float(column) * (field.size().width + kGap)) / 2,
                      panel.height - kTop - kLine * float(line));
}

} // namespace

LoginSceneWin::LoginSceneWin(const GameEntryArgs&) : ViewBase("LoginSceneWin") {}

// ---- Building the view

void LoginSceneWin::onEnter()
{
    setIfEmpty("share", "{}");
    if (const std::string chosen = Preferences::text(kChosenLanguage); !chosen.empty())
        LANGUAGE = Platform::language = chosen;
    Game::changeLanguage();

    view_ = add(Layout::loadLayer("layout/Scene_Ludo_Login_Win.csb"));
    accountBox_ = view_->find<TextField>("editbox_ttf_1");
    passwordBox_ = view_->find<TextField>("editbox_ttf_2");
    for (const auto& box : {accountBox_, passwordBox_})
        GlobalEditboxAlignHandle(box);
    accountBox_->onReturn = [this] { passwordBox_->beginEditing(); };
    passwordBox_->onReturn = [this] { start(); };
    house_ = view_->find("house")->add<LoginHouse>([this](int gameId) {
        if (!isLoggingIn_)
            chooseGame(gameId);
    });
    addTexts();
    addClickEventListenerLudo(view_->find("start_game"), [this] { start(); });
    arrange();
    fillIn();
    if (Preferences::flag("isQuillon", false))
        Secrets::get("country_login_data",
                     whileAlive(this, [this](const std::string& rows) { addSelectData(decodedJson(rows)); }));
}

void LoginSceneWin::addTexts() const
{
    for (const auto& [place, key] : {std::pair{"account", "LOGIN_ACCOUNT"}, {"password", "LOGIN_PASSWORD"}})
        showText(*view_->find(place), "caption", clientTexts.get(key));
    showText(*view_->find("start_game"), "ttf", clientTexts.get("START_GAME"), 300);
    constexpr float kFox = 56, kHintWidth = 400;
    Node& hint = *view_->find("hint");
    showText(hint, "ttf", clientTexts.get("LOGIN_HINT"), kHintWidth);
    const Node& text = *hint.find("ttf");
    hint.setSize({kFox + text.size().width * text.scale(), hint.size().height});
}

void LoginSceneWin::arrange()
{
    arrange("panel", [](Node& panel) { panel.setSize(panelSize()); });
    arrange("account", [](Node& field) { placeField(field, isWide() ? -1 : 0, 0); });
    arrange("password", [](Node& field) { placeField(field, isWide() ? 1 : 0, isWide() ? 0 : 1); });
    arrange("house", [](Node& house) {
        constexpr float kPhone = 576, kLargest = 1.16f;
        house.setScale(isWide() ? kLargest : std::min(Stage::get().size().width / kPhone, 1.0f));
        house.setPosition(house.position().x, kFoot + panelSize().height - 4);
    });
    arrange("garden", [](Node& garden) {
        constexpr float kHill = 526; // the height of the hill on the garden's picture
        garden.setPosition(garden.position().x, kFoot + panelSize().height - kHill);
    });
}

void LoginSceneWin::arrange(const char* name, std::function<void(Node&)> place) const
{
    Node* node = view_->find(name);
    node->fitToScreen([node, place = std::move(place)] { place(*node); });
}

void LoginSceneWin::fillIn()
{
    accountBox_->setText(DesktopPlayer::suggest(app->userData ? app->userData->defaultName : ""));
    Secrets::get("password", whileAlive(this, [this](const std::string& password) {
                     if (!passwordBox_->text().empty())
                         return;
                     passwordBox_->setText(password);
                     passwordBox_->selectAll();
                 }));
    if (const std::string game = Preferences::text("gameId"); !game.empty())
        Platform::gameId = int(toInteger(game));
    chooseGame(Platform::gameId ? Platform::gameId : Game::all().begin()->first);
}

void LoginSceneWin::chooseGame(int gameId)
{
    Platform::gameId = gameId;
    house_->choose(gameId);
    awaitTyping();
}

void LoginSceneWin::awaitTyping()
{
    TextField& field = accountBox_->text().empty() ? *accountBox_ : *passwordBox_;
    field.beginEditing();
    field.selectAll();
}

// ---- Logging in

void LoginSceneWin::start()
{
    Preferences::setText("gameId", std::to_string(Platform::gameId));
    if (isLoggingIn_)
        return;
    if (!Game::current().isHere())
        MyApp::sayMissing(Game::current().name);
    else
        rpcLogin(accountBox_->text(), passwordBox_->text());
}

void LoginSceneWin::rpcLogin(const std::string& accName, const std::string& password)
{
    if (accName.empty() || password.empty()) {
        AlertView::toast(clientTexts.get("LOGIN_EMPTY"));
        (accName.empty() ? accountBox_ : passwordBox_)->beginEditing();
        return;
    }
    isLoggingIn_ = true;
    DesktopPlayer::note(accName);
    Secrets::set("password", password);
    LANGUAGE = Platform::language;

    const Call call = Call::prepareLogin();
    call.game().readHallAhead();
    const auto login = std::make_shared<bool>();
    app->seats->hangUpDuring(login);
    Http::post(ACT_LOGIN_CODE, fieldsOf(call, accName, password),
               whileAlive(this, [=](const json& reply) { takeReply(reply, call, accName); }),
               whileAlive(this, [this](bool noAnswer) { onFailure(noAnswer); }), true,
               // Stays true while another scene opens: this view still takes clicks, and a second login would end the
               // session of the first.
               whileAlive(this, [this, login](long long) { isLoggingIn_ = AppBase::getRunningScene() != this; }));
}

/// Asks whether to try again or to play without a server, if there was no answer. A refusal has a message of its own.
void LoginSceneWin::onFailure(bool noAnswer)
{
    if (!noAnswer)
        return;
    AlertView::Args question{clientTexts.get("LOGIN_FAIL"),
                             clientTexts.get("LOGIN_NO_SERVER") + "\n" + config.SERVER_URL, [this] { start(); },
                             [this] { enterOffline(); }};
    question.callback_ttf = clientTexts.get("LOGIN_AGAIN");
    question.cancelCallback_ttf = clientTexts.get("LOGIN_OFFLINE");
    AlertView::show(question, AlertView::CustomQuestion);
}

void LoginSceneWin::enterOffline()
{
    if (Game::current().hall.empty())
        Platform::gameId = GAME_LUDO_ID;
    app->userData = std::make_unique<UserData>(UserData::kOfflinePlayer, 777, "666");
    app->userData->refuseGuide();
    GameEntryArgs args;
    args.isLogin = true;
    app->enterHall(args);
}

void LoginSceneWin::logInAgain(const Call& call)
{
    // Whether `answered` has run. If the request fails, only `over` runs.
    const auto isHeard = std::make_shared<bool>(false);
    const auto answered = [call, isHeard, accName = app->userData->defaultName](const json& reply) {
        *isHeard = true;
        takeReply(reply, call, accName, stay);
    };
    const auto over = [call, isHeard](long long code) {
        if (!*isHeard && code != Http::kSessionEnded)
            LoginReply(nullptr, call).showRefusal(stay);
    };
    call.game().readHallAhead();
    Secrets::get("password", [=, accName = app->userData->defaultName](const std::string& password) {
        app->seats->hangUpDuring(isHeard);
        Http::post(
            ACT_LOGIN_CODE, fieldsOf(call, accName, password), answered, [](bool) {}, true, over);
    });
}

// ---- Test accounts

void LoginSceneWin::addSelectData(const json& rows)
{
    constexpr float kRow = 80;
    constexpr float kLeft = 20;
    constexpr float kTextSize = 40;
    constexpr int kPickedAtFirst = 4;
    testAccounts_ = add<Node>();
    int index = 0;
    for (const json& row : toList(rows)) {
        ++index;
        auto* line = testAccounts_->add<Label>(describe(row), kTextSize, "fonts/FZZhengHei.ttf");
        line->setAnchor({0, 0.5f});
        line->setPosition(kLeft, size().height - kRow * float(index));
        line->setTag(index);
        addClickEventListenerLudo(line, [this, row, index] { pickAccount(row, index); });
    }
    const std::string picked = Preferences::text("qz_login_index");
    const int last = picked.empty() ? kPickedAtFirst : int(toInteger(picked));
    if (last >= 1 && last <= index)
        pickAccount(toList(rows)[size_t(last - 1)], last);
}

void LoginSceneWin::pickAccount(const json& row, int index)
{
    accountBox_->setText(toText(row, 0));
    passwordBox_->setText(toText(row, 1));
    Platform::uid = toText(row, 3);
    for (Node* line : testAccounts_->children())
        line->setColor(line->tag() == index ? kChosen : Color::white());
    Preferences::setText("qz_login_index", std::to_string(index));
}
