#include "app/utils/views/common/Loading.h"
#include "support/AppTest.h"

#include <cmath>

namespace {

using Lines = std::vector<std::string>;

class WindowTest : public AppTest {
protected:
    /// Where each node lies on the screen, except those that move by themselves.
    Lines places() const
    {
        Lines lines;
        list(*stage.scene(), "", lines);
        return lines;
    }

private:
    static void list(const Node& parent, const std::string& path, Lines& lines)
    {
        int index = 0;
        for (Node* child : parent.children()) {
            const std::string name = path + "/" + (child->name().empty() ? std::to_string(index) : child->name());
            ++index;
            if (child->actionCount() > 0)
                continue;
            const Rect box = child->screenTransform().bounds({0, 0, child->size().width, child->size().height});
            std::string line = name;
            for (float side : {box.x, box.y, box.width, box.height})
                line += " " + std::to_string(std::lround(side));
            lines.push_back(line);
            list(*child, name, lines);
        }
    }
};

TEST_F(WindowTest, InAnotherWindowAllStandsWhereItWouldHaveOpened)
{
    logIn();
    const std::pair<const char*, std::function<void()>> views[] = {
        {"login", [] { app->enterScene("LoginSceneWin"); }},
        {"message",
         [] {
             AlertView::show({"Title", "Text"}, AlertView::Message);
         }},
        {"question", [] { AlertView::show({}, AlertView::LeaveGame); }},
        {"waiting", [] { Loading::show("wait"); }},
    };
    const Size sizes[] = {{720, 1280}, {1600, 900}, {300, 900}};
    for (const auto& [name, open] : views)
        for (Size before : sizes)
            for (Size after : sizes) {
                const auto opened = [&, &open = open](Size window) {
                    stage.show(std::make_unique<Scene>());
                    stage.setWindow(window);
                    advance(0.1f);
                    open();
                    advance(1);
                };
                opened(after);
                const Lines wanted = places();
                opened(before);
                stage.setWindow(after);
                EXPECT_EQ(places(), wanted) << name << ", " << before.width << " to " << after.width;
            }
}

} // namespace
