/*
 * Holds helpers that the screens of a stage share: showing and closing through the navigation
 * history, questions about the flow and the win streak, and the base of the dialogs. Each helper
 * copes with a missing manager, flow or streak by a plain fallback instead of failing. In
 * StageDialog the shop offers are first prepared and hidden by InitExposure, then brought in late
 * by ShowExposureSoon and put away by HideExposure. The tween exposure_ links the last two, as it
 * holds the showing that is still to come.
 */
#include "game/match3_classic/screen/StageScreens.h"

#include "engine/ui/Label.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/language/Translate.h"
#include "game/framework/procedure/LevelProcedures.h"
#include "game/framework/procedure/MainProcedures.h"
#include "game/framework/ui/AnimationUtility.h"
#include "game/match3_classic/model/Match3Settings.h"
#include "game/Match3Core/levels/GlobalVariables.h"
#include "game/shared/QzUtil.h"
#include "game/store/legacy/CurrencyPurchaseDialog.h"

namespace QzMatch3 {

using namespace engine;

namespace {
constexpr float kExposureDelay = 0.4f;

auto PlaceInHistory(NavigationManager& navigation, const Component& screen) {
    // Compares addresses of objects, so it finds this very screen and not one of the same kind;
    // the end of the history means that it is not there.
    return std::ranges::find_if(navigation.history,
                                [&](const auto& one) { return one.gameObject == &screen.GetObject(); });
}

ProcedureBase* CurrentProcedure() {
    // Null when there is no flow. The dynamic_casts below turn null into null, so the questions
    // about the flow then answer false.
    const ProcedureFsm* flow = GameModule::Fsm ? GameModule::Fsm->GetFsm<ProcedureManager>() : nullptr;
    return flow ? flow->CurrentState() : nullptr;
}
}  // namespace

void PushScreen(const Component& screen, bool isModal) {
    const Ref<NavigationManager> navigation = NavigationManager::instance();
    // A screen already in the history is only activated again, so it never gets a second entry
    // from here.
    if (navigation && PlaceInHistory(*navigation, screen) == navigation->history.end())
        navigation->Push(Ref<Object>(&screen.GetObject()), isModal);
    else
        screen.SetActive(true);
}

void PopScreen(const Component& screen) {
    if (const Ref<NavigationManager> navigation = NavigationManager::instance()) {
        const auto place = PlaceInHistory(*navigation, screen);
        // Only the last entry may be popped, since Pop would otherwise close the screen above. One
        // further down is cut out of the history and then deactivated by hand.
        if (place != navigation->history.end() && place + 1 == navigation->history.end()) return navigation->Pop(true);
        if (place != navigation->history.end()) navigation->history.erase(place);
    }
    if (screen.IsAlive()) screen.SetActive(false);
}

bool IsStageOfFlow() {
    const ProcedureBase* now = CurrentProcedure();
    return dynamic_cast<const ProcedureMatch*>(now) || dynamic_cast<const ProcedureSettle*>(now) ||
           dynamic_cast<const ProcedureWin*>(now);
}
bool IsSceneChanging() { return dynamic_cast<ProcedureChangeScene*>(CurrentProcedure()); }

Match3Core::WinStreak* UnlockedStreak() {
    Match3Core::WinStreak* streak = Single<Match3Core::GlobalVariables>()->winStreak;
    // A streak that is still locked counts as none, so StreakCount() gives 0 for it. ResetStreak()
    // does not ask and resets a locked one too.
    return streak && streak->IsUnlocked() ? streak : nullptr;
}
int StreakCount() { return UnlockedStreak() ? UnlockedStreak()->Count() : 0; }
void ResetStreak() {
    if (auto* streak = Single<Match3Core::GlobalVariables>()->winStreak) streak->Reset();
}

std::string Translated(const std::string& key, int64_t number) {
    std::string text = Translate(key);
    // Replaces the first {0} only, three characters long: "Level {0}" with 7 becomes "Level 7". A
    // text without it stays unchanged.
    if (const size_t at = text.find("{0}"); at != text.npos) text.replace(at, 3, std::to_string(number));
    return text;
}

Ref<Sprite> DisplaySprite(ChipType chipType, ItemColor itemColor) {
    const ChipDisplaySettings* display = Match3Settings::instance().GetChipDisplaySettings(chipType, itemColor);
    return display ? display->displaySprite : nullptr;
}

// --- dialogs ---

void StageDialog::PopUp() const {
    if (rect) AnimationUtility::PopupInWithScale(rect);
}

void StageDialog::InitExposure(ShopExposurePanelType type, std::function<void()> backAction) const {
    if (!shopExposurePanel) return;
    shopExposurePanel->Init(type, std::move(backAction));
    shopExposurePanel->SetActive(false);
}

bool StageDialog::HasExposure() const { return shopExposurePanel && shopExposurePanel->NeedShow(); }

void StageDialog::ShowInExposure(const std::vector<Ref<Object>>& pages) const {
    std::vector<std::pair<int, Ref<Object>>> numbered;
    // The place in the list serves as the id, so the first page is 0.
    for (const Ref<Object>& page : pages) numbered.emplace_back(int(numbered.size()), page);
    if (shopExposurePanel) shopExposurePanel->SetNeedshowItemIdsAndItemsDic(numbered);
}

void StageDialog::ShowExposureSoon() {
    const auto show = [this] {
        // The dialog may have been closed during the delay, and the offers must not appear without
        // it.
        if (!IsActive()) return;
        QzUtil::Show(shopExposurePanel);
        if (animator) animator->Play("ExposureInAnimation");
    };
    // Ends a showing that is still pending, so that repeated calls start the wait again and show
    // the offers once.
    exposure_.Kill();
    exposure_ = Tween::Sequence().Interval(kExposureDelay).Call(show).RealTime().With(Ref<Managed>(this));
}

void StageDialog::HideExposure() {
    // Must come along with the hiding, or a pending showing would bring the panel back.
    exposure_.Kill();
    QzUtil::Hide(shopExposurePanel);
}

void StageDialog::OpenCoinStore() { CurrencyPurchaseDialog::OpenCoinStore(); }

}  // namespace QzMatch3
