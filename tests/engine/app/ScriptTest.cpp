#include "engine/app/Script.h"

#include <filesystem>

#include "engine/Engine.h"
#include "engine/render/Graphics.h"
#include "tests/engine/EngineTest.h"

using namespace engine;

namespace {
const std::string picture = (std::filesystem::temp_directory_path() / "script_test.png").string();

class Visitor : public Component {
    FIELDS(Visitor, Component, Look)
public:
    bool sawPicture = false;
    void Look() { sawPicture = std::filesystem::exists(picture); }
};
REGISTER(Visitor)

TEST(Scripts, APictureIsTakenBeforeTheNextStep) {
    Application application({.pictures = true, .fitsScreen = true});
    EXPECT_EQ(application.graphics->Width(), 1920) << "there is no screen to fit";
    std::filesystem::remove(picture);
    const Ref<Visitor> visitor =
        World::Current().BuildLayout(*Layout::Parse("Visitor\n  .Visitor", "test"), nullptr)->Get<Visitor>();
    Script script(fmt::format("wait 0.1\nshot {}\ncall Visitor Look", picture), "test");
    Tasks::Run(script.Run());
    application.Run(1);
    EXPECT_TRUE(visitor->sawPicture);
    std::filesystem::remove(picture);
}
}  // namespace
