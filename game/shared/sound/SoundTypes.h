#pragma once
#include "engine/core/Enum.h"

// Layouts and settings may name these members by number, so the order stays.

ENUM(MusicType, int, NoMusic, MainMenuMusic, GameMusic, CarMusic)

ENUM(SFXType, int, ButtonPress, CancelPress, None, ButtonFail, FlyIn, ButtonConfirm, Flip, PurchaseSuccess,
     GiftPresented, GiftOpen, ChipSwap, ChipTap, CollectGoal, GoalsComplete, FlyRocket, CollectGoalStart, CreatePowerup,
     BombExplode, PlainMatch, SeekingMissleTakeOff, DiscoBallElectricity, DiscoBallExplode, CoinCollect,
     CoinCollectStart, BreakColorSlate, BreakBox, FlyCrossRocketAction, BreakChain, BreakIce, GingerbreadManRescue,
     SeekingMissleLand, HammerHit, Serrated, HammerStart, GrowingElementFinish, GrowingElementGrowFlower,
     CollectMoreMoves, CollectMoreMovesStart, RockBreak, ChocolateBreak, SnowDestroy, SnowCreate, BunnyOutOfHat,
     WinScreenStart, WinScreenReceieveAnimationStart, RecieveStar, RecieveCoin, YouWinAnimation, PartAddedToCar,
     CarDragStart, CarDragStartCarpet, AudioClip, Spring, Dice, CreateRocket, CreateBomb, CreateSeekingMissle,
     CreateDiscoBall, ShopOpen, ShopClose, Lock, Key, NoStep, CarComplete, MetalHit, MetalCollide, DropDown, WoodHit,
     Hit, PageChange, ElectricDrill, Sparkle, ButtonDown, ButtonUp, TipOpen, TipClose, GoalFly, BoxOpen, BoxClose,
     Chains, UnlockChains, Fireworks, LoadingIn, LoadingOut, Engine, Nuts, CarRunStart, CarEngineRunStart)
