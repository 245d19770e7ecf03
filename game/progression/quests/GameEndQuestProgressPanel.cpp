/*
 * Plays what a level brought to the quest as one sequence: the amount flies to the target picture,
 * the view grows, and the panel closes itself. Without unsettled progress it closes at once. A tap
 * can close it only after the growth, because the button gets its handler that late in the
 * sequence.
 */
#include "game/progression/quests/GameEndQuestProgressPanel.h"

#include "game/framework/core/GameModule.h"
#include "game/progression/quests/QuestManager.h"
#include "game/shared/sound/QzSoundSystem.h"

using namespace engine;

REGISTER(GameEndQuestProgressPanel)

namespace {
QuestManager& Quests() { return *GameModule::QuestManager.Get(); }
}  // namespace

void GameEndQuestProgressPanel::OnOpen(const PanelData&) {
    if (!Quests().HasUnsettledProgress()) return ClosePanel();
    PlayAnim(Quests().GetCurrentPart(), Quests().GetCompleteQuestIds());
}

void GameEndQuestProgressPanel::OnClose() {
    // The sequence's callbacks use this panel, so they must not run on after closing. The handler
    // goes too, or the next opening could be tapped away from the start.
    playing_.Kill();
    button->onClick.Clear();
    CommonPanelBase::OnClose();
}

Tween GameEndQuestProgressPanel::PlayAnim(float curProgress, const std::vector<int32_t>& ids) {
    collectImg->sprite = Quests().GetQusetIcon();
    targetNum->text = std::to_string(Quests().GetLastMatchProgress());
    // The last flight left it hidden at the target.
    targetCollect->SetAnchoredPosition(start_);
    targetCollect->SetActive(true);
    // The picture has another parent, so its position is turned into the space in which
    // targetCollect moves.
    const Vec3 target = targetCollect->Parent()->ToLocal(view->targetImg->Position());

    playing_.Kill();
    playing_ = Tween::Sequence()
                   .Append(Tween::Scale(targetCollect, 1.15f).Over(0.2f).Ease(Ease::OutQuad))
                   .Append(Tween::Scale(targetCollect, 1).Over(0.2f).Ease(Ease::InQuad))
                   .Interval(0.2f)
                   .Call([] { QzSoundSystem::Play(SFXType::GoalFly); })
                   .Append(Tween::Jump(targetCollect, target, -80, 1, true).Over(0.5f).Ease(Ease::OutQuad))
                   .Call([this] { targetCollect->SetActive(false); });
    // Adds to the same sequence, so the growth waits for the flight and the closing waits for the
    // growth.
    view->AppendGrowth(playing_, curProgress, ids);
    playing_.Call([this] { button->onClick.Add(this, &GameEndQuestProgressPanel::ClosePanel); })
        .Interval(0.5f)
        .OnComplete([this] { ClosePanel(); });
    return playing_;
}

PanelData GameEndQuestProgressPanel::SampleData() {
    Quests().SetIsStart(true);
    Quests().AddProgress(47);
    // Handled at once, which settles the 47 added above into the model, so the panel has something
    // to show.
    GameModule::Event->FireNow(QuestEventArgs::Create(std::make_shared<QuestCollectData>()));
    return {};
}
