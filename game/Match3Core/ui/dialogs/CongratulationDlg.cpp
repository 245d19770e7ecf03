#include "game/Match3Core/ui/dialogs/CongratulationDlg.h"

#include <map>

#include "engine/core/Application.h"
#include "engine/input/Input.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/Match3Core/element/MatchTypeTool.h"
#include "game/Match3Core/levels/PlayGameData.h"
#include "game/Match3Core/levels/TestConfig.h"
#include "game/Match3Core/runtime/BoardView.h"
#include "game/Match3Core/runtime/Effects.h"
#include "game/Match3Core/runtime/Match3Logic.h"
#include "game/Match3Core/runtime/Rules.h"
#include "game/Match3Core/ui/DialogManagerTemp.h"
#include "game/Match3Core/ui/UIMainGamePanel.h"

namespace Match3Core {

REGISTER(CongratulationDlg)
REGISTER(TargetNoticeDlg)

using engine::Ref;
using engine::Single;
using engine::Tween;

namespace {
constexpr float slide = 0.7f;
constexpr float skipAfter = 2.5f;  // seconds of the show before it can be skipped
}  // namespace

void SlidingBanner::Awake() { pos = BG->AnchoredPosition(); }

void SlidingBanner::Enter(float stays) {
    BaseDialog::Show({});
    isCanCheck = false;
    BG->SetAnchoredPosition(pos);
    Tween::MoveAnchored(BG, {0, 0}).Over(slide).Ease(engine::Ease::OutBack).OnComplete([this] { isCanCheck = true; });
    Start([this, stays]() -> engine::Routine {
        co_await engine::Seconds(std::max(stays, slide));
        Leave();
    });
}

void SlidingBanner::Update() {
    if (isCanCheck && (engine::Input::IsPressed() || Single<TestConfig>()->isAutoMatch)) Leave();
}

void SlidingBanner::Leave() {
    if (!isOpenning) return;
    isCanCheck = false;
    StopRoutines();
    Tween::KillAll(BG);
    Tween::MoveAnchored(BG, pos).Over(slide).Ease(engine::Ease::InBack).OnComplete([this] {
        DialogManagerTemp::Instance()->CloseDialog(type);
        Gone();
    });
}

void CongratulationDlg::Show(const PanelData&) {
    PlaySound("congratulations");
    const Ref<UIMainGamePanel> display = UIMainGamePanel::Instance();
    display->btnSetting->interactable = false;
    display->settingPanel->SetActive(false);
    Enter(1);
    wellDoneContainer->Show();
}

/// A long show can be skipped after a while.
void CongratulationDlg::Gone() {
    Match3Logic* logic = Match3Logic::Instance();
    if (!logic || (!logic->MovesLeft() && GetHaveElementAndCellTool::GetBombCellList(*logic->currentBoard).empty()))
        return;
    logic->updates.AddTimer(skipAfter, [logic] {
        if (logic->isFinishing && logic->BombToGold) UIMainGamePanel::Instance()->SetCanSkipFinish(true);
    });
}

void TargetNoticeDlg::Show(const PanelData& data) {
    PlaySound("board_moving");
    Enter(slide + Single<PlayGameData>()->gameConfig->targetNoticeShowTime);
    items_.Renew(targetItem, GridTrans);
    for (const auto& [kind, count] : data.Get<std::map<int, int>>()) {
        const Ref<engine::Object> item = items_.Next();
        item->Find("Icon")->Get<engine::Image>()->sprite = BoardView::Picture(MatchTypeTool::PictureOf(kind));
        item->Find("Amount")->Get<engine::Label>()->text = std::to_string(count);
        item->SetLocalScale(0);
        Tween::Scale(item, 1).Over(0.58f).Delay(slide).Ease(engine::Ease::OutBack);
    }
}

void TargetNoticeDlg::Gone() {
    items_.DestroyCopies();
    Single<MessageDispatcher>()->GameStart();
}

}  // namespace Match3Core
