#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Touches.h"
#include "game/events/desert_shooter/LittleGameCars.h"
#include "game/framework/ui/PanelBase.h"

/// The desert chase: hold to fire at the car beside, drag to aim, let go to swerve. The last enemy opens the way home.
class LittleGameManager : public engine::Component, public engine::TouchHandler, public engine::DragHandler {
    FIELDS(LittleGameManager, engine::Component, player, enemy, eye, bullet, startPanel, aimCanvas, endPanel, winPanel,
           guidePanel, aim, playerHp, enemyHp, damageText, marks, totalEnemyNum, EnterGame, BackToMainMenu)
public:
    engine::Ref<LittleGamePlayer> player;
    engine::Ref<LittleGamePlayer> enemy;  // the template
    engine::Ref<engine::Object> eye;      // the camera
    engine::Ref<engine::Object> bullet;   // the template, on the muzzle
    engine::Ref<engine::Object> startPanel, aimCanvas, endPanel, winPanel, guidePanel;
    engine::Ref<engine::Object> aim;  // the reticle
    engine::Ref<engine::Image> playerHp, enemyHp;
    engine::Ref<engine::Label> damageText;           // the template of a number that flies up
    std::vector<engine::Ref<engine::Object>> marks;  // one for each enemy
    int totalEnemyNum = 3;

    /// How many destroyed cars pay an ad ticket, and how often that happens.
    static constexpr int killsForTicket = 16, mostTickets = 5;

    void EnterGame();
    void BackToMainMenu();

    void OnTouchDown(const engine::Touch& touch) override;
    void OnTouchUp(const engine::Touch& touch) override;
    void OnDrag(const engine::Touch& touch) override;
    void OnDragEnd(const engine::Touch& touch) override { OnTouchUp(touch); }
    void Begin() override;
    void Update() override;

private:
    engine::Routine StartGame();
    void CreateNewEnemy();
    void DefeatedAnEnemy();
    void Ram();
    void PlayerWin();
    void OpenRewardPanel();
    void Shoot();
    void ShowDamageText(engine::Vec3 place, int damage);

    engine::Ref<LittleGamePlayer> current_;  // enemy
    int enemyNum_ = 0;
    bool playerCanMove_ = false, isFiring_ = false;
    float untilShot_ = 0;
};

/// Explains the chase and what it pays, and leads there.
class EnterLittleGamePanel : public ScalePopupPanelBase {
    FIELDS(EnterLittleGamePanel, ScalePopupPanelBase, noAdNumText, OpenAshgully)
public:
    engine::Ref<engine::Label> noAdNumText;  // tickets that the next win pays

    void Open(const PanelData& userData) override;
    void OpenAshgully();
};
