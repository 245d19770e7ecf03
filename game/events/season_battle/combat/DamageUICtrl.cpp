/*
 * Takes a label from the pool, sets it on the canvas over the object that was hit, and lets it
 * animate itself back into that pool.
 */
#include "game/events/season_battle/combat/DamageUICtrl.h"

#include "engine/Engine.h"
#include "engine/ui/Interface.h"
#include "engine/ui/Label.h"

using namespace engine;

REGISTER(DamageUICtrl)
REGISTER(DamageEffect)

void DamageUICtrl::ShowDamageText(const Object& trans, int damage) {
    const Ref<Object> text = damageTextPoolManager->GetFromPool();
    text->SetLocalPosition({Interface::ToLocal(*canvasRectTransform, Vec2(mainCam->ToScreen(trans.Position()))), 0});
    text->Get<Label>()->text = std::to_string(damage);
    text->Get<DamageEffect>()->Show();
}

void DamageEffect::Show() {
    // Read after the text has been placed: from y 100 it climbs to 300 in 0.2 s and settles at 270
    // by 0.3 s, drifting sideways all the while.
    const Vec3 from = GetObject().LocalPosition();
    Tween::Sequence()
        .Append(Tween::MoveLocalY(this, from.y + 200).Over(0.2f))
        .Append(Tween::MoveLocalY(this, from.y + 170).Over(0.1f))
        .Insert(0, Tween::MoveLocalX(this, from.x + float(Random::Effects().Range(-50, 50))).Over(0.3f))
        .With(Ref<Managed>(this))
        .OnComplete([this] { GetInParents<DesertCar::PoolManager>()->ReturnPool(GetObject()); });
}
