#pragma once

#include "packages/mvc/ViewBase.h"

#include <functional>
#include <nlohmann/json.hpp>
#include <string>

class LoginHouse;
struct Call;
class TextField;
struct GameEntryArgs;

/// The desktop's login, for developers: account, password and one of the games. Without a server it offers to let them
/// in with a fixed account, so that halls can be tried.
///
/// The preference "isQuillon" shows a list of test accounts to pick from. The list is the secret "country_login_data",
/// a JSON list of rows: [account, password, name, user id, group, group id, role].
class LoginSceneWin : public ViewBase {
public:
    explicit LoginSceneWin(const GameEntryArgs&);

    static void logInAgain(const Call& call);

protected:
    void onEnter() override;

private:
    void addTexts() const;
    void arrange();
    void arrange(const char* name, std::function<void(Node&)> place) const;
    void fillIn();
    void chooseGame(int gameId);
    void awaitTyping();
    void start();
    void rpcLogin(const std::string& accName, const std::string& password);
    void onFailure(bool noAnswer);
    void enterOffline();
    void addSelectData(const nlohmann::json& rows);
    void pickAccount(const nlohmann::json& row, int index);

    Ref<Node> view_;
    Ref<LoginHouse> house_;
    Ref<TextField> accountBox_;
    Ref<TextField> passwordBox_;
    Ref<Node> testAccounts_;
    /// Whether a login is under way, or has opened another scene.
    bool isLoggingIn_ = false;
};
