#pragma once

#include "app/GameEntryArgs.h"
#include "packages/mvc/ViewBase.h"

#include <functional>
#include <memory>
#include <string>
#include <vector>

/// The scenes that AppBase can enter, by their path. Each registers itself in its source file, mostly by
/// `REGISTER_VIEW("app.product.ludo.views.LudoHallScene", LudoHallScene)`.
class Views {
public:
    using Maker = std::function<std::unique_ptr<ViewBase>(const GameEntryArgs&)>;

    static bool add(const std::string& path, Maker maker);
    /// Adds a view in the place of any other with this path, for tests.
    static void replace(const std::string& path, Maker maker);
    static const Maker* find(const std::string& path);
    static std::vector<std::string> paths();
};

#define REGISTER_VIEW(path, View)                                                                                      \
    [[maybe_unused]] static const bool registered##View = Views::add(                                                  \
        path, [](const GameEntryArgs& args) -> std::unique_ptr<ViewBase> { return std::make_unique<View>(args); })
