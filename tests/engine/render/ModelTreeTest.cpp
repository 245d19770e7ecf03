#include "engine/render/ModelTree.h"

#include <filesystem>
#include <fstream>

#include "engine/render/MeshRenderer.h"
#include "tests/engine/EngineTest.h"

namespace engine {
namespace {

void AddNumber(std::string& to, uint32_t number) { to.append(reinterpret_cast<const char*>(&number), 4); }

/// A car with a wheel to its left, which is a triangle of three corners.
std::string Car(std::string_view count = "3", uint16_t lastCorner = 2) {
    std::string json = fmt::format(R"({{"scene":0,"scenes":[{{"nodes":[0]}}],
        "nodes":[{{"name":"Body","translation":[0,1,0],"children":[1]}},{{"name":"Wheel","translation":[2,0,3],"mesh":0}}],
        "meshes":[{{"primitives":[{{"attributes":{{"POSITION":0}},"indices":1}}]}}],
        "accessors":[{{"bufferView":0,"componentType":5126,"count":{},"type":"VEC3"}},
                     {{"bufferView":1,"componentType":5123,"count":3,"type":"SCALAR"}}],
        "bufferViews":[{{"buffer":0,"byteLength":36}},{{"buffer":0,"byteOffset":36,"byteLength":6}}]}})",
                                   count);
    json.resize((json.size() + 3) / 4 * 4, ' ');
    const float corners[] = {0, 0, 0, 1, 0, 0, 0, 1, 0};
    const uint16_t indices[] = {0, 1, lastCorner, 0};
    std::string numbers(reinterpret_cast<const char*>(corners), sizeof corners);
    numbers.append(reinterpret_cast<const char*>(indices), sizeof indices);
    std::string file;
    for (const size_t number :
         {size_t(0x46546c67), size_t(2), 28 + json.size() + numbers.size(), json.size(), size_t(0x4e4f534a)})
        AddNumber(file, uint32_t(number));
    file += json;
    AddNumber(file, uint32_t(numbers.size()));
    AddNumber(file, 0x004e4942);
    return file + numbers;
}

using ModelTreeTest = EngineTest;

TEST_F(ModelTreeTest, LeftOfTheCarIsToTheLeft) {
    const Ref<ModelTree> tree = ModelTree::Parse(Car(), "Car");
    ASSERT_TRUE(tree);
    const Ref<Object> car = NewObject("Car");
    tree->Build(*car);
    const Ref<Object> wheel = car->Find("Body/Wheel");
    ASSERT_TRUE(wheel);
    EXPECT_EQ(wheel->Position(), Vec3(-2, 1, 3));
    EXPECT_EQ(wheel->Get<MeshRenderer>()->model->Geometry().vertices[1].position, Vec3(-1, 0, 0));
}

TEST_F(ModelTreeTest, BrokenFilesAreReportedAndGiveNothing) {
    const std::string whole = Car();
    for (const std::string& file : {std::string(), std::string("no model"), whole.substr(0, 200),
                                    whole.substr(0, whole.size() - 4), Car("4"), Car("4000000000"), Car("3", 3)}) {
        problems.clear();
        EXPECT_FALSE(ModelTree::Parse(file, "Car"));
        EXPECT_EQ(problems.size(), 1u);
    }
}

TEST_F(ModelTreeTest, LayoutsAddToWhatTheFileHas) {
    const std::filesystem::path folder = std::filesystem::path(testing::TempDir()) / "models_of_test";
    std::filesystem::create_directories(folder / "models");
    std::ofstream(folder / "models/TestCar.glb", std::ios::binary) << Car();
    Assets::AddFolder(folder);
    const Ref<Layout> layout =
        Layout::Parse("Car model=TestCar\n  Body\n    Wheel scale=2\n      .MeshRenderer\n    Lamp\n", "test");
    const Ref<Object> car = World::Current().BuildLayout(*layout, nullptr);
    EXPECT_EQ(car->Children().size(), 1u);
    EXPECT_EQ(car->Find("Body")->Children().size(), 2u);
    EXPECT_EQ(car->Find("Body/Wheel")->LocalScale(), Vec3(2));
    EXPECT_EQ(car->Find("Body/Wheel")->LocalPosition(), Vec3(-2, 0, 3));
    EXPECT_TRUE(car->Find("Body/Lamp"));
    EXPECT_THAT(problems, testing::IsEmpty());
}

}  // namespace
}  // namespace engine
