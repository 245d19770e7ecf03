/*
 * Lets the player pick a look and one of its colours, with pooled buttons that are set up anew at
 * each Show. Show stores the parameters, lays out the row of looks and calls SetVariant, which
 * fills the row of colours for the chosen look. A tap goes from OnClick to the panel, which writes
 * the choice to the group, refreshes the car, tells the caller and then raises an event by which
 * the buttons redraw their marks. Buttons stay subscribed to these events until Forget runs.
 */
#include "game/garage/tools/CarVariationPanel.h"

#include "game/garage/cars/CarScene.h"
#include "game/garage/model/CarModel.h"
#include "game/garage/tools/CarWorkbench.h"
#include "game/shared/input/InputHandler.h"
#include "game/shared/QzUtil.h"
#include "game/shared/sound/QzSoundSystem.h"

REGISTER(CarVariationPanel)
REGISTER(CarVariationButton)

using namespace engine;

// --- the buttons ---

void CarVariationButton::Init(std::function<void(CarVariationButton&)> selected, int colorIndex, Color color,
                              CarVariationPanel& panel, bool isSelected) {
    // A pooled button may still be bound from its last use; without this it would be subscribed
    // twice.
    Forget();
    IsColorBtn = true;
    onSelected = std::move(selected);
    presetColorIndex = colorIndex;
    variationPanel = &panel;
    image->color = color;
    QzUtil::Hide(topImage);
    panel.OnChangeColorClick.Add(this, &CarVariationButton::OnOtherColorClick);
    // Draws the first mark the way a later click does: null equals no button, so an unselected one
    // gets the plain edge.
    OnOtherColorClick(isSelected ? this : nullptr);
}

void CarVariationButton::Init(CarVariationPanel& panel, int index, const Variation& variation, bool isSelected) {
    Forget();
    IsColorBtn = false;
    variationPanel = &panel;
    variationIndex = index;
    QzUtil::SetActive(topImage, bool(variation.itemSprite));
    topImage->sprite = variation.itemSprite;
    topImage->color = variation.uiSpriteColor;
    panel.OnChangeVariationClick.Add(this, &CarVariationButton::OnOtherVariationClick);
    OnOtherVariationClick(isSelected ? this : nullptr);
}

void CarVariationButton::OnOtherColorClick(CarVariationButton* button) {
    gunImage->sprite = button == this ? ColorSelected : ColorUnselected;
}

void CarVariationButton::OnOtherVariationClick(CarVariationButton* button) {
    image->sprite = button == this ? VariationSelected : VariationUnselected;
}

void CarVariationButton::OnClick() {
    QzSoundSystem::Play(SFXType::Flip);
    // A look reports straight to the panel, as its Init leaves onSelected empty; a colour goes
    // through the function it was given.
    if (variationPanel && !IsColorBtn) variationPanel->ButtonCallback_OnChange(*this);
    // Calls a copy, because the callee may lead to Forget, which would empty the function while it
    // runs.
    if (const auto selected = onSelected) selected(*this);
}

/// Behind another screen it stays what it is.
void CarVariationButton::OnDisable() {
    if (!GetObject().IsActiveSelf()) Forget();
}

void CarVariationButton::Forget() {
    if (variationPanel) {
        variationPanel->OnChangeColorClick.RemoveAll(this);
        variationPanel->OnChangeVariationClick.RemoveAll(this);
    }
    variationPanel = nullptr;
    onSelected = {};
}

// --- the panel ---

void CarVariationPanel::InitParams::CallOnClosed(CarVariationPanel& panel) const {
    // The copy matters: Show assigns initParams, and that would replace the function in the middle
    // of its own call.
    if (const auto call = onClosed) call(panel);  // which may show the panel anew
}

void CarVariationPanel::InitParams::CallOnChange(CarVariationPanel& panel) const {
    if (onChange) onChange(panel);
}

void CarVariationPanel::Show(const InitParams& params) {
    // Must come before the assignment, while initParams still names the input handler that was
    // subscribed to.
    OnDisable();
    initParams = params;
    const auto& group = variantGroup();
    isVariationChanged = false;
    variationIndexAtStart = selectedVariation = group.Offered(group.selectedVariationIndex());
    QzUtil::SetActive(backgroundClickArea, params.showBackground);
    SetActive(true);
    // Called by hand for a panel that was already active when Show began; OnEnable unsubscribes
    // first, so running twice does no harm.
    OnEnable();

    buttonPool.Clear();
    // Centres the row around zero: three looks give a middle of 1, so they stand at -step, 0 and
    // +step. With buttons 100 wide and a padding of 10 the step is 110 and the row is 320 wide, as
    // no padding follows the last one.
    const float step = buttonPool.prefab->Size().x + buttonPadding, middle = float(group.variations.size() - 1) / 2;
    if (const Ref<Object>& row = buttonPool.parent)  // the plate around it is as wide as what is offered
        row->SetSize({step * float(group.variations.size()) - buttonPadding, row->Size().y});
    for (int i = 0; i < int(group.variations.size()); ++i) {
        const auto button = buttonPool.Next<CarVariationButton>();
        button->GetObject().SetLocalPosition({(float(i) - middle) * step, 0, 0});
        button->Init(*this, i, group.variations[size_t(i)], i == selectedVariation);
    }
    buttonPool.HideNotUsed();
    SetVariant(group.VariationAt(selectedVariation));
}

void CarVariationPanel::SetVariant(const CarVariationButton::Variation* variation) {
    const ChangeColor* colors = variation ? variation->Colors() : nullptr;
    QzUtil::SetActive(variationPanel, colors);
    if (!colors) return;
    variationButtonPool.Clear();
    // Compared by address below, so that two presets of equal colour are not both marked.
    const auto* chosen = &colors->GetPresetColor(variantGroup().selectedColorIndex(selectedVariation));
    for (int i = 0; i < int(colors->presetColors.size()); ++i) {
        const auto& preset = colors->GetPresetColor(i);
        variationButtonPool.Next<CarVariationButton>()->Init([this](CarVariationButton& it) { Color_OnChange(it); }, i,
                                                             preset.color, *this, &preset == chosen);
    }
    variationButtonPool.HideNotUsed();
}

void CarVariationPanel::ButtonCallback_OnChange(CarVariationButton& button) {
    // Has to be set before SetVariant, which looks up the chosen colour by selectedVariation.
    selectedVariation = button.variationIndex;
    variantGroup().SetSelectedVariationIndex(selectedVariation);
    SetVariant(variantGroup().VariationAt(selectedVariation));
    Changed();
    OnChangeVariationClick(&button);
}

void CarVariationPanel::Color_OnChange(CarVariationButton& button) {
    // A tap on the colour already chosen ends here, with no refresh, no call and no event; a
    // repeated tap on a look does run through.
    if (variantGroup().selectedColorIndex(selectedVariation) == button.presetColorIndex) return;
    variantGroup().SetSelectedColorIndex(selectedVariation, button.presetColorIndex);
    Changed();
    OnChangeColorClick(&button);
}

void CarVariationPanel::Changed() {
    // The car is refreshed before the caller hears of it, so onChange finds the new look already
    // in place.
    initParams.screen->scene()->carModel->RefreshVariations();
    initParams.CallOnChange(*this);
    isVariationChanged = true;
}

void CarVariationPanel::OnBackgroundClick() {
    // Hidden before the call, because onClosed may show the panel again and hiding it afterwards
    // would undo that.
    SetActive(false);
    initParams.CallOnClosed(*this);
}

void CarVariationPanel::OnEnable() {
    // Drops an earlier subscription, so that one tap cannot close the panel twice.
    OnDisable();
    if (initParams.inputHandler) initParams.inputHandler->onClick.Add(this, &CarVariationPanel::OnInputHandlerClick);
}

void CarVariationPanel::OnDisable() {
    if (initParams.inputHandler) initParams.inputHandler->onClick.Remove(this, &CarVariationPanel::OnInputHandlerClick);
}
