#include "game/Match3Core/runtime/ElementConfig.h"

#include <charconv>

#include "engine/core/Application.h"
#include "engine/core/Layout.h"
#include "engine/core/World.h"
#include "engine/render/ParticleSystem.h"
#include "game/Match3Core/runtime/BoardView.h"
#include "game/Match3Core/runtime/PoolManager.h"
#include "game/Match3Core/runtime/PoolType.h"
#include "game/Match3Core/runtime/ResManager.h"

namespace Match3Core {

using engine::Object;
using engine::Ref;

namespace {
/// The numbers of a family whose ends are named.
template <class Names> std::vector<int> Family(const PoolObjectInfo& info) {
    const auto first = engine::EnumFromName<Names>(info.type);
    const auto last = info.last.empty() ? first : engine::EnumFromName<Names>(info.last);
    std::vector<int> numbers;
    if (first && last)
        for (const auto& [name, id] : NamesOf(Names{}).Members())
            if (id >= *first && id <= *last) numbers.push_back(int(id));
    return numbers;
}

/// A name that an effect and a piece share means the effect, unless it is that of a colour.
std::vector<int> NumbersOf(const PoolObjectInfo& info) {
    int number = 0;
    if (std::from_chars(info.type.data(), info.type.data() + info.type.size(), number).ec == std::errc())
        return {number};
    const std::vector<int> effects = Family<PoolType>(info);
    return !effects.empty() && effects.front() >= PoolType::Tap ? effects : Family<ElementType>(info);
}

Ref<Object> Make(const PoolObjectInfo& info, const engine::Layout& layout, Object& parent) {
    const Ref<Object> effect = engine::World::Current().BuildLayout(layout, &parent);
    if (!effect) return {};
    for (const auto& particles : effect->GetAllInChildren<engine::ParticleSystem>(true)) {
        if (particles->Name() == "Shards" && !info.sprites.empty())
            particles->sprites = info.sprites;
        else
            particles->color = particles->color * info.color;
    }
    return effect;
}
}  // namespace

ElementConfig& ElementConfig::Instance() {
    static engine::PerRun<Ref<ElementConfig>> config;
    if (!*config) *config = ResManager::Load<ElementConfig>("effects");
    if (!*config) *config = engine::Make<ElementConfig>();
    return **config;
}

std::map<int, Ref<engine::Sprite>> ElementConfig::ElementPictures() const {
    std::map<int, Ref<engine::Sprite>> pictures;
    for (const auto& [code, kind] : ElementMap())
        if (const auto picture = BoardView::Picture(code)) pictures.emplace(code, picture);
    return pictures;
}

void ElementConfig::LoadPoolObject() const {
    // So that no file is opened in the middle of a blast.
    ResManager::LoadAll<engine::Clip>("Sound");
    for (const Ref<engine::Layout>& look : ResManager::LoadAll<engine::Layout>("effects/pieces"))  // with its clips
        Destroy(engine::World::Current().BuildLayout(*look, PoolManager::Ins().poolObjParent.Get()));
    for (const PoolObjectInfo& info : poolTypeInfos) {
        const std::vector<int> numbers = NumbersOf(info);
        if (numbers.empty())
            engine::Log::Error("config/effects.json names {}, which is neither an effect nor a piece.", info.type);
        const Ref<engine::Layout> layout = ResManager::Load<engine::Layout>("effects/board/" + info.layout);
        for (int number : numbers) {
            if (!layout) {
                engine::Log::Warning("部分池对象配置不正确：{0}", number);
                continue;
            }
            PoolManager::Ins().AddObjPool(
                number, [info, layout](Object& parent) { return Make(info, *layout, parent); }, info.num);
        }
    }
}

void ElementConfig::SortElementPrefabsByType() {
    std::ranges::stable_sort(elementPrefabsConfig, {}, &ElementPrefabInfo::type);
}

}  // namespace Match3Core
