#include "engine/render/Graphics.h"

#include <SDL.h>
#include <SDL_image.h>

#include "engine/core/Application.h"
#include "engine/core/Log.h"
#include "engine/render/Camera.h"
#include "engine/render/Drawable.h"
#include "engine/render/Gl.h"
#include "engine/render/Rehearsal.h"
#include "engine/render/Renderer.h"

namespace engine {
namespace {

/// What the window shows.
struct WindowSurface : RenderTexture {
    using RenderTexture::RenderTexture;
    unsigned Target() const override { return 0; }
    unsigned DeepTarget() const override { return 0; }
};

}  // namespace

Graphics& Graphics::Current() { return *Application::Current().graphics; }

Graphics::Graphics(const Settings& settings)
    : width(settings.width), height(settings.height), picture(settings.width, settings.height) {
    if (settings.mode == Mode::None) return;
    IMG_Init(IMG_INIT_PNG);  // before other threads read pictures
    if (settings.mode == Mode::Offscreen) {
        SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
        SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");  // without a window nobody hears them
    }
    const bool started = SDL_InitSubSystem(SDL_INIT_VIDEO) == 0;
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    SDL_GL_SetAttribute(SDL_GL_STENCIL_SIZE, 8);
    if (started)
        window = SDL_CreateWindow(settings.title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height,
                                  SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
    if (window) context = SDL_GL_CreateContext(window);
    if (!context) {
        Log::Error("Nothing can be drawn: {}", SDL_GetError());
        return;
    }
    ++gl::made;
    gl::context = gl::made;
    shown = settings.mode == Mode::Window;
    SDL_GL_SetSwapInterval(shown && settings.waitForScreen ? 1 : 0);
    renderer = std::make_unique<Renderer>();
}

Graphics::~Graphics() {
    renderer.reset();
    if (context) {
        SDL_GL_DeleteContext(context);
        gl::context = 0;
    }
    if (window) {
        SDL_DestroyWindow(window);
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
    }
}

void Graphics::Resize(int newWidth, int newHeight) {
    width = std::max(newWidth, 1);
    height = std::max(newHeight, 1);
    if (window) SDL_SetWindowSize(window, width, height);
}

void Graphics::LoadGame() {
    sprites.Load(Assets::FindFile("sprites.json"), shown);
    fonts.Load("game", Assets::FindFile("fonts/PoetsenOne.ttf"));
    fonts.Load("letters", Assets::FindFile("fonts/DejaVuSans-Bold.ttf"));
    fonts.Load("signs", Assets::FindFile("fonts/MicroHei.ttc"), 0.05f);
    // First of all that collect, so that the interface lies over the scene where their places in the order are equal.
    Application::Current().draw.Add([this] { Collect(); });
}

void Graphics::Collect() {
    Camera::ViewAll(list);
    Drawable::DrawAll(list);
}

void Graphics::Draw() {
    if (shown) {
        SDL_GL_GetDrawableSize(window, &width, &height);
        const WindowSurface surface(width, height);
        renderer->Draw(list, surface);
        SDL_GL_SwapWindow(window);
        Single<Rehearsal>()->RunIfRequested(*renderer, list, surface);
    } else if (renderer) {
        picture.Resize(width, height);
        renderer->Draw(list, picture);
    }
    list.Clear();
    fonts.BeginFrame();
}

Bitmap Graphics::TakePicture() {
    const bool wasShown = std::exchange(shown, false);
    const bool wasSmooth = renderer && std::exchange(renderer->smoothEdges, true);  // one picture may take its time
    Draw();
    if (renderer) renderer->smoothEdges = wasSmooth;
    shown = wasShown;
    Bitmap bitmap = renderer ? picture.Read() : Bitmap();
    for (size_t i = 3; i < bitmap.pixels.size(); i += 4) bitmap.pixels[i] = 255;  // what shows through is black
    return bitmap;
}

int Graphics::DrawCalls() const { return renderer ? renderer->DrawCalls() : 0; }

}  // namespace engine
