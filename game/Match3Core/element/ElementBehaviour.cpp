#include "game/Match3Core/element/ElementBehaviour.h"

#include <limits>
#include <map>

#include "engine/animation/Skeleton.h"
#include "engine/core/Log.h"
#include "game/Match3Core/runtime/Rules.h"

namespace Match3Core {

using engine::Ref;

namespace {
constexpr int marked = std::numeric_limits<int>::min();

auto& Makers() {
    static std::map<std::string, Ref<ElementBehaviour> (*)(), std::less<>> makers;
    return makers;
}
}  // namespace

ElementBehaviour::Announcement::Announcement(std::string_view name, Ref<ElementBehaviour> (*make)()) {
    Makers().emplace(name, make);
}

Ref<ElementBehaviour> ElementBehaviour::Make(std::string_view name) {
    if (const auto found = Makers().find(name); found != Makers().end()) return found->second();
    if (!name.empty()) engine::Log::Error("Cant find ElementBehaviour {0}", name);
    return engine::Make<NormalElemBehaviour>();
}

void ElementBehaviour::PlayAnimation(const std::string& name, bool loop, int track) const {
    if (skeletonAnim) skeletonAnim->Play(track, name, loop);
}

void ElementBehaviour::DeepClone(const ElementBehaviour& other) {
    canSwitch = other.canSwitch;
    isBlocked = other.isBlocked;
    canRemoveByRoundOfNormalRange = other.canRemoveByRoundOfNormalRange;
    canRemoveByRoundOfBombRange = other.canRemoveByRoundOfBombRange;
}

void ElementBehaviour::Upgrade(int count) {
    if (count < 1 || IsMarkedForDestruction()) return;
    elementLevel += count;
    element->color += count * levelCoefficient;
}

void ElementBehaviour::Downgrade(bool destroyBlock, int count) {
    if (IsMarkedForDestruction()) return;
    if (IsCanDestroy()) return engine::Log::Warning("[ElementBehaviour] Downgrade False");
    if (destroyBlock) count = elementLevel;
    elementLevel -= count;
    element->color -= count * levelCoefficient;
}

bool ElementBehaviour::IsMarkedForDestruction() const { return elementLevel == marked; }

void ElementBehaviour::MarkedForDestruction(bool isDestory) {
    if (IsMarkedForDestruction()) return;
    elementLevel = marked;
    if (isDestory) element->Destroy();
}

void ElementBehaviourExtensions::SetTopElementBlocked(ElementBehaviour& behaviour) {
    const Element* element = behaviour.element;
    for (Cell* cell :
         GetHaveElementAndCellTool::GetTopElementCellArrayFromTopCell(*element->board, element->row, element->col))
        if (cell->element && cell->element->IsNoInit()) cell->element->behaviour->isBlocked = true;
}

}  // namespace Match3Core
