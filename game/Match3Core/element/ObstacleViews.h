#pragma once

#include "engine/animation/Animator.h"
#include "engine/animation/Skeleton.h"
#include "engine/render/SpriteRenderer.h"
#include "game/Match3Core/runtime/Direction.h"

namespace Match3Core {

/// The parts of obstacles' views (data/effects/pieces). They only show: a level is played without them too, so what
/// the rules go by is kept in the behaviours.

/// A chest, and its pearl.
class StandByTreasureItem : public engine::Component {
    FIELDS(StandByTreasureItem, engine::Component, Ani, Peral)
public:
    engine::Ref<engine::Skeleton> Ani;
    engine::Ref<engine::Object> Peral;

    void Play(const std::string& name, bool isLoop) { Ani->Play(0, name, isLoop); }
    void ShowPearl();  // it grows
    void HidePearl();  // once the lid is down
    void PeralActive(bool isActive) { Peral->SetActive(isActive); }
};

/// A chest outside a board, for a layout to open and close.
class GongGe_Treasure : public engine::Component {
    FIELDS(GongGe_Treasure, engine::Component, tr, Open, Close)
public:
    engine::Ref<StandByTreasureItem> tr;

    void Open();
    void Close();
};

class StandByTeaCabinet : public engine::Component {
    FIELDS(StandByTeaCabinet, engine::Component, teaCabinetChildArray, openDoor, skeletonAnim)
public:
    std::vector<engine::Ref<engine::Object>> teaCabinetChildArray;  // the cups; the last goes first
    engine::Ref<engine::Object> openDoor;
    engine::Ref<engine::Skeleton> skeletonAnim;  // the closed doors

    /// As a level begins: with so many cups, behind closed doors when that is more than it holds.
    void ShowAllTeaCabinet(int cups);
    /// Puts a cup in its place, and answers it.
    engine::Ref<engine::Object> ShowTeaCabinet(int index);
    /// Takes a cup, or opens the doors for the index after the last.
    void HideTeaCabinet(class Board& board, int index);
    void OpenDoor();
};

class Cake : public engine::Component {
    FIELDS(Cake, engine::Component, CakeChildArray)
public:
    std::vector<engine::Ref<engine::Object>> CakeChildArray;  // the slices, in the order in which they go
    int currentIndex = 0;

    int Left() const { return int(CakeChildArray.size()) - currentIndex; }
    void CollectCake() { CakeChildArray.at(currentIndex++)->SetActive(false); }
};

class ColorBottle : public engine::Component {
    FIELDS(ColorBottle, engine::Component, points, sprites)
public:
    std::vector<engine::Ref<engine::SpriteRenderer>> points;  // the marks
    std::vector<engine::Ref<engine::Sprite>> sprites;         // by colour

    void SetColorBottleColor(const std::vector<int>& colors);
};

class Petard : public engine::Component {
    FIELDS(Petard, engine::Component, PetardChild, PointSprites)
public:
    std::vector<engine::Ref<engine::Animator>> PetardChild;  // the fuses
    std::vector<engine::Ref<engine::Sprite>> PointSprites;   // by colour

    /// Spreads as many fuses as there are colours between the places of the first and the last.
    void Init(const std::vector<int>& colors);
    void PutOut(int fuse) { PetardChild.at(fuse)->Play("out"); }
};

class RingGenerator : public engine::Component {
    FIELDS(RingGenerator, engine::Component, pictures)
public:
    std::vector<engine::Ref<engine::Sprite>> pictures;  // from the last level on

    /// Its first child shows the picture of a code; a spent one has none.
    void Trigger(int code);
};

class StandbyFire : public engine::Component {
    FIELDS(StandbyFire, engine::Component, FireEffect)
public:
    engine::Ref<engine::Object> FireEffect;

    void ActiveFire(bool isActive) { FireEffect->SetActive(isActive); }
};

/// Turns a figure to where it goes. It is drawn looking left.
class CarState : public engine::Component {
    FIELDS(CarState, engine::Component, car)
public:
    engine::Ref<engine::Object> car;
    engine::Ref<engine::Skeleton> carAnim;

    void Idle(Direction direction) { Face(direction, 1); }
    void Awake() override { carAnim = car->Get<engine::Skeleton>(); }

    // --- the game itself calls none of these ---
    void Move(Direction direction) { Face(direction, 2); }

private:
    void Face(Direction direction, int track);
};

/// A roll of turf on its way.
class Sod : public engine::Component {
    FIELDS(Sod, engine::Component, skeletonAnimation)
public:
    engine::Ref<engine::Skeleton> skeletonAnimation;
};

}  // namespace Match3Core
