#pragma once
#include "engine/core/Routine.h"
#include "game/garage/CompletionDialog.h"

class AssembleCarScreen;
class CarModelPart;
class CarVisualItemButton;

/// Sells parts for stars and lets the player fit them, until the car is finished. It stands beside AssembleCarScreen.
class PartFitting : public engine::Component {
    FIELDS(PartFitting, engine::Component, confettiParticle, ButtonCallback_Tasks, FastFix)
public:
    using Task = CompletionDialog::InitArguments::Task;

    bool isFastFixInEditor = false;                     // for developers: parts are on the car at once
    std::string confettiParticle = "effects/Confetti";  // a layout

    static engine::Ref<PartFitting> Instance();

    // --- buying (PartPurchase.cpp) ---
    /// The parts that can be bought now.
    std::vector<Task> BuildableTasks() const;
    void ButtonCallback_Tasks();
    void OnTaskSelected(const Task& task);
    void IntantTaskSelect(const Task& task);
    void OnTaskDialogClosed();

    // --- fitting ---
    void FastFix(bool on) { isFastFixInEditor = on; }
    void ShowConfettiParticle();
    /// The last part is on: tells of the finished car, and leads to its show.
    engine::Routine ShowSummary();
    /// The finished car was looked at: its show begins.
    void OpenShowCarScene();
    void OnCompleteRoom();

    bool IsWorking() const { return purchase_ || !animationEnumerator.IsDone(); }
    /// The car goes.
    void Stop();

    void Update() override { animationEnumerator.Step(); }
    void OnDisable() override { engine::Destroy(confetti_); }  // it would burst anew when the screen comes back

    // --- the game itself calls none of these ---
    // A part for one star, from a CarVisualItemButton.
    void VisualItemCallback_OnBuyItemPressed(CarVisualItemButton& button);
    void ConfirmPurchasePanelCallback_OnConfirm(const engine::Ref<CarModelPart>& part);
    void ConfirmPurchasePanelCallback_OnClosed();

private:
    AssembleCarScreen& Home() const;

    engine::Routine IeOnTaskSelected(Task task, bool bPop);
    void Pay(const engine::Ref<CarModelPart>& part, int price);
    void OnNoMoney();
    engine::Routine NoMoneyGuide();
    void CheckCarFixTutorial();
    engine::Routine ShowNewPart(engine::Ref<CarModelPart> part);
    engine::Routine Fit(engine::Ref<CarModelPart> part);
    engine::Routine ShowCarSpray(engine::Ref<CarModelPart> part);
    void GoOnStage();

    engine::Routine animationEnumerator;
    engine::Ref<engine::RunningRoutine> purchase_;
    engine::Ref<engine::Object> confetti_;
};
