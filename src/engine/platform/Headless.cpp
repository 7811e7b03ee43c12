#include "engine/platform/Headless.h"

#include "engine/render/Renderer.h"
#include "engine/scene/Stage.h"

#include <SDL.h>
#include <optional>
#include <stdexcept>
#include <string>

struct Headless::Impl {
    SDL_Window* window = nullptr;
    SDL_GLContext context = nullptr;
    int width = 0;
    int height = 0;
    std::optional<Renderer> renderer;

    void open(int wantedWidth, int wantedHeight);
};

namespace {

[[noreturn]] void fail()
{
    throw std::runtime_error(std::string("this machine cannot draw: ") + SDL_GetError());
}

} // namespace

/// Opens a window of this size to draw into, in the place of the last one: an invisible window cannot change its size.
void Headless::Impl::open(int wantedWidth, int wantedHeight)
{
    if (width == wantedWidth && height == wantedHeight)
        return;
    SDL_Window* next = SDL_CreateWindow("", 0, 0, wantedWidth, wantedHeight, SDL_WINDOW_OPENGL);
    if (next && !context)
        context = SDL_GL_CreateContext(next);
    if (!next || !context || SDL_GL_MakeCurrent(next, context) != 0)
        fail();
    if (window)
        SDL_DestroyWindow(window);
    window = next;
    width = wantedWidth;
    height = wantedHeight;
}

Headless::Headless() : impl_(std::make_unique<Impl>())
{
    SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0)
        fail();
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 2);
    SDL_GL_SetAttribute(SDL_GL_STENCIL_SIZE, 8);
    impl_->open(1, 1);
    impl_->renderer.emplace();
}

Headless::~Headless()
{
    impl_->renderer.reset();
    SDL_GL_DeleteContext(impl_->context);
    SDL_DestroyWindow(impl_->window);
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

Renderer& Headless::renderer()
{
    return *impl_->renderer;
}

void Headless::draw(Stage& stage)
{
    const Size pixels = stage.size() * stage.pixelsPerPoint();
    impl_->open(int(pixels.width + 0.5f), int(pixels.height + 0.5f));
    renderer().beginFrame(stage.size(), pixels);
    stage.draw(renderer());
    renderer().endFrame();
}

Image Headless::picture(Stage& stage)
{
    draw(stage);
    return renderer().readScreen();
}
