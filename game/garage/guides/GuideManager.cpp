/*
 * Shows queued guides one at a time by lighting a control and waiting for its press. A run started
 * by ShowGuide takes guides off the shared queue and hands each to Show, which raises or closes
 * the single mask as the control is uncovered or covered. IsPlaying tells that a highlight is up
 * and falls when the mask reports closed; isTaken_ covers the whole time a run holds a guide, even
 * while its highlight is down.
 */
#include "game/garage/guides/GuideManager.h"

#include "engine/core/Layout.h"
#include "engine/core/Tween.h"
#include "game/framework/ui/MaskPanel.h"
#include "game/garage/guides/GuideMask.h"
#include "game/garage/guides/Highlight.h"
#include "game/persistence/savemodel/GameModelManager.h"
#include "game/shared/QzUtil.h"

using namespace engine;

GuideModel& GuideManager::Model() { return SavedPart(&GameModel::guideModel); }
void GuideManager::SaveData() { GameModelManager::Save(); }

// The exchange sets the flag and returns its old value, so only the first call saves.
bool GuideManager::Once(bool GuideModel::* guide) {
    if (std::exchange(Model().*guide, true)) return false;
    SaveData();
    return true;
}

// Built on first use. The text and character exist only after this has run.
GuideMask& GuideManager::Mask() {
    if (guideMask) return *guideMask;
    const Ref<Object> overlay = MakeFromLayout("tools/Guide", &GetObject());
    guideMask = overlay->GetInChildren<GuideMask>(true);
    guideText = overlay->FindBelow("TipText")->Get<Label>();
    characterImage = overlay->FindBelow("Role");
    guideMask->closed.Add(this, [this] { IsPlaying = false; });
    guideMask->Init();
    return *guideMask;
}

void GuideManager::ShowGuide(const Ref<Button>& button, Action action, bool needTransform, bool isPlayDoAnim,
                             Vec3 fingerOffset, bool isInverseTransformPoint) {
    // The flag is set after Play, so a close reported during Play cannot leave it false.
    Mask().Play(button, std::move(action), needTransform, isPlayDoAnim, fingerOffset, isInverseTransformPoint);
    IsPlaying = true;
}

void GuideManager::ShowGuide(const Ref<Toggle>& toggle, Action action, bool needTransform) {
    Mask().Play(toggle, std::move(action), needTransform);
    IsPlaying = true;
}

// The guide joins the shared queue, so a run already at work may show it before this delay is
// over.
void GuideManager::ShowGuide(GuideData guideData, float delay) {
    AddGuide(std::move(guideData));
    ShowGuide(delay, {}, Vec3(0), true);
}

void GuideManager::ShowGuide(float delay, Action showAction, Vec3 fingerOffset, bool isInverseTransformPoint) {
    Start([=, this]() -> Routine {
        co_await Seconds(delay);
        QzUtil::Call(showAction);
        while (!guideQueue.empty()) {
            co_await Until([this] { return !IsPlaying && !isTaken_; });  // there is one mask for all runs
            // Another run may have emptied the queue during the wait.
            if (guideQueue.empty()) break;
            GuideData guide = std::move(guideQueue.front());
            guideQueue.pop_front();
            isTaken_ = true;
            co_await Show(std::move(guide), fingerOffset, isInverseTransformPoint);
            isTaken_ = false;
        }
    });
}

/// While a window covers the control the mask steps aside, for nobody could close that window through it.
Routine GuideManager::Show(GuideData guide, Vec3 fingerOffset, bool isInverseTransformPoint) {
    // Shared, because the mask may keep the action longer than this routine lives.
    const auto isPressed = std::make_shared<bool>(false);
    const Action action = [isPressed, callback = guide.Callback] {
        *isPressed = true;
        QzUtil::Call(callback);
    };
    for (Highlight::ControlWatch watch(guide.control()); !*isPressed && !watch.IsLost(); co_await NextFrame()) {
        if (MaskPanel::IsShown() || (IsPlaying && guideMask->Back->IsActive())) continue;
        // Nothing to do when the control is in front and lit, or covered and dark. Covered but lit
        // closes the mask; in front but dark shows the guide, again if need be.
        if (watch.IsInFront() == IsPlaying) continue;
        if (IsPlaying) {
            guideMask->Close();
            continue;
        }
        if (guide.Button)
            ShowGuide(guide.Button, action, guide.NeedTransform, guide.IsPlayDoAnim, fingerOffset,
                      isInverseTransformPoint);
        else
            ShowGuide(guide.Toggle, action, guide.NeedTransform);
        ShowText(guide.GuideText);
    }
    // Reached with the highlight still up when the control was lost before a press.
    if (IsPlaying && !*isPressed) guideMask->Close();
}

/// In the half of the screen that the control leaves free.
void GuideManager::ShowText(const std::string& key) {
    // The label comes from Mask, so a highlight must have been shown first.
    Object* card = guideText->GetObject().Parent();
    card->SetActive(!key.empty());
    characterImage->SetActive(!key.empty());
    if (key.empty()) return;
    guideText->SetKey(key);
    // A hole at y 200 puts the card at -330, one at y -50 puts it at 330.
    card->SetAnchoredPosition({0, guideMask->Hole().Center().y > 0 ? -330 : 330});
    card->SetLocalScale(0.6f);
    Tween::Scale(card, 1).Over(0.3f).Ease(Ease::OutBack);
}
