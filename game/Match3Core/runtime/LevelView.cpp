#include "game/Match3Core/runtime/LevelView.h"

#include "engine/core/Application.h"
#include "engine/core/Time.h"
#include "engine/core/World.h"
#include "engine/input/Input.h"
#include "game/Match3Core/levels/TestConfig.h"
#include "game/Match3Core/runtime/AudioManager.h"
#include "game/Match3Core/runtime/Effects.h"
#include "game/Match3Core/runtime/JuiceBoardRenderer.h"
#include "game/Match3Core/runtime/PoolManager.h"

namespace Match3Core {

REGISTER(LevelView)

using engine::Vec3;

namespace {
void StopSounds(bool loops) {
    if (auto* sounds = engine::Single<AudioManager>()) sounds->StopAudioEffects(loops);  // none while the game ends
}
}  // namespace

void LevelView::Play(LevelData level) {
    for (const engine::Ref<engine::Object>& old : GetObject().Children()) engine::Destroy(old);
    boards_.clear();
    OnDisable();
    logic_ = nullptr;
    logic_ = engine::Make<Match3Logic>(std::move(level));
    RenderManager::Instance().shown = true;
    for (const auto& board : logic_->boardArray) {
        const engine::Ref<engine::Object> object =
            engine::NewObject("Board" + std::to_string(board->index), &GetObject());
        boards_.push_back(object->Add<BoardView>());
        boards_.back()->Show(*board);
        object->Add<JuiceBoardRenderer>()->Show(*board);
        for (const Cell& cell : board->Cells())  // where scripts and tutorials point
            engine::NewObject(fmt::format("bg_{}_{}", cell.col, cell.row), object)->SetLocalPosition(cell.Middle());
    }
    MakeAhead();
    if (sending_) sending_->Stop();
    sending_ = Start(SendPages(pages_));
    hints_->Attend(*logic_);
    player_->Attend(*logic_);
    logic_->Begin();
}

void LevelView::Update() {
    if (!logic_) return;
    if (engine::Single<TestConfig>()->isEnableDebug && engine::Input::KeyPressed("o")) logic_->updates.PressPauseKey();
    logic_->Update(engine::Time::Delta());
}

void LevelView::LateUpdate() {
    if (!logic_) return;
    for (size_t i = 0; i < boards_.size(); ++i) {
        const Board& board = *boards_[i]->GetBoard();
        const engine::Vec2 inRow = logic_->BoardParent + engine::Vec2(Match3Logic::betweenBoards * float(i), 0);
        boards_[i]->GetObject().SetLocalPosition(Vec3(inRow * spread_ + board.place, 0) + board.shake);
        boards_[i]->Follow();
        boards_[i]->GetObject().Get<JuiceBoardRenderer>()->Render();
    }
}

void LevelView::SetSeenWidth(float width) {
    constexpr float halfBoard = 4.5f;  // the widest, with its frame
    spread_ = std::max(1.f, (width / 2 + halfBoard) / Match3Logic::betweenBoards);
}

void LevelView::FadeOut() {
    for (const auto& visual : GetObject().GetAllInChildren<engine::Visual>()) engine::Tween::Fade(visual, 0).Over(0.3f);
}

void LevelView::OnDisable() {
    auto* render = engine::Single<RenderManager>();  // none while the game ends, if no level was played
    if (!render || !std::exchange(render->shown, false)) return;
    render->ClearData();
    PoolManager::Ins().DeSpawnAllEffect();
    StopSounds(true);
}

void LevelView::OnDestroy() {
    if (logic_) StopSounds(false);
    logic_ = nullptr;
}

// --- touches ---

void LevelView::Touch(Match3Logic::Pointer::Phase phase, Vec3 at) {
    if (logic_) logic_->ProcessInput({phase, CurrentBoard()->CellAt(at), at});
}

}  // namespace Match3Core
