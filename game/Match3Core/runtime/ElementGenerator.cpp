#include "game/Match3Core/runtime/ElementGenerator.h"

#include "engine/core/Random.h"
#include "engine/core/World.h"
#include "engine/render/SpriteRenderer.h"
#include "game/Match3Core/element/ElementBehaviour.h"
#include "game/Match3Core/runtime/BoardView.h"
#include "game/Match3Core/runtime/ElementConfig.h"
#include "game/Match3Core/runtime/Match3Logic.h"
#include "game/Match3Core/runtime/MatchConst.h"
#include "game/Match3Core/runtime/Rules.h"

namespace Match3Core {

using engine::Ref;

ElementGenerator& ElementGenerator::Instance() { return Match3Logic::Instance()->generator; }

void ElementGenerator::Init() {
    const ElementConfig& config = ElementConfig::Instance();
    ElementPrefabs.clear();
    for (const auto& [code, kind] : config.ElementMap()) ElementPrefabs.emplace(code, &kind);
    for (const ElementPrefabInfo& added : config.elementPrefabsConfig)
        ElementPrefabs.emplace(added.type, &added.prefab);
}

ElementType ElementGenerator::ColorOf(ElementType group) {
    if (const auto known = randomElementDic.find(group); known != randomElementDic.end()) return known->second;
    std::vector<ElementType> free;  // each as often as it weighs
    const std::vector<int>& weights = Match3Logic::Instance()->GetProbabilityList();
    for (size_t i = 0; i < weights.size(); ++i) {
        const auto isIt = [&](const auto& other) { return other.second == int(i) + 1; };
        if (std::ranges::none_of(randomElementDic, isIt))
            free.insert(free.end(), std::max(0, weights[i]), ElementType(i + 1));
    }
    // A level with more groups than colours shares them.
    return randomElementDic[group] =
               free.empty() ? GetHaveElementAndCellTool::GetRandomColorInBoard() : engine::Random::Play().Pick(free);
}

Ref<Element> ElementGenerator::Build(Board& board, ElementType type, int row, int col) {
    const auto& prefabs = Instance().ElementPrefabs;
    const auto found = prefabs.find(type);
    if (found == prefabs.end()) {
        engine::Log::Error("配置表中没有这种类型：{0}", int(type));
        return {};
    }
    const ElementResourceInfo& kind = *found->second;
    Ref<Element> piece = engine::Make<Element>(board, type, row, col);
    piece->behaviour = ElementBehaviour::Make(kind.behaviour);
    ElementBehaviour& behaviour = *piece->behaviour;
    behaviour.element = piece.Get();
    behaviour.elementLevel = kind.elementLevel;
    behaviour.levelCoefficient = kind.levelCoefficient;
    behaviour.elementWeight = kind.elementWeight;
    behaviour.canSwitch = kind.canSwitch;
    behaviour.isBlocked = kind.isBlocked;
    behaviour.canRemoveByRoundOfNormalRange = kind.canRemoveByRoundOfNormalRange;
    behaviour.canRemoveByRoundOfBombRange = kind.canRemoveByRoundOfBombRange;
    return piece;
}

Ref<Element> ElementGenerator::Create(Board& board, ElementType flag, int row, int col, bool isAnim,
                                      bool isUpdateTargetInfo) {
    if (flag >= ElementType::RandomColor_1 && flag <= ElementType::RandomColor_6) flag = Instance().ColorOf(flag);
    Ref<Element> piece = Build(board, flag, row, col);
    if (piece) piece->InitCreate(flag, isAnim, isUpdateTargetInfo);
    return piece;
}

Ref<Element> ElementGenerator::CreateNoInit(Board& board, int row, int col) {
    return Build(board, ElementType::NoInit, row, col);
}

Ref<engine::Object> ElementGenerator::CreateObj(int type) {
    if (type != ElementType::FlyBomb) return {};
    const Ref<engine::Object> object = engine::NewObject("Element");
    object->SetLocalScale(BoardView::artScale);
    engine::NewObject(MatchConst::Img, object)->Add<engine::SpriteRenderer>()->sprite = BoardView::Picture(type);
    return object;
}

Ref<Element> ElementGenerator::DeepClone(const Element& elem) {
    Ref<Element> copy = Build(*elem.board, elem.type, elem.row, elem.col);
    if (!copy) return {};
    copy->color = elem.color;
    copy->exploded = elem.exploded;
    copy->removed = elem.removed;
    copy->isCanClose = elem.isCanClose;
    copy->FindFishCount = elem.FindFishCount;
    copy->behaviour->elementLevel = elem.behaviour->elementLevel;
    copy->behaviour->DeepClone(*elem.behaviour);
    return copy;
}

}  // namespace Match3Core
