#include "packages/mvc/AppBase.h"

#include "engine/scene/Stage.h"

#include <algorithm>
#include <stdexcept>

AppBase::AppBase(Settings settings) : configs_(std::move(settings)) {}

ViewBase* AppBase::enterScene(const std::string& viewName, const GameEntryArgs& args)
{
    std::unique_ptr<ViewBase> view = createView(viewName, args);
    runningScene_ = view.get();
    view->sceneName = viewName;
    view->setVisible(true);

    auto scene = std::make_unique<Scene>(view->name());
    ViewBase* shown = scene->add(std::move(view));
    Stage::get().show(std::move(scene));
    return shown;
}

std::unique_ptr<ViewBase> AppBase::createView(const std::string& viewName, const GameEntryArgs& args) const
{
    if (const Views::Maker* make = findView(viewName))
        return (*make)(args);
    std::string searched;
    for (const std::string& root : configs_.viewsRoot)
        searched += (searched.empty() ? "" : ",") + root;
    throw std::runtime_error("AppBase:createView() - not found view \"" + viewName + "\" in search paths \"" +
                             searched + "\"");
}

const Views::Maker* AppBase::findView(const std::string& viewName) const
{
    for (const std::string& root : configs_.viewsRoot) {
        std::string path = root + "." + viewName;
        std::replace(path.begin(), path.end(), '/', '.');
        if (const Views::Maker* make = Views::find(path))
            return make;
    }
    return nullptr;
}
