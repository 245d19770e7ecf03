#include "game/match3_classic/screen/PowerupPlacement.h"

#include "game/match3_classic/actions/PlayerPowerups.h"
#include "game/match3_classic/input/PlayerInput.h"
#include "game/match3_classic/screen/GameScreen.h"
#include "game/match3_classic/views/tiles/TilesSlotsProvider.h"
#include "game/shared/QzUtil.h"

namespace QzMatch3 {

using namespace engine;

REGISTER(PowerupPlacementHandler)

namespace {
/// Night falls behind the board, or lifts.
void Darken(const Ref<Object>& mask, bool isDark) {
    const Ref<Visual> shade = mask ? mask->Get<Visual>() : nullptr;
    if (!shade) return;
    Tween::KillAll(shade);
    mask->SetActive(true);
    Tween::Fade(shade, isDark ? 0.5f : 0).Over(0.2f).OnComplete([mask, isDark] { mask->SetActive(isDark); });
}
}  // namespace

void PowerupPlacementHandler::Show(InitArguments arguments) {
    initArguments = std::move(arguments);
    const Match3Game& game = *initArguments.game;
    const PowerupsDB::PowerupDefinition& powerup = *initArguments.powerup;
    inputHandler->Clear();
    SetActive(true);

    game.tutorialHighlighter.Show(LevelDefinitionTilesSlotsProvider(*initArguments.level));
    game.tutorialHighlighter.SetTutorialBackgroundActive(false);
    Darken(game.goMask, true);
    QzUtil::Hide(widgetsToHide);
    QzUtil::SetActive(btnDice, powerup.type == PowerupType::Dice);
    PowerupVisual::ShowOnly(powerups, powerup.type);
    descriptionLabel->SetKey(powerup.description);
    // A lesson darkens the window by itself, unless it is about the dice's button here.
    if (const auto shade = Get<Image>())
        shade->SetEnabled(!game.isPowerUpTutorialActive() || powerup.type == PowerupType::Dice);
}

void PowerupPlacementHandler::Hide() {
    SetActive(false);
    PowerupsPanelPowerup::needCleanGreenBackground = true;  // the button that has led here is free again
    const Ref<Match3Game> game = std::exchange(initArguments, {}).game;
    if (!game) return;
    game->tutorialHighlighter.Hide();
    Darken(game->goMask, false);
    if (game->input) {
        game->input->CancelHeldPress();  // another finger's, which was not lifted
        game->input->input->Clear();
    }
    game->board->isPowerupSelectionActive = false;  // also when the stage takes it away
}

void PowerupPlacementHandler::Update() {
    if (!initArguments.game) return;
    // A cascade may decide the board meanwhile; the powerup would be lost.
    const Match3Board& board = *initArguments.game->board;
    if (board.isGameEnded || board.isEndConditionReached) return Cancel(nullptr);
    if (const InputHandler::PointerData* held = inputHandler->FirstDownPointer()) {
        const InputHandler::PointerData pointer = *held;
        inputHandler->Clear();  // a press counts once
        OnPress(pointer);
    }
}

void PowerupPlacementHandler::OnPress(const InputHandler::PointerData& pointer) {
    const Match3Game& game = *initArguments.game;
    const PowerupType type = initArguments.powerup->type;
    Slot* slot = game.input ? game.input->GetSlotFromMousePosition(pointer.position) : nullptr;

    if (const auto* step = LessonStep()) {
        if (type == PowerupType::Dice || !slot || slot->position != step->slotToSwipe || !IsLessonReady()) return;
        const InitArguments arguments = initArguments;
        QzSoundSystem::Play(SFXType::CancelPress);
        Cancel(slot);  // the overlay is gone before the lesson goes on
        initArguments = arguments;
        ContinueLesson();
        return Place(slot);
    }
    if (slot && type != PowerupType::Dice && PlayerPowerupAction::CanStrike(game, type, slot)) return Place(slot);
    QzSoundSystem::Play(SFXType::CancelPress);
    if (!slot || type == PowerupType::Dice) Cancel(slot);  // else another target may be tried
}

void PowerupPlacementHandler::OnDiceClick() {
    if (!initArguments.game) return;
    if (LessonStep()) {
        if (!IsLessonReady()) return;
        ContinueLesson();
    } else if (!PlayerPowerupAction::CanStrike(*initArguments.game, PowerupType::Dice, nullptr)) {
        return QzSoundSystem::Play(SFXType::CancelPress);
    }
    Place(nullptr);
}

bool PowerupPlacementHandler::TryGoBack() {
    if (!IsActive() || !initArguments.game || LessonStep()) return false;
    QzSoundSystem::Play(SFXType::CancelPress);
    Cancel(nullptr);
    return true;
}

const LevelDefinition::TutorialMatch* PowerupPlacementHandler::LessonStep() const {
    const auto& steps = initArguments.level->tutorialMatches;
    const size_t index = size_t(initArguments.game->board->powerupTutorialIndex);
    if (index >= steps.size()) return nullptr;
    const LevelDefinition::TutorialMatch& step = steps[index];
    const bool isAboutThis = step.isPowerUp && step.powerupTutorial.powerupType == initArguments.powerup->type;
    const bool isPlacing = step.powerupTutorial.buttonType != ButtonType::PowerUpButton;
    return step.isEnabled && isAboutThis && isPlacing ? &step : nullptr;
}

/// A step that is done before it has begun would wait for ever.
bool PowerupPlacementHandler::IsLessonReady() const {
    return initArguments.game->TaughtStep() == LessonStep() && !initArguments.game->isUserInteractionSuspended();
}

void PowerupPlacementHandler::ContinueLesson() const {
    initArguments.game->StartRoutine(initArguments.game->UpdateTutorialClick(true, initArguments.powerup->type));
}

void PowerupPlacementHandler::Cancel(Slot* targetSlot) {
    const PlacementCompleteArguments result{initArguments, false, targetSlot};
    Hide();
    OnComplete(result);
}

void PowerupPlacementHandler::Place(Slot* targetSlot) {
    const PlacementCompleteArguments result{initArguments, true, targetSlot};
    initArguments.powerup->SetOwnedCount(initArguments.powerup->ownedCount() - 1);
    Hide();
    OnComplete(result);
    QzSoundSystem::Play(SFXType::ButtonPress);
}

void PowerupPlacementHandler::OnComplete(const PlacementCompleteArguments& arguments) {
    if (arguments.initArguments.onComplete) arguments.initArguments.onComplete(arguments);
}

}  // namespace QzMatch3
