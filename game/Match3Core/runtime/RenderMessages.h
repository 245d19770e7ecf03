#pragma once
#include "engine/core/Object.h"
#include "engine/render/Sprite.h"
#include "game/Match3Core/runtime/Messages.h"

namespace Match3Core {

/// What the rules ask the picture for. The numbers left out belong to kinds that nothing posts.
ENUM(RenderMessageType, int, ButterFly, ProcessBramble, ProcessHoney, ProcessIce, ProcessGrass, ProcessShell,
     ProcessFish = 7, ProcessBox, ProcessButton, ProcessTreasure, ProcessNullTreasure, ProcessWhiteCloud,
     ProcessBlackCloud, HBombExplode, VBombExplode, ColorBombExplode, AreaBombExplode, CombineAreaBombExplode,
     CombineColorBombExplode = 20, CombineBeesExplode = 22, CombinAreaAndVHExplode, RemoveElement = 25, MixElement,
     ShowOrHideSprite = 30, ChangeSprite, StopTip = 33, ShowStandbyEffect, CollectStandardElement, CollectVaseElement,
     CollectPearl, StepToBomb, SwitchElement, SingleBeeExplod = 41, BeeHitOne, CreateOneMoveToBomb, RefreshElement,
     FinishRefreshElement, ActiveShell = 50, CreateOneElementByDrop, HammerHit, SpoonHit, GloveMove = 55,
     UpgradeTreasure, UpgradeNullTreasure, ProcessLawn, ProcessPlate, ProcessHarp, ProcessTeaCabinet,
     ProcessPinata = 63, ProcessGingerbreadMan = 65, ProcessFlowerpot, ProcessJuice = 68, ProcessNormalElement = 70,
     CollectSpriteElement, ProcessPowerUp)

/// What render messages carry. Places are in the space of the board that they name, or of their piece's.
namespace Payload {

// --- pieces ---

struct RemoveElement {
    engine::Ref<Element> element;
    engine::Vec3 position{0};
};
struct ShowStandbyEffect {
    engine::Ref<Element> elem;
    ElementType type = ElementType::None;
    bool isShowAnim = true;
};
struct ShowOrHideSprite {
    engine::Ref<Element> renderer;
    bool flag = true;  // shown
};
struct ChangeSprite {
    engine::Ref<Element> renderer;
    int sprite = 0;  // the code whose picture it gets
};
struct ActiveShellInfo {
    engine::Ref<Element> element;
    bool isActive = true;  // its collider
};
struct SwitchElement {
    engine::Vec3 one{0}, two{0};  // where the first piece goes, and the second
    Board* parent = nullptr;
};
struct GloveMove {
    engine::Ref<Element> element1, element2;
};
/// A matched piece flies into the one that becomes a special piece.
struct CreateOneMoveToBomb {
    Board* board = nullptr;
    engine::Ref<Element> item;
    engine::Vec3 endPos{0};
    float time = 0;
};
struct MixElement {
    engine::Ref<Element> parent;
};

// --- special pieces and boosters ---

struct BombExplode {
    engine::Vec3 position{0};
    Board* parent = nullptr;
    int back = 0, forth = 0;  // how many cells its two rockets reach
};
/// A booster is used on a cell.
struct BoosterHit {
    engine::Vec3 position{0};
    Board* parent = nullptr;
};
struct ColorBombExplode {
    engine::Vec3 selfPos{0};
    Board* board = nullptr;
    engine::RecycledList<engine::Ref<Element>> elementList;  // in the order of the rays
    ElementType type = ElementType::None;                    // what they turn into
};
struct SingleBeeExplode {
    Board* board = nullptr;
    engine::Vec3 localPostion{0}, endPos{0};
    IntVector2 rAc;  // row and column of its start
    float flyTime = 0;
    ElementType type = ElementType::None;  // what it carries
};
struct BeeHitOne {
    engine::Vec3 startPos{0};
    ElementType type = ElementType::None;
    Board* parent = nullptr;
};
/// A leftover move on its way onto the board.
struct StepToBomb {
    engine::Vec3 one{0}, two{0};
    float time = 0;
    Board* parent = nullptr;
};

// --- on the way to a goal ---

struct CollectStandardElement {
    Board* board = nullptr;
    int type = 0;
    engine::Vec3 InitPos{0}, EndPos{0};
    int layer = 0;
};
struct CollectVaseElement {
    Board* board = nullptr;
    engine::Ref<Element> vase;
    engine::Vec3 EndPos{0};
    float delay = 0;    // the time of its flight
    float para = 0.5f;  // its size on arrival
};
struct CollectSpriteElement {
    Board* board = nullptr;
    engine::Ref<engine::Sprite> sprite;
    engine::Vec3 initPos{0}, endPos{0};
    float delay = 0;
};

// --- obstacles ---

/// A piece took a hit; `effectType` is the code that it had before.
struct PieceHit {
    engine::Ref<Element> element;
    engine::Vec3 position{0};
    ElementType effectType = ElementType::None;
};
struct ProcessBramble : PieceHit {};
struct ProcessHoney : PieceHit {};
struct ProcessIce : PieceHit {};
struct ProcessShell : PieceHit {};
struct ProcessBox : PieceHit {};
struct ProcessTreasure : PieceHit {};
struct ProcessWhiteCloud : PieceHit {};
struct ProcessBlackCloud : PieceHit {};
struct ProcessLawn : PieceHit {};
struct ProcessPlate : PieceHit {};
struct ProcessPinata : PieceHit {};
struct ProcessGingerbreadMan : PieceHit {};
struct ProcessFlowerpot : PieceHit {};
struct ProcessNormalElement : PieceHit {};
struct ProcessGrass {
    Board* board = nullptr;
    int row = 0, col = 0;
};
struct ProcessTeaCabinet {
    engine::Ref<Element> element;
    int index = 0;
};

}  // namespace Payload
}  // namespace Match3Core
