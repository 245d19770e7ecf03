#include "game/garage/cars/CarScene.h"

using namespace engine;

Ref<CarScene>& CarScene::Instance() {
    static PerRun<Ref<CarScene>> here;
    return *here;
}

void CarScene::Awake() { Instance() = this; }

Ref<Object> CarScene::FindProp(std::string_view name) const {
    const auto prop = std::ranges::find_if(propTransforms, [&](const Ref<Object>& one) { return one && one->name == name; });
    return prop == propTransforms.end() ? nullptr : *prop;
}

Ref<Object> CarScene::Copy(const Ref<Object>& original) { return Clone(original, &GetObject()); }

bool CarScene::TryPlayIntroStory() { return false; }
Ref<StoryVideoSequence> CarScene::FindAnimation(std::string_view name) const { return {}; }
void CarScene::OpenAllHinges() {}
void CarScene::CloseAllHinges() {}
void CarScene::OpenHinge(std::string_view name) {}
void CarScene::CloseHinge(std::string_view name) {}
