#pragma once

#include "app/product/ludo/views/panel/TopPanel.h"

namespace ludo {

/// The menu with the settings and the way out of the match. It calls back with "setting" or "exit".
class LudoGameMenu : public TopPanel {
public:
    LudoGameMenu(const Node& button, std::function<void(const std::string& item)> onItem);

    void changeLanguage();

protected:
    void onEnter() override;

private:
    std::function<void(const std::string&)> onItem_;
};

} // namespace ludo
