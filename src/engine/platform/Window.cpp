#include "engine/platform/Window.h"

#include "engine/base/Errors.h"
#include "engine/render/Pictures.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Stage.h"
#include "engine/text/GlyphAtlas.h"

#include <SDL.h>
#include <algorithm>
#include <chrono>
#include <memory>
#include <optional>
#include <stdexcept>
#include <utility>

namespace {

using FrameClock = std::chrono::steady_clock;

float secondsBetween(FrameClock::time_point from, FrameClock::time_point to)
{
    return std::chrono::duration<float>(to - from).count();
}

[[noreturn]] void fail(const char* what)
{
    throw std::runtime_error(std::string(what) + ": " + SDL_GetError());
}

std::string textOf(const char* text)
{
    return text ? text : "";
}

/// Returns false when SDL has found no display and draws in memory, without having been asked to.
bool isSeen()
{
    return SDL_GetHint(SDL_HINT_VIDEODRIVER) || textOf(SDL_GetCurrentVideoDriver()) != "offscreen";
}

Key keyOf(SDL_Keycode code)
{
    switch (code) {
    case SDLK_ESCAPE:
    case SDLK_AC_BACK: return Key::Back;
    case SDLK_AC_HOME: return Key::Home;
    case SDLK_RETURN:
    case SDLK_KP_ENTER: return Key::Enter;
    default: return Key::Other;
    }
}

void copy(const std::string& text)
{
    if (!text.empty())
        SDL_SetClipboardText(text.c_str());
}

void paste(TextTarget& field)
{
    const std::unique_ptr<char, void (*)(void*)> text(SDL_GetClipboardText(), SDL_free);
    if (text && *text) // an empty text would erase what is selected
        field.typeText(text.get());
}

void edit(TextTarget& field, const SDL_Keysym& key)
{
    if (key.mod & KMOD_CTRL)
        switch (key.sym) {
        case SDLK_a: return field.selectAll();
        case SDLK_c: return copy(field.selectedText());
        case SDLK_v: return paste(field);
        }
    switch (key.sym) {
    case SDLK_BACKSPACE: return field.eraseBackwards();
    case SDLK_DELETE: return field.eraseForwards();
    case SDLK_LEFT: return field.moveCaret(CaretMove::Left);
    case SDLK_RIGHT: return field.moveCaret(CaretMove::Right);
    case SDLK_HOME: return field.moveCaret(CaretMove::Start);
    case SDLK_END: return field.moveCaret(CaretMove::End);
    case SDLK_TAB: return field.passKeyboardOn(key.mod & KMOD_SHIFT);
    case SDLK_RETURN:
    case SDLK_KP_ENTER: return field.submitText();
    default: return;
    }
}

constexpr int kMouse = 1 << 20; // the mouse's number as a finger; real fingers have lower ones
int fingerOf(SDL_FingerID id)
{
    return int(id % kMouse);
}

} // namespace

struct Window::Impl {
    SDL_Window* window = nullptr;
    SDL_GLContext context = nullptr;
    std::optional<Renderer> renderer;
    FrameClock::time_point lastFrame = FrameClock::now();
    bool touched = false;
    const TextTarget* field = nullptr;

    void followField(Stage& stage);
    void renewGraphics(Stage& stage);
    void handle(const SDL_Event& event, Stage& stage);
    void handleWindow(const SDL_WindowEvent& event, Stage& stage);
    void handleKey(const SDL_Keysym& key, bool released, Stage& stage);
    Vec2 toPoints(float x, float y, Stage& stage) const;
    Size pixels() const;
};

Window::Window(const std::string& title, Size pixels) : impl_(std::make_unique<Impl>())
{
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
    SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1"); // the click that activates the window also presses a button
    SDL_SetHint(SDL_HINT_VIDEO_X11_FORCE_EGL, "1");
    if (SDL_Init(SDL_INIT_VIDEO) != 0)
        fail("there is no display");
    if (!isSeen())
        throw std::runtime_error("there is no display. DISPLAY is \"" + textOf(SDL_getenv("DISPLAY")) + "\"");
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 2);
    SDL_GL_SetAttribute(SDL_GL_STENCIL_SIZE, 8);

    SDL_DisplayMode screen{};
    float fits = 1;
    if (SDL_GetCurrentDisplayMode(0, &screen) == 0 && screen.h > 0)
        fits = std::min(1.0f, screen.h * 0.9f / pixels.height);
    impl_->window = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED,
                                     int(pixels.width * fits), int(pixels.height * fits),
                                     SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
    if (!impl_->window)
        fail("cannot open a window");
    impl_->context = SDL_GL_CreateContext(impl_->window);
    if (!impl_->context)
        fail("cannot draw with OpenGL ES 2");
    SDL_GL_SetSwapInterval(1);
    impl_->renderer.emplace();
    SDL_StopTextInput(); // SDL has started text input by itself, though no text field has the keyboard
}

Window::~Window()
{
    impl_->renderer.reset();
    SDL_GL_DeleteContext(impl_->context);
    SDL_DestroyWindow(impl_->window);
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

void Window::run(Stage& stage)
{
    stage.setWindow(impl_->pixels());
    stage.hasKeys = !SDL_HasScreenKeyboardSupport();
    impl_->lastFrame = FrameClock::now();
    while (!stage.ended()) {
        frame(stage);
        waitForFrame(stage);
    }
}

void Window::frame(Stage& stage)
{
    auto now = FrameClock::now();
    float passed = secondsBetween(impl_->lastFrame, now);
    impl_->lastFrame = now;
    impl_->touched = false;
    impl_->followField(stage);
    stage.advance(passed);
    if (!stage.needsDrawing())
        return;
    impl_->renderer->beginFrame(stage.size(), impl_->pixels());
    stage.draw(*impl_->renderer);
    impl_->renderer->endFrame();
    SDL_GL_SwapWindow(impl_->window);
}

void Window::waitForFrame(Stage& stage)
{
    constexpr float kUsual = 1 / 30.0f, kFastest = 1 / 60.0f;
    auto take = [&](const SDL_Event& event) { guarded([&] { impl_->handle(event, stage); }); };
    while (!stage.ended()) {
        float interval = impl_->touched ? kFastest : kUsual;
        float left = interval - secondsBetween(impl_->lastFrame, FrameClock::now());
        SDL_Event event;
        if (left <= 0) {
            while (SDL_PollEvent(&event))
                take(event);
            return;
        }
        if (SDL_WaitEventTimeout(&event, std::max(1, int(left * 1000))))
            take(event);
    }
}

Size Window::Impl::pixels() const
{
    int width = 0, height = 0;
    SDL_GL_GetDrawableSize(window, &width, &height);
    return {float(width), float(height)};
}

/// Tells the system whether a text field has the keyboard, and where: an input method shows its choices beside the
/// field.
void Window::Impl::followField(Stage& stage)
{
    // The system may have closed the keyboard by itself, as Android does for the back key: a tap on the field opens it.
    if (field && field == stage.textTarget() && !SDL_IsTextInputActive())
        stage.setTextTarget(nullptr, nullptr);
    const TextTarget* now = stage.textTarget();
    if (std::exchange(field, now) == now)
        return;
    if (!now)
        return SDL_StopTextInput();
    const Rect area = now->textArea();
    const Size all = stage.size();
    int width = 0, height = 0;
    SDL_GetWindowSize(window, &width, &height);
    const SDL_Rect place{int(area.x / all.width * float(width)),
                         int((1 - (area.y + area.height) / all.height) * float(height)),
                         int(area.width / all.width * float(width)), int(area.height / all.height * float(height))};
    SDL_SetTextInputRect(&place);
    SDL_StartTextInput();
}

/// Fills a new graphics context. Android may take the last one away, with all pictures, while the client is in the
/// background.
void Window::Impl::renewGraphics(Stage& stage)
{
    context = SDL_GL_GetCurrentContext();
    renderer.emplace();
    GlyphAtlas::get().clear();
    Pictures::readAgain();
    stage.events().dispatch({kGraphicsLost});
    stage.requestDrawing();
}

Vec2 Window::Impl::toPoints(float x, float y, Stage& stage) const
{
    return {x * stage.size().width, (1 - y) * stage.size().height};
}

void Window::Impl::handle(const SDL_Event& event, Stage& stage)
{
    auto mouse = [&](int x, int y) {
        int width = 1, height = 1;
        SDL_GetWindowSize(window, &width, &height);
        return toPoints(float(x) / width, float(y) / height, stage);
    };
    switch (event.type) {
    case SDL_QUIT: stage.end(); break;
    case SDL_WINDOWEVENT: handleWindow(event.window, stage); break;
    case SDL_RENDER_DEVICE_RESET: renewGraphics(stage); break;
    case SDL_MOUSEBUTTONDOWN:
        if (event.button.button == SDL_BUTTON_LEFT)
            stage.touchBegan(kMouse, mouse(event.button.x, event.button.y));
        break;
    case SDL_MOUSEMOTION: stage.touchMoved(kMouse, mouse(event.motion.x, event.motion.y)); break;
    case SDL_MOUSEBUTTONUP:
        if (event.button.button == SDL_BUTTON_LEFT)
            stage.touchEnded(kMouse, mouse(event.button.x, event.button.y));
        break;
    case SDL_MOUSEWHEEL:
        stage.wheelTurned(mouse(event.wheel.mouseX, event.wheel.mouseY), {event.wheel.preciseX, event.wheel.preciseY});
        break;
    case SDL_FINGERDOWN:
        stage.touchBegan(fingerOf(event.tfinger.fingerId), toPoints(event.tfinger.x, event.tfinger.y, stage));
        break;
    case SDL_FINGERMOTION:
        stage.touchMoved(fingerOf(event.tfinger.fingerId), toPoints(event.tfinger.x, event.tfinger.y, stage));
        break;
    case SDL_FINGERUP:
        stage.touchEnded(fingerOf(event.tfinger.fingerId), toPoints(event.tfinger.x, event.tfinger.y, stage));
        break;
    case SDL_KEYDOWN: handleKey(event.key.keysym, false, stage); break;
    case SDL_KEYUP: handleKey(event.key.keysym, true, stage); break;
    case SDL_TEXTINPUT:
        if (TextTarget* field = stage.textTarget())
            field->typeText(event.text.text);
        break;
    case SDL_TEXTEDITING:
        if (TextTarget* field = stage.textTarget())
            field->composeText(event.edit.text);
        break;
    default: return;
    }
    touched = true;
}

void Window::Impl::handleKey(const SDL_Keysym& key, bool released, Stage& stage)
{
    TextTarget* field = stage.textTarget();
    if (released)
        stage.keyReleased(keyOf(key.sym));
    else if (field)
        edit(*field, key);
}

void Window::Impl::handleWindow(const SDL_WindowEvent& event, Stage& stage)
{
    switch (event.event) {
    case SDL_WINDOWEVENT_SIZE_CHANGED: stage.setWindow(pixels()); break;
    case SDL_WINDOWEVENT_EXPOSED: stage.requestDrawing(); break;
    case SDL_WINDOWEVENT_MINIMIZED: stage.events().dispatch({kEnteredBackground}); break;
    case SDL_WINDOWEVENT_RESTORED: stage.events().dispatch({kEnteredForeground}); break;
    default: break;
    }
}
