/*
 * Draws the level's buried elements, monsters and walls by fitting pictures to size, colour and
 * direction. Init sets up the look, and Follow calls it where nothing else has done so, or for a
 * wall at each call with a slot. Buried elements and monsters remember that they were set up until
 * ResetVisually, so Follow leaves an earlier Init alone.
 */
#include "game/match3_classic/views/pieces/ElementViews.h"

#include "game/match3_classic/model/Match3Settings.h"
#include "game/match3_classic/model/Slot.h"
#include "game/shared/QzUtil.h"

namespace QzMatch3 {

REGISTER(BurriedElementBehaviour)
REGISTER(MonsterElementBehaviour)
REGISTER(WallBehaviour)

using engine::Vec3;

void BurriedElementBehaviour::Init(const LevelDefinition::BurriedElement& element) {
    isInitialized_ = true;
    for (const Element& one : elements) QzUtil::SetActive(one.image, one.size == element.size);
    // A size without a picture of its own still has to be seen.
    const bool hasPicture = std::ranges::count(elements, element.size, &Element::size) > 0;
    if (!hasPicture && !elements.empty()) QzUtil::Show(elements[0].image);
    rotationTransform->SetLocalScale(hasPicture ? Vec3(1) : Vec3(element.size.ToVector2(), 1));
    rotationTransform->SetLocalAngles({0, 0, element.orientation == Orientation::Horizontal ? -90 : 0});
}

void BurriedElementBehaviour::Follow(const PieceLook&, const SlotComponent*) {
    if (!isInitialized_) Init({.orientation = Orientation::Vertical});  // one on a belt, or in the air
}

void MonsterElementBehaviour::Init(const LevelDefinition::MonsterElement& element) {
    scalerTransform->SetLocalScale(Vec3(element.size.ToVector2(), 1));
    if (const auto own = sprites.find(element.itemColor); own != sprites.end()) monsterSprite->sprite = own->second;
    const auto* colors = Match3Settings::instance().GeMonsterColorSettings(element.itemColor);
    if (colors && !colors->material.empty())
        monsterSprite->material = engine::Assets::Get<engine::Material>(colors->material);
}

void MonsterElementBehaviour::SetCount(int countRemaining) {
    if (shownCount_ == countRemaining) return;
    // An empty optional compares less than any number, so the first count after a reset triggers
    // no gulp. From 5 to 4 it eats, from 4 to 5 it does not.
    if (shownCount_ > countRemaining) DoEatAnimation();
    shownCount_ = countRemaining;
    QzUtil::SetActive(label, countRemaining > 0);
    if (label) label->text = std::to_string(countRemaining);
}

void MonsterElementBehaviour::Follow(const PieceLook& look, const SlotComponent*) {
    if (look.kind != ChipType::MonsterBlocker || shownCount_) return;
    Init({.itemColor = look.color});  // a full one, on its way to its goal
    // Hides the label, and as a count is now stored, later calls of Follow return early.
    SetCount(0);
}

void WallBehaviour::Init(IntVector2 direction) {
    SetActive(true);
    // The direction points from the cell's centre to the edge: (1, 0) shows the vertical wall at x
    // = 0.5, and (0, 1) the horizontal one at y = 0.5.
    QzUtil::SetActive(wallVertical, direction.x != 0);
    QzUtil::SetActive(wallHorizontal, direction.x == 0);
    for (const auto& wall : {wallVertical, wallHorizontal})
        wall->SetLocalPosition(Vec3(direction.ToVector2() * 0.5f, 0));
}

void WallBehaviour::Follow(const PieceLook&, const SlotComponent* piece) {
    const auto* wall = dynamic_cast<const WallBlocker*>(piece);
    if (!wall || !wall->slot) return;
    GetObject().SetLocalPosition(Vec3(wall->slot->localPositionOfCenter(), 0));
    Init(wall->blockDirection);
}

}  // namespace QzMatch3
