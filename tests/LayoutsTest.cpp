// A wrong sprite, colour, field or operation shows only when its panel is opened; here all of them are looked at.
#include "engine/ui/Button.h"
#include "engine/ui/DropDown.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Toggle.h"
#include "tests/engine/EngineTest.h"

namespace engine {
namespace {

class LayoutsTest : public EngineTest {
protected:
    /// Makes the objects of a layout without waking them, and says what is wrong with them.
    std::vector<std::string> Check(const Layout& layout, bool operationsToo) {
        const Ref<Object> ground = NewObject("Ground");
        ground->SetActive(false);
        layout.Build(ground.Get(), nullptr);
        if (operationsToo) CheckOperations(*ground);
        DestroyNow(ground);
        return std::exchange(problems, {});
    }

private:
    void CheckOperations(const Object& all) {
        const auto check = [&](const Control& control, const Call& call) {
            const Object& object = control.GetObject();
            const bool unused =
                !object.IsActiveSelf() && object.name == "CloseBtn";  // a window that cannot be closed so
            if (call && !unused && !call.IsOffered(object))
                problems.push_back(object.Path() + ": nobody offers \"" + call.text + "\"");
        };
        for (const auto& button : all.GetAllInChildren<Button>(true)) check(*button, button->onClick.call);
        for (const auto& toggle : all.GetAllInChildren<Toggle>(true)) check(*toggle, toggle->onChange.call);
        for (const auto& list : all.GetAllInChildren<DropDown>(true)) check(*list, list->onChange.call);
        for (const auto& field : all.GetAllInChildren<InputField>(true)) check(*field, field->onChange.call);
    }
};

TEST_F(LayoutsTest, EveryPanelAndSceneIsWhole) {
    for (const char* folder : {"panels", "dialogs", "scenes", "classic"})
        for (const std::string& file : Assets::ListFiles(folder, ".layout"))
            EXPECT_THAT(Check(*Layout::Parse(*Assets::ReadFile(file), file), true), testing::IsEmpty()) << file;
}

TEST_F(LayoutsTest, EveryPartOfTheKitIsWhole) {
    for (const std::string& file : Assets::ListFiles("kit", ".layout")) {
        const Ref<Layout> kit = Layout::Parse(*Assets::ReadFile(file), file);
        for (const Layout::Node& part : kit->roots)
            EXPECT_THAT(
                Check(*Layout::Parse("Part : " + part.name + " text=Text title=Title icon=ui/coin\n", part.name),
                      false),
                testing::IsEmpty())
                << file;
    }
}

}  // namespace
}  // namespace engine
