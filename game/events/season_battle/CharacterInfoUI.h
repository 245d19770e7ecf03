#pragma once
#include "engine/core/Tween.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

/// Who drives a car of the duel, and how much it still takes.
class CharacterInfoUI : public engine::Component {
    FIELDS(CharacterInfoUI, engine::Component, characterImage, characterName, bulletsNumText, hpFill, isEnemy,
           SetBulletsCount)
public:
    engine::Ref<engine::Image> characterImage, hpFill;
    engine::Ref<engine::Label> characterName, bulletsNumText;
    bool isEnemy = false;

    void Init();
    void UpdateHealthUI(float hp);
    void SetBulletsCount(int count) { bulletsNumText->text = std::to_string(count); }

    void Begin() override { Init(); }

private:
    engine::Tween filling_;
};
