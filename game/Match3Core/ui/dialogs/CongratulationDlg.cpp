#include "game/Match3Core/ui/dialogs/CongratulationDlg.h"

#include "engine/input/Input.h"
#include "game/Match3Core/element/MatchTypeTool.h"
#include "game/Match3Core/levels/GeneralConfig.h"
#include "game/Match3Core/levels/PlayGameData.h"
#include "game/Match3Core/levels/TestConfig.h"
#include "game/Match3Core/runtime/DebugUtils.h"
#include "game/Match3Core/runtime/Match3Logic.h"
#include "game/Match3Core/runtime/Rules.h"
#include "game/Match3Core/ui/DialogManagerTemp.h"
#include "game/Match3Core/ui/UIMainGamePanel.h"

namespace Match3Core {

REGISTER(CongratulationDlg)
REGISTER(TargetNoitceItem)
REGISTER(TargetNoticeDlg)

using engine::Ease;
using engine::Ref;
using engine::Routine;
using engine::Single;
using engine::Tween;

namespace {
constexpr float slide = 0.7f, popIn = 0.58f;
constexpr float skipAfter = 2.5f;  // seconds of the show before it can be skipped
}  // namespace

void SlidingBanner::Awake() { pos = BG->AnchoredPosition(); }

Tween SlidingBanner::SlideIn() {
    BaseDialog::Show(PanelData());
    isCanCheck = false;
    Tween::KillAll(BG);
    BG->SetAnchoredPosition(pos);
    return Tween::MoveAnchored(BG, {0, 0}).Over(slide).Ease(Ease::OutBack);
}

void SlidingBanner::CloseAfter(float seconds) {
    Start([this, seconds]() -> Routine {
        co_await engine::Seconds(seconds);
        Close(true);
    });
}

bool SlidingBanner::IsTapped() const { return engine::Input::IsPressed(); }

void SlidingBanner::Update() {
    if (IsTapped()) PressEsc();
}

void SlidingBanner::PressEsc() {
    if (isCanCheck) Close(true);
}

void SlidingBanner::Close(bool isAnim) {
    if (!isOpenning) return;
    isCanCheck = false;
    StopRoutines();
    Tween::KillAll(BG);
    const auto finish = [this, isAnim] {
        DialogManagerTemp::Instance()->CloseDialog(type);
        Gone(isAnim);
    };
    if (isAnim) {
        Tween::MoveAnchored(BG, pos).Over(slide).Ease(Ease::InBack).OnComplete(finish);
    } else {
        BG->SetAnchoredPosition(pos);
        finish();
    }
}

// --- the goals are met ---

void CongratulationDlg::Show(const PanelData&) {
    PlayScreenSound("congratulations");
    const Ref<UIMainGamePanel> display = UIMainGamePanel::Instance();
    display->btnSetting->interactable = false;
    display->settingPanel->SetActive(false);
    SlideIn().OnComplete([this] { isCanCheck = true; });
    CloseAfter(1);
    wellDoneContainer->GetObject().SetParent(GetObject().Parent());  // it lasts longer than the banner
    wellDoneContainer->Show();
}

bool CongratulationDlg::IsTapped() const { return SlidingBanner::IsTapped() || Single<TestConfig>()->isAutoMatch; }

/// A long show can be skipped after a while.
void CongratulationDlg::Gone(bool hasSlid) {
    Match3Logic* logic = Match3Logic::Instance();
    if (!hasSlid || !logic) return;
    if (!logic->MovesLeft() && GetHaveElementAndCellTool::GetBombCellList(*logic->currentBoard).empty()) return;
    logic->updates.AddTimer(skipAfter, [logic] {
        if (logic->outcome == Match3Logic::Outcome::Won) UIMainGamePanel::Instance()->SetCanSkipFinish(true);
    });
}

// --- the goals at the start ---

void TargetNoitceItem::PopIn(int goal, int count) {
    targetImage->sprite = GeneralConfig::Picture(MatchTypeTool::PictureOf(goal));
    targetText->text = std::to_string(count);
    GetObject().SetLocalScale(0);
    Tween::Scale(this, 1).Over(popIn).Ease(Ease::OutBack);
}

void TargetNoticeDlg::Awake() {
    SlidingBanner::Awake();
    dlgStayTime = Single<PlayGameData>()->gameConfig->targetNoticeShowTime;
}

void TargetNoticeDlg::Show(const PanelData& obj) {
    DebugUtils::Assert(obj.Is<std::map<int, int>>(), "target notice data is null!");
    Enter(obj.Get<std::map<int, int>>());
}

void TargetNoticeDlg::Enter(std::map<int, int> targetDic) {
    PlayScreenSound("board_moving");
    items_.Renew(targetItem, GridTrans);
    const Tween sliding = SlideIn();
    Start([this, sliding, targetDic]() -> Routine {
        co_await sliding;
        for (const auto& [kind, count] : targetDic) items_.Next<TargetNoitceItem>()->PopIn(kind, count);
        co_await engine::Seconds(popIn);
        isCanCheck = true;
        CloseAfter(dlgStayTime);
    });
}

void TargetNoticeDlg::Close(bool isAnim) {
    if (isAnim && isOpenning) PlayScreenSound("board_moving_up");
    SlidingBanner::Close(isAnim);
}

void TargetNoticeDlg::Gone(bool) {
    MessageDispatcher::SendMessage(MessageDispatcherType::GameStart);
    items_.DestroyCopies();
}

}  // namespace Match3Core
