/*
 * Gives the numbers by which board code tells apart the kinds of pieces, the layers of a cell, the
 * ways a hit is dealt and the boosters. An entry without a number is one more than the entry
 * before it, so one put into the middle of a run shifts all that follow up to the next written
 * number, and level data that holds them would then mean other pieces. Counting up from
 * AllMatchItem at -15, `None` comes out as -1, not 0. ElementFlags has to stay in step with the
 * colours: 1 is Standard_0 and 7 is Standard_6, both ends included.
 */
#pragma once
#include "engine/core/Enum.h"

namespace Match3Core {

/// What a piece is. Levels hold these numbers and pieces count through them as they lose layers, so they turn into
/// numbers by themselves. Each layer of a cell has its own decimal digits: colours 1 to 7, special pieces 10 to 16,
/// other pieces below 999, 999 for a cell that a larger piece covers, the floor in thousands, covers in ten thousands,
/// large pieces in millions; beyond them are names of pictures and effects.
// clang-format off
NUMBER_ENUM(ElementType,
    AllMatchItem = -15, VorHBomb, Fly2Fly, Fly2VH, Fly2Area, Fly2Color, VBomb2H, VH2Color, VH2Area, Area2Area,
    Area2Color, Color2Color, Col, Row, None,
    Standard_0 = 1, Standard_1, Standard_2, Standard_3, Standard_4, Standard_5, Standard_6,
    FlyBomb = 10, HorizontalBomb, VerticalBomb, AreaBomb, ColorBomb, VH3Bomb, DoubleFlyBomb,
    Shell = 21, Jewel, Butterfly, Cat, Fish, Harp,
    Box_0 = 31, Box_1, Box_2, Box_3, Box_4,
    Cloud_0 = 41, Cloud_1, Cloud_2,
    Treasure_0 = 51, Treasure_1,
    NullTreasure_0 = 61, NullTreasure_1,
    Button_0 = 71, Button_1, Button_2, Button_3,
    Pearl = 81,
    Stone_0 = 91, Stone_1, Stone_2, Stone_3,
    Fire_0 = 101, Fire_1,
    CarUp_0 = 111, CarUp_1, CarUp_2, CarUp_3, CarUp_4, CarUp_5, CarUp_6,
    CarDown_0 = 121, CarDown_1, CarDown_2, CarDown_3, CarDown_4, CarDown_5, CarDown_6,
    CarLeft_0 = 131, CarLeft_1, CarLeft_2, CarLeft_3, CarLeft_4, CarLeft_5, CarLeft_6,
    CarRight_0 = 141, CarRight_1, CarRight_2, CarRight_3, CarRight_4, CarRight_5, CarRight_6,
    JuiceBottle_0 = 161, JuiceBottle_1,
    LuckyBag_0 = 171, LuckyBag_1, LuckyBag_2, LuckyBag_3, LuckyBag_4,
    AddStepElement = 180,
    Plate_0 = 189, Plate_1, Plate_2,
    GoldCoin = 195,
    SameColor_0 = 201, SameColor_1, SameColor_2, SameColor_3, SameColor_4, SameColor_5, SameColor_6,
    DragonEgg_0 = 211, DragonEgg_1, DragonEgg_2,
    APearl_0 = 220, APearl_1, APearl_2, APearl_3, APearl_4,
    Flowerpot_0, Flowerpot_1, Flowerpot_2,
    ColorPalette_0 = 230,
    Clothes_0, Clothes_1, Clothes_2, Clothes_3, Clothes_4,
    ColorPalette_1 = 241, ColorPalette_2,
    ColorBlock = 244,
    RandomColor_1 = 250, RandomColor_2, RandomColor_3, RandomColor_4, RandomColor_5, RandomColor_6,
    Brooch_1 = 260, Brooch_2, Brooch_3, Brooch_4, Brooch_5,
    BroochStone_1, BroochStone_2,
    HotAirBalloon_0 = 271, HotAirBalloon_1, HotAirBalloon_2, HotAirBalloon_3, HotAirBalloon_4, HotAirBalloon_5,
    HotAirBalloon_7 = 278,
    CarpetRoll_X, CarpetRoll_0, CarpetRoll_1, CarpetRoll_2, CarpetRoll_3,
    SodHorizontal_X = 285, SodHorizontal_0, SodHorizontal_1, SodHorizontal_2,
    SodVertical_X = 290, SodVertical_0, SodVertical_1, SodVertical_2,
    Pinata_X = 295, Pinata_0, Pinata_1, Pinata_2, Pinata_Sugar,
    GingerbreadMan_0 = 305, GingerbreadMan_1, GingerbreadMan_2, Helmet,
    CatNest_0, CatNest_1,
    SameColorGreen_0 = 312, SameColorGreen_1, SameColorGreen_2, SameColorGreen_3,
    SameColorPink_0 = 317, SameColorPink_1, SameColorPink_2, SameColorPink_3,
    SameColorCyan_0 = 322, SameColorCyan_1, SameColorCyan_2, SameColorCyan_3,
    SameColorBlue_0 = 327, SameColorBlue_1, SameColorBlue_2, SameColorBlue_3,
    SameColorRed_0 = 332, SameColorRed_1, SameColorRed_2, SameColorRed_3,
    SameColorYellow_0 = 337, SameColorYellow_1, SameColorYellow_2, SameColorYellow_3, MultiLayerColorBoxs,
    GunCarrierUp_0 = 351, GunCarrierUp_1, GunCarrierUp_2, GunCarrierUp_3, GunCarrierUp_4, GunCarrierUp_5,
    GunCarrierDown_0 = 361, GunCarrierDown_1, GunCarrierDown_2, GunCarrierDown_3, GunCarrierDown_4, GunCarrierDown_5,
    GunCarrierLeft_0 = 371, GunCarrierLeft_1, GunCarrierLeft_2, GunCarrierLeft_3, GunCarrierLeft_4, GunCarrierLeft_5,
    GunCarrierRight_0 = 381, GunCarrierRight_1, GunCarrierRight_2, GunCarrierRight_3, GunCarrierRight_4,
    GunCarrierRight_5,
    NoInit = 999,
    Ice_0 = 1000, Ice_1 = 2000, Ice_2 = 3000, TransporterJiao, TransporterBian, CatJiao, CatBian,
    Juice = 4000,
    Grass = 6000, GrassUD, GrassLR, RandomVorHBomb,
    Lawn_0 = 7000, Lawn_1 = 8000, Lawn_2 = 9000,
    Bramble_0 = 100000, Bramble_1 = 110000, Bramble_2 = 120000, Bramble_3 = 130000,
    Honey_0 = 200000, Honey_1 = 210000, Honey_2 = 220000, Honey_3 = 230000, Honey_4 = 240000,
    Petard = 300000,
    Cake1 = 310000, Cake2 = 320000, Cake3 = 330000, Cake4 = 340000, Cake5 = 350000, Cake6 = 360000, Cake7 = 370000,
    Cake8 = 380000,
    TeaCabinet0 = 400000, TeaCabinet1 = 410000, TeaCabinet2 = 420000, TeaCabinet3 = 430000, TeaCabinet4 = 440000,
    TeaCabinet5 = 450000, TeaCabinet6 = 460000, TeaCabinet7 = 470000, TeaCabinet8 = 480000, TeaCabinet9 = 490000,
    TeaCabinet10 = 500000,
    CoverIce = 550000,
    RingGenerator_1 = 560000, RingGenerator_2 = 570000, RingGenerator_3 = 580000, RingGenerator_4 = 590000,
    SnowMan22_0 = 600000, SnowMan22_1 = 610000, SnowMan22_2 = 620000, SnowMan22_3 = 630000, SnowMan22_4 = 640000,
    Safe_0 = 700000, Safe_1 = 710000, Safe_2 = 720000, Safe_3 = 730000, Safe_4 = 740000,
    ColorBottle = 820000,
    Collect_1_2 = 10000000,
    Collect_2_4 = 11000000,
    Collect_3_6 = 12000000,
    Collect_2_1 = 13000000,
    Collect_4_2 = 14000000,
    Collect_6_3 = 15000000,
    HotAirBalloonStartPos = 20000000,
    Door_0 = 100000000, Door_1 = 200000000, Door_2 = 300000000, Door_3 = 400000000,
    WhiteCloudCreate = 400000001, BlackCloudCreate, BlackCloudLevelUp, CreaterTipJewel, CreaterTipFly,
    CreaterTipAreaBomb, CreaterTipColor, CreaterTipVHBomb, CreaterTipShell, ButtonLine, FishUpdate, Fire, Add3Step,
    IceCube_0, IceCube_1,
    StandardIce_0 = 400000021, StandardIce_1, StandardIce_2, StandardIce_3, StandardIce_4, StandardIce_5,
    StandardIce_6, FishShadow,
    Banners = 800000000,
    Curtain = 900000000)
// clang-format on

/// The bounds of the colours among the kinds.
NUMBER_ENUM(ElementFlags, StandardElementStart = 1, StandardElementEnd = 7)

/// Names of a cell's layers, from the ground up.
NUMBER_ENUM(ElementLayerType, baseLayer = 2, lastLayer = 3, bottomLayer = 10, middleLayer = 15, topLayer = 35,
            firstLayer = 55)

/// With a pearl or without, open or shut.
constexpr bool IsChest(int code) {
    // The four codes form two pairs, 51 with 52 and 61 with 62. They are compared one by one
    // because a range from 51 to 62 would also let through the numbers between the pairs, such as
    // 55. A further stage added to either run in ElementType is not picked up here by itself and
    // has to be listed too. The parameter is a plain int, so a number straight out of level data
    // can be tested before any piece exists.
    return code == ElementType::Treasure_0 || code == ElementType::Treasure_1 || code == ElementType::NullTreasure_0 ||
           code == ElementType::NullTreasure_1;
}

/// How a hit was dealt.
ENUM(ElementDealType, int, None, Match, FlyBomb, FlyBombCross, FlyBombAttack, AreaBomb, ColorBomb, VerticalBomb,
     HorizontalBomb, Skill, VH3Bomb, Car, DoubleCrown, Spoon, Carp)

/// The boosters of a level. The first four act at its start.
ENUM(DropType, int, None, AreaBomb, ColorBomb, RandomRocket, DoubleBee, Spoon, Hammer, Glove, Shuffle, RowRocket,
     ColRocket)

}  // namespace Match3Core
