#pragma once
#include "engine/core/Enum.h"

namespace Match3Core {

/// The effects of the board, as config/effects.json describes them. A removed piece's effect has the number of its
/// code.
NUMBER_ENUM(PoolType, None, Standard_0 = 100, Standard_1, Standard_2, Standard_3, Standard_4, Standard_5, Standard_6,
            Tap = 50000000, Move, Fly, StandByBomb, Mix, StandByHBomb, StandByVBomb, StandByTreasure, StandByPearl,
            GoldFly, GoldFinishUIFly = 500000010, ScrollFinishUIFly, AreaBomb = 50000012, ColorBomb, HBombFlight,
            VBombFlight, HBomb = 500000014, VBomb, CombineAreaBomb = 50000016, CombineColorBomb, CombineBees,
            CombineAreaAndVH, Up, Down, Left, Right, ShanDian, ShanDianAttack, ColorBombDestroy, StandByRing,
            StandByBee, End, EndAttack, RefreshTip, BeeStartAttack, BeeHit, StandByColor, StandByShell, FlyAndVHBombHit,
            FlyAndVHBombStartAttack, FlyAndVHBombFly, FlyAndAreaBombHit, FlyAndAreaBombStartAttack, FlyAndAreaBombFly,
            CreateOneElementByDrop, HammerHit, SpoonHit, Portal, GloveMove, CollectPower, Border_Up_Line,
            Border_Up_Line_N, Border_Left_Line, Border_Left_Line_N, Border_Right_Line, Border_Right_Line_n,
            Border_Down_Line, Border_Down_Line_N, Border_Left_Up_Line, Border_Left_Up_Line_N, Border_Right_Up_Line,
            Border_Right_Up_Line_N, Border_Left_Down_Line, Border_Left_Down_Line_N, Border_Right_Down_Line,
            Border_Right_Down_Line_N, Border_Up_SLine1, Border_Up_SLine2, Border_Left_SLine1, Border_Left_SLine2,
            Border_Right_SLine1, Border_Right_SLine2, Border_Down_SLine1, Border_Down_SLine2, Border_Up_SLine1_N,
            Border_Up_SLine2_N, Border_Left_SLine1_N, Border_Left_SLine2_N, Border_Right_SLine1_N,
            Border_Right_SLine2_N, Border_Down_SLine1_N, Border_Down_SLine2_N, StandByCat, StandByFish,
            StandByWallUp = 50000097, StandByWallDown, StandByWallLeft, StandByWallRight, StandByTeaCabinet = 50000108,
            StandByPetard = 50000158, PetardBomb, SwanLakeVertical = 50000182, SwanLakeHorizontal, SwanLakeDownLeft,
            SwanLakeDownRight, SwanLakeUpLeft, SwanLakeUpRight, SwanLakeEndpointUp, SwanLakeEndpointDown,
            SwanLakeEndpointLeft, SwanLakeEndpointRight, Swan, CollectSwan, SwanHouse, StandardElemRemove,
            SwanLakeTurnBackUp, SwanLakeTurnBackDown, SwanLakeTurnBackLeft, SwanLakeTurnBackRight, ColorBottleBreak,
            ColorBottleBoxBreak, ColorBottle, SodHorizontal, SodVertical, SodHorizontalRoll, SodVerticalRoll, Pinata,
            PinataSugarFly, PinataSugar, SodMaskLeft, SodMaskRight, SodMaskDown, SodMaskUp, PinataSugarGlow,
            StandByCurtain, CollectCurtain, DestroyCurtain, RowRocket = 51000042, ColRocket, BeeTrail, yifener,
            AreaBombAmongMany)

}  // namespace Match3Core
