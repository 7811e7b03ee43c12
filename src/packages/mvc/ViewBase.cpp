#include "packages/mvc/ViewBase.h"

#include "app/utils/common/ExitFlow.h"
#include "engine/scene/Stage.h"

ViewBase::ViewBase(std::string name)
{
    setName(std::move(name));
    setSize(Stage::get().size());
    listenKey([this](Key key) {
        if (key == Key::Back)
            overGame();
    });
}

void ViewBase::overGame()
{
    if (alert)
        alert->remove();
    else
        alert = endToQelHandle();
}
