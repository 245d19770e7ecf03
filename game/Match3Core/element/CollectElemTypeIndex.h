#pragma once
#include "engine/core/Enum.h"

namespace Match3Core {

/// The goals that a level can have; level files list how many of each.
ENUM(CollectElemTypeIndex, int, Green, Pink, Wathet, DarkBlue, Red, Yellow, Purple, Vase, Grass, ButterFly, Jewel,
     Cloud, Treasure, Swan, Cake, Stone, Fire, Juice, Box, Shell, IceCube, Bramble, Bee, RemoveHV, Bomb, Crown, BeeTwo,
     BeeAndReMoveHV, BeeAndBomb, BeeAndCrown, RemoveHVTwo, RemoveHVAndCrown, RemoveHVAndBomb, BombTwo, BombAndCrown,
     CrownTwo, AnyCompoundProp, Harp, Plate, TeaCabinet, SnowLump, SameColorGreen, SameColorPink, SameColorWathet,
     SameColorDarkBlue, SameColorRed, SameColorYellow, SameColorPurple, DragonEgg, Snowman, Pearl, SafeBox,
     SameColorRainBow, Clothes, ColorBlock, Brooch, HotAirBalloon, Lawn, ColorBottle, SodRoll, Pinata, GingerbreadMan,
     Helmet, RingGenerator, CatNest, MultiLayerColorBoxs)

}  // namespace Match3Core
