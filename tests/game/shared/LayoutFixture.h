#pragma once
#include "engine/ui/Label.h"
#include "tests/engine/EngineTest.h"

/// Components as a designer sets them up; a mistake in the layout fails the test.
class LayoutFixture : public engine::EngineTest {
protected:
    ~LayoutFixture() override { EXPECT_THAT(problems, testing::IsEmpty()); }

    engine::Ref<engine::Object> Build(const std::string& layout) {
        const auto made = app.world->BuildLayout(*engine::Layout::Parse(layout, "test"), nullptr);
        app.Step();
        return made;
    }
    static const std::string& TextOf(std::string_view name) {
        return engine::FindObject(name)->Get<engine::Label>()->text;
    }
};
