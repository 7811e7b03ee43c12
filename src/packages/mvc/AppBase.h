#pragma once

#include "packages/mvc/Views.h"

#include <string>
#include <vector>

/// Switches scenes by view name and remembers which one runs.
class AppBase {
public:
    struct Settings {
        std::string defaultSceneName = "MainScene";
        /// The paths below which views are searched by name, in this order.
        std::vector<std::string> viewsRoot{"app.views"};
    };

    explicit AppBase(Settings settings);
    virtual ~AppBase() = default;

    virtual void run() { enterScene(configs_.defaultSceneName); }

    /// Builds the view and shows it in a scene of its own, which takes over when the next frame begins. Throws when
    /// there is no such view.
    ViewBase* enterScene(const std::string& viewName, const GameEntryArgs& args = {});
    std::unique_ptr<ViewBase> createView(const std::string& viewName, const GameEntryArgs& args) const;
    bool hasView(const std::string& viewName) const { return findView(viewName) != nullptr; }

    /// The view that was entered last, or null. While a view's constructor runs, this is still the one before it.
    static ViewBase* getRunningScene() { return runningScene_.get(); }

private:
    const Views::Maker* findView(const std::string& viewName) const;

    Settings configs_;
    static inline Ref<ViewBase> runningScene_;
};
