#pragma once

#include "packages/mvc/ViewBase.h"

/// For developers: shows traffic and errors over the scene, and lets them cut and restore the connection to the server.
class LogPanel : public Node {
public:
    explicit LogPanel(ViewBase& scene) : scene_(scene) {}

protected:
    void onEnter() override;

private:
    void addButton(const std::string& text, std::function<void(class Label& button)> onClick);
    void toggleLog(Label& button);

    ViewBase& scene_;
    Ref<Node> log_;
};
