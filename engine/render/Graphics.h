#pragma once
#include <filesystem>
#include <memory>
#include <string>

#include "engine/render/DrawList.h"
#include "engine/render/Font.h"
#include "engine/render/Sprite.h"

struct SDL_Window;

namespace engine {

class Renderer;

/// The drawing service: a window (or a hidden one, or none), the game's sprites and fonts, and the list of what to
/// draw. Without a graphics processor everything works as before (sizes, layout, collecting), only no picture is made.
class Graphics {
public:
    enum class Mode {
        Window,
        Offscreen,  ///< draws, but shows nothing: pictures in tests and on machines without a display
        None
    };
    struct Settings {
        Mode mode = Mode::Window;
        int width = 1920, height = 1080;
        bool fitsScreen = false;  ///< takes less, in the same shape, where the screen does not offer so much
        std::string title;
        bool waitForScreen = true;  ///< one frame for each refresh of the screen
    };

    /// Falls back to None, with a line in the log, when no window or context can be had.
    explicit Graphics(const Settings& settings);
    ~Graphics();
    Graphics(const Graphics&) = delete;
    Graphics& operator=(const Graphics&) = delete;

    static Graphics& Current();  ///< the application's
    void LoadGame();             ///< takes the application's sprites, fonts and scenes

    bool Drawing() const { return context != nullptr; }
    /// Shows the player a message: why there is no picture.
    void TellWhatIsMissing() const;
    SDL_Window* Window() const { return window; }
    /// The size of the picture in pixels; follows the window, and without one what Resize says.
    int Width() const { return width; }
    int Height() const { return height; }
    void Resize(int width, int height);
    int RefreshRate() const;      ///< of the window's screen, in pictures a second; 0 where nobody knows
    void WaitFor(int refreshes);  ///< of the screen, with each frame that is shown

    SpriteLibrary sprites;
    FontLibrary fonts;
    DrawList list;        ///< cleared by Draw
    float sceneBlur = 0;  ///< Gaussian blur over the cameras that take part, in pixels of a 1080 high picture

    /// Puts all cameras and drawables of the scenes into the list.
    void Collect();
    /// Draws what was collected, shows it, and clears the list.
    void Draw();
    /// The same, but the picture is answered and not shown. Empty without a graphics processor.
    Bitmap TakePicture();
    int DrawCalls() const;

private:
    void Close();

    SDL_Window* window = nullptr;
    void* context = nullptr;
    bool shown = false, waitsForScreen = false;
    int width, height;
    int refreshes = 0;
    bool hasDisplay = true;
    std::string missing;
    RenderTexture picture;  ///< of TakePicture
    std::unique_ptr<Renderer> renderer;
};

}  // namespace engine
