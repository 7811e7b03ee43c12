#pragma once

#include "engine/scene/Scene.h"

#include <functional>
#include <map>
#include <string>

/// A view in some state, to take a picture of: a popup, a set of widgets. Its code adds the view to `scene`, or enters
/// a scene of the client instead:
///
///     LOOK(mail, "lobby/mail") { MailBox::open(scene); }
///
/// `tools/look lobby/mail --lang ar` makes the picture.
class Look {
public:
    using Builder = std::function<void(Scene& scene)>;

    static bool add(const std::string& name, Builder build)
    {
        all()[name] = std::move(build);
        return true;
    }
    static std::map<std::string, Builder>& all()
    {
        static std::map<std::string, Builder> looks;
        return looks;
    }
};

#define LOOK(id, name)                                                                                                 \
    static void look_##id(Scene& scene);                                                                               \
    [[maybe_unused]] static const bool added_##id = Look::add(name, look_##id);                                        \
    static void look_##id([[maybe_unused]] Scene& scene)
