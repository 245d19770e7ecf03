#include "game/garage/tools/CarVariationPanel.h"

#include "game/garage/model/CarModel.h"
#include "game/garage/tools/CarWorkbench.h"
#include "game/shared/QzUtil.h"
#include "game/shared/sound/QzSoundSystem.h"

REGISTER(CarVariationPanel)
REGISTER(CarVariationButton)

using namespace engine;

void CarVariationButton::Init(Color color, const Ref<Sprite>& item, bool isSelected, std::function<void()> click) {
    image->color = color;
    QzUtil::SetActive(topImage, bool(item));
    if (item) topImage->sprite = item;
    QzUtil::SetActive(selected, isSelected);
    onClick = std::move(click);
}

void CarVariationButton::OnClick() {
    QzSoundSystem::Play(SFXType::Flip);
    const auto click = onClick;  // which may give this button another meaning
    click();
}

void CarVariationPanel::Show(const InitParams& params) {
    initParams_ = params;
    workbench->inputHandler->onClick.Remove(this, &CarVariationPanel::CloseAt);
    workbench->inputHandler->onClick.Add(this, &CarVariationPanel::CloseAt);
    ShowChoices();
    SetActive(true);
}

void CarVariationPanel::ShowChoices() {
    const auto& group = initParams_.variantGroup;
    const auto* chosen = group.Selected();
    buttonPool.Clear();
    for (size_t i = 0; i < group.variations.size(); ++i) {
        const auto& variation = group.variations[i];
        buttonPool.Next<CarVariationButton>()->Init(variation.uiSpriteColor, variation.itemSprite, chosen == &variation,
                                                    [this, i] {
                                                        initParams_.variantGroup.SetSelectedVariationIndex(int(i));
                                                        Changed();
                                                    });
    }
    buttonPool.HideNotUsed();
    QzUtil::SetActive(buttonPool.parent, group.variations.size() > 1);  // else there are only colours to choose

    const auto* colors = chosen ? &chosen->changeColor.presetColors : nullptr;
    QzUtil::SetActive(variationPanel, colors && !colors->empty());
    variationButtonPool.Clear();
    for (size_t i = 0; colors && i < colors->size(); ++i) {
        const int variation = int(chosen - group.variations.data());
        const bool isSelected = group.selectedColorIndex(variation) == int(i);
        variationButtonPool.Next<CarVariationButton>()->Init(
            (*colors)[i].color, nullptr, isSelected, [this, variation, i, isSelected] {
                if (isSelected) return;
                initParams_.variantGroup.SetSelectedColorIndex(variation, int(i));
                Changed();
            });
    }
    variationButtonPool.HideNotUsed();
}

void CarVariationPanel::Changed() {
    workbench->car->RefreshVisibilityOnParts();
    ShowChoices();
    QzUtil::Call(initParams_.onChange);
}

void CarVariationPanel::OnBackgroundClick() {
    SetActive(false);
    QzUtil::Call(initParams_.onClosed);
}

void CarVariationPanel::OnDisable() {
    if (workbench && workbench->inputHandler)
        workbench->inputHandler->onClick.Remove(this, &CarVariationPanel::CloseAt);
}
