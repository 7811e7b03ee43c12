#include "app/MyApp.h"
#include "app/utils/views/common/AlertView.h"
#include "engine/nodes/Sprite.h"
#include "engine/scene/Stage.h"

namespace ludo {

/// The hall has not been built yet. This one leads who comes back to a match into it, and everybody else to the login.
class LudoHallScene : public ViewBase {
public:
    explicit LudoHallScene(const GameEntryArgs& args) : ViewBase("LudoHallScene"), args_(args) {}

protected:
    void onEnter() override
    {
        const Size screen = Stage::get().size();
        auto* back = add<Sprite>("ludo/match_bg.png");
        back->setPosition(screen.width / 2, screen.height / 2);
        if (args_.etype == "ludo")
            return app->enterTolvaneGameScene(args_);
        AlertView::show(
            {"", "The hall of Ludo has not been built yet. Log in for another match.", [] { app->enterLoginScene(); }},
            AlertView::Message);
    }

private:
    const GameEntryArgs args_;
};

REGISTER_VIEW("app.product.ludo.views.LudoHallScene", LudoHallScene);

} // namespace ludo
