#pragma once
#include "engine/animation/Animator.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/render/TextMesh.h"
#include "game/match3_classic/model/LevelDefinition.h"
#include "game/match3_classic/views/pieces/PieceView.h"

// The views of what a level lays over several cells, or between them.
namespace QzMatch3 {

/// Shows the picture for its size, lying or standing.
class BurriedElementBehaviour : public LeavingPieceBehaviour {
public:
    struct Element {
        FIELDS(Element, engine::Record, size, image)
        IntVector2 size{1, 1};
        engine::Ref<engine::Object> image;
    };
    FIELDS(BurriedElementBehaviour, LeavingPieceBehaviour, elements, rotationTransform)
    std::vector<Element> elements;
    engine::Ref<engine::Object> rotationTransform;

    void Init(const LevelDefinition::BurriedElement& element);
    void Follow(const PieceLook& look, const SlotComponent* piece) override;
    void ResetVisually() override { isInitialized_ = false; }

private:
    bool isInitialized_ = false;
};

/// A monster as large as its cells, with the number of chips that it still wants. It gulps at each.
class MonsterElementBehaviour : public PieceBehaviour {
    FIELDS(MonsterElementBehaviour, PieceBehaviour, scalerTransform, monsterSprite, sprites, label, monsterAnimator)
public:
    engine::Ref<engine::Object> scalerTransform;
    engine::Ref<engine::SpriteRenderer> monsterSprite;
    std::map<ItemColor, engine::Ref<engine::Sprite>> sprites;
    engine::Ref<engine::TextMesh> label;
    engine::Ref<engine::Animator> monsterAnimator;

    void Init(const LevelDefinition::MonsterElement& element);
    /// It eats when the number falls.
    void SetCount(int countRemaining);
    void DoEatAnimation() { monsterAnimator->Trigger("eat"); }
    void Follow(const PieceLook& look, const SlotComponent* piece) override;
    void ResetVisually() override { shownCount_.reset(); }

private:
    std::optional<int> shownCount_;
};

/// A wall on one edge of its cell.
class WallBehaviour : public PieceBehaviour {
    FIELDS(WallBehaviour, PieceBehaviour, wallVertical, wallHorizontal)
public:
    engine::Ref<engine::Object> wallVertical, wallHorizontal;

    void Init(IntVector2 direction);
    void Follow(const PieceLook& look, const SlotComponent* piece) override;
};

}  // namespace QzMatch3
