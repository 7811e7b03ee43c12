#include "packages/mvc/ViewBase.h"

#include "app/utils/common/ExitFlow.h"
#include "engine/scene/Stage.h"
#include "packages/mvc/Cover.h"

ViewBase::ViewBase(std::string name)
{
    setName(std::move(name));
    setSize(Stage::get().size());
    listenKey([](Key key) {
        if (key != Key::Back)
            return;
        if (Cover* top = Cover::top())
            top->onBack();
        else
            endToQelHandle();
    });
}
