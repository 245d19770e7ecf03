#pragma once

namespace Match3Core {

/// What was chosen before a level for its start (`Single<GameConfig>()`).
struct GameConfig {
    int BeeLevel = 1;                 // the level of flying bombs
    bool CreateOneColorBoom = false;  // start pieces; the level's start takes them
    bool CreateOneAreaBoom = false;
    bool CreateRandomRocketBoom = false;
    bool isActiveGuide = true;  // tutorials run

    void ClearStartChoices() {
        BeeLevel = 1;
        CreateOneColorBoom = CreateOneAreaBoom = CreateRandomRocketBoom = false;
    }

    // --- the game itself reads none of these: the speeds of a board are in DemoConfig ---
    static constexpr float ElementMoveSpeed = 0.12f;
    static constexpr int FlyBombSorttingLayer = 8;
    static constexpr float BombGenSpeed = 0.16f;
    static constexpr float BombCreateDelay = 0.1f;
};

}  // namespace Match3Core
