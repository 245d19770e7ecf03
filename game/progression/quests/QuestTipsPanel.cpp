#include "game/progression/quests/QuestTipsPanel.h"

#include "game/framework/core/GameModule.h"
#include "game/framework/ui/UIManager.h"
#include "game/garage/AssembleCarScreen.h"
#include "game/garage/guides/GuideManager.h"
#include "game/progression/quests/QuestManager.h"

using namespace engine;

REGISTER(QuestTipsPanel)

namespace {
constexpr float secondsToRead = 3;

void MarkGuideSeen() { GuideManager::Once(&GuideModel::IsOpenQuestGuide); }
QuestManager& Quests() { return *GameModule::QuestManager.Get(); }
}  // namespace

void QuestTipsPanel::OnInit(const PanelData& userData) {
    TipPopup::OnInit(userData);
    startBtn->onClick.Add(this, &QuestTipsPanel::OnClickPlayBtn);
    Quests().changed.Add(this, [this] {  // perhaps it is another group now
        if (IsOpened) ShowGroup();
    });
}

void QuestTipsPanel::Open(const PanelData& userData) {
    TipPopup::Open(userData);
    ShowGroup();
    if (GuideManager::Model().IsOpenQuestGuide) return;
    onAnimationFinish.Clear();
    onAnimationFinish.Add(this, [this] { Start(PointAtStart()); });
}

void QuestTipsPanel::ShowGroup() {
    view->RefreshAll();
    descText->SetKey(Quests().GetDesc());
}

/// The guide dims the panel, so the player reads it first.
Routine QuestTipsPanel::PointAtStart() {
    co_await Seconds(secondsToRead);
    if (!IsOpened) co_return;
    GuideManager::Instance()->AddGuide(GuideData(startBtn, MarkGuideSeen, false, {}, false));
    GuideManager::Instance()->ShowGuide(0, {}, {120, -16, 0}, false);  // the hand keeps off the word
}

void QuestTipsPanel::OnClickPlayBtn() {
    MarkGuideSeen();
    ClosePanel();
}

void QuestTipsPanel::OnClose() {
    TipPopup::OnClose();
    Quests().SetIsStart(true);
    GameModule::UI->OpenPanel(UIType::QuestPanel);  // now, so that nothing else comes between
    if (const auto garage = AssembleCarScreen::Instance()) garage->RefreshQuestProgress();
}
