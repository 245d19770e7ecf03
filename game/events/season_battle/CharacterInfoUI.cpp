/*
 * Shows one side of the duel: a driver's picture and name, and a health bar that follows the car's
 * health event.
 */
#include "game/events/season_battle/CharacterInfoUI.h"

#include "engine/Engine.h"
#include "game/events/season_battle/SeasonLevelGameManager.h"
#include "game/garage/cars/CarsDB.h"

using namespace engine;

REGISTER(CharacterInfoUI)

void CharacterInfoUI::Init() {
    CarsDB& cars = *CarsDB::instance();
    const CarsDB::Car* shown = isEnemy ? cars.GetRandomCar() : cars.Active();
    if (isEnemy && shown == cars.Active()) shown = cars.OtherCar(shown);  // nobody fights himself
    characterImage->sprite = shown->smallCharacterSprite;
    characterName->SetKey(std::string(NameOf(shown->character)));

    const SeasonLevelGameManager& duel = *SeasonLevelGameManager::Instance();
    SeasonCarCtrl& car = isEnemy ? static_cast<SeasonCarCtrl&>(*duel.enemyCarCtrl) : *duel.playerCarCtrl;
    // The event only reports changes, so the bar is also set once by hand with the health of the
    // moment.
    car.OnHealthChanged.Add(this, &CharacterInfoUI::UpdateHealthUI);
    UpdateHealthUI(float(car.CurrentHealth()));
}

void CharacterInfoUI::UpdateHealthUI(float hp) {
    // Health can fall below zero on the last hit; -5 gives an empty bar, 30 of 100 gives 0.3.
    const float fill = std::max(hp, 0.f) / SeasonCarCtrl::maxHealth;
    if (fill > hpFill->fillAmount)
        Tween::Sequence().Append(Tween::Scale(hpFill, 1.1f).Over(0.1f)).Append(Tween::Scale(hpFill, 1).Over(0.1f));
    // The old tween has to stop, or two would write the same bar. The new one sets out from the
    // fill now on screen.
    filling_.Kill();
    filling_ = Tween::Value(hpFill->fillAmount, fill, [this](float value) { hpFill->fillAmount = value; })
                   .Over(0.1f)
                   .With(Ref<Managed>(this));
}
