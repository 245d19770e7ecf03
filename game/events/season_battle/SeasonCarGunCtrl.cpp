/*
 * Fires the bullets that skills load, one after the other, from a pool. AddBullet queues them and
 * starts Shoot, which goes on until the queue is empty and the board is settled; a bullet then
 * flies by itself until a collision sends it back to the pool.
 */
#include "game/events/season_battle/SeasonCarGunCtrl.h"

#include "engine/Engine.h"
#include "engine/render/MeshRenderer.h"
#include "game/events/season_battle/SeasonLevelGameManager.h"
#include "game/shared/sound/QzSoundSystem.h"

using namespace engine;
using QzMatch3::ItemColor;

REGISTER(SeasonCarGunCtrl)
REGISTER(SeasonBulletCtrl)

void SeasonCarGunCtrl::AddBullet(BulletType bullet) {
    // Blue is never fired. It only sets a flag, so several blue ones in a turn make a single
    // evasion.
    if (bullet.bulletColor == ItemColor::Blue)
        haveBlueBullet = true;
    else
        bulletQueue.push_back(bullet);
    if (!shooting_) shooting_ = Start(Shoot());
}

/// As long as the board moves, more may come.
Routine SeasonCarGunCtrl::Shoot() {
    SeasonLevelGameManager& duel = *SeasonLevelGameManager::Instance();
    while (true) {
        if (!bulletQueue.empty()) {
            const BulletType bullet = bulletQueue.front();
            bulletQueue.pop_front();
            if (bullet.bulletColor == ItemColor::Red || bullet.bulletColor == ItemColor::Yellow) {
                bulletPoolManager->GetFromPool()->Get<SeasonBulletCtrl>()->Init(bullet);
                fxPoolManager->GetFromPool();
                QzSoundSystem::Play({SFXType::Hit, QzSoundSystem::anyVariation});
                co_await Seconds(0.3f);
            }
        }
        // Checked after the wait, because bullets may have been loaded meanwhile.
        if (bulletQueue.empty() && duel.IsBoardSettled()) break;
        co_await NextFrame();
    }
    // The evasion comes after the last shot, and not at all once the duel has ended.
    if (haveBlueBullet && !duel.gameEnd) duel.playerCarCtrl->SlowDown();
    co_await Seconds(0.5f);
    haveBlueBullet = false;
    ClearBulletQueue();
}

void SeasonBulletCtrl::Init(const BulletType& bullet) {
    // A pooled bullet still has the look and damage of its last flight, so both are set anew.
    GetInChildren<MeshRenderer>()->material = bullet.bulletColor == ItemColor::Red ? red : yellow;
    damage = bullet.damage;
}

void SeasonBulletCtrl::Update() {
    GetObject().SetLocalPosition(GetObject().LocalPosition() - Vec3(speed * Time::Delta(), 0, 0));
}

void SeasonBulletCtrl::OnCollisionEnter(Solid& other) {
    // Touching the ground does not end the flight. Whatever else it meets does, but only the
    // enemy's layer takes damage.
    if (IsOnLayer(other, "Ground")) return;
    const Ref<SeasonLevelGameManager> duel = SeasonLevelGameManager::Instance();
    if (IsOnLayer(other, "EnemyImpact")) duel->enemyCarCtrl->BeHit(damage);
    duel->seasonCarGunCtrl->bulletPoolManager->ReturnPool(GetObject());
}
