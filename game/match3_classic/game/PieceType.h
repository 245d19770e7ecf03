#pragma once
#include "game/shared/match3/ChipType.h"

namespace QzMatch3 {

/// The families of things that are seen on a board. Its layout sorts the templates of their views into pools by these.
ENUM(PieceType, int, Chip, RocketPiece, PowerupChip, SlotLight, Net, MultiLayerItem, Pipe, JumpRamp, ConveyorBelt,
     SeekingMissile, ChipDestroyParticles, LightingBolt, FallingElementExit, SlotColorSlate, BurriedBunny, CarpetSpread,
     WallBlocker, ConveyorBeltPlate, MovingElement, SlotBackLight, LightingBoltChip, ChipFeather, LightingBoltPowerup,
     BubblePiece, MonsterElement, FlyingSaucer, HammerAnimation, Coin, MagicHatBomb, PointsDisplay, SpecialGenerator,
     Serrated, Spring, Burried, Dice)

/// The family of a piece of this kind, as it lies on the board.
PieceType PieceTypeOf(ChipType kind);

}  // namespace QzMatch3
