// What happens to a board as a whole: it is shuffled, comes in, celebrates its win and goes.
#include "engine/core/Random.h"
#include "game/match3_classic/actions/PlacePowerupAction.h"
#include "game/match3_classic/screen/GameScreen.h"
#include "game/match3_classic/screen/GoalsPanel.h"
#include "game/match3_classic/screen/HudContainers.h"
#include "game/match3_classic/screen/WinScreenArguments.h"
#include "game/Match3Core/ui/WellDone.h"
#include "game/shared/QzUtil.h"

namespace QzMatch3 {

using engine::NextFrame;
using engine::Ref;
using engine::Routine;
using engine::Until;
using engine::Vec3;

namespace {
struct WinScreenBoardInAnimation {
    FIELDS(WinScreenBoardInAnimation, engine::Record, duration, offset, scale, curve)
    float duration = 0;
    Vec3 offset{0}, scale{1};
    engine::Curve curve;
};
struct WinScreenBoardOutAnimation {
    FIELDS(WinScreenBoardOutAnimation, engine::Record, duration, offset, scale, outCurve)
    float duration = 0;
    Vec3 offset{0}, scale{1};
    engine::Curve outCurve;
};
SettingsPart<WinScreenBoardInAnimation> wayIn{&Match3Settings::winScreenInAnimation};
SettingsPart<WinScreenBoardOutAnimation> wayOut{&Match3Settings::winScreenBoardOutAnimation};

constexpr float kShuffleHold = 1;  // seconds between the new colours and the banner's leaving
constexpr int kRecolorAttempts = 8;

// The win show.
constexpr int kCoinsPerMove = 1;
constexpr float kBetweenGifts = 0.1f, kBetweenBlasts = 0.05f;
constexpr size_t kBlastsInAStep = 5;
// Bomb stands here twice, so an even draw gives it two times in five and each other gift once in
// five.
constexpr ChipType kGifts[] = {ChipType::HorizontalRocket, ChipType::VerticalRocket, ChipType::Bomb,
                               ChipType::SeekingMissle, ChipType::Bomb};

// Answers in the order in which slots are stepped. The list is a snapshot that blasts and falling
// chips outdate, so the win show asks anew on each pass.
std::vector<Slot*> SlotsWithPowerups(const Match3Board& board) {
    std::vector<Slot*> slots;
    for (Slot* slot : board.sortedSlotsUpdateList)
        if (slot->chip() && slot->chip()->isPowerup()) slots.push_back(slot);
    return slots;
}
}  // namespace

void Match3Game::UpdateAnimation(float deltaTime) {
    // Kept before the step, because Pose and the shuffle take their time from animationDelta_ and
    // not from a clock.
    animationDelta_ = deltaTime;
    animationEnum.Step();
}

// Calls pose once a frame with the part of duration that has gone by, and with exactly 1 at the
// end. For 0.5 seconds in steps of 0.2 the parts are 0.4, 0.8 and 1. A duration of zero goes
// straight to 1 without a division. The lambdas passed in refer to locals of the routine that
// awaits this one, so they must not outlive it.
Routine Match3Game::Pose(float duration, std::function<void(float)> pose) {
    for (float elapsed = 0; elapsed <= duration; co_await NextFrame()) {
        elapsed += animationDelta_;
        pose(elapsed < duration ? elapsed / duration : 1);
    }
}

// --- a board without moves gets new colours ---

void Match3Game::ShuffleBoard() {
    board->isShufflingBoard = true;
    shuffleBoardAnimation = DoShuffleBoardAnimation();
}

Routine Match3Game::DoShuffleBoardAnimation() {
    board->bubblesBoardComponent->CancelSpread();
    // Without a screen or a HUD there is no banner, and both of its waits fall away.
    const Ref<ShuffleContainer> banner = gameScreen && isHudEnabled() ? gameScreen->shuffleContainer : nullptr;
    if (banner) co_await banner->DoShow();
    if (!RecolorBoard()) PutBooster(ChipType::Bomb, 0);  // no colours help this board: a powerup does
    // The time starts with the delta of the frame that is running: in steps of 0.25, three frames
    // are awaited and not four.
    for (float time = animationDelta_; time < kShuffleHold; time += animationDelta_) co_await NextFrame();
    if (banner) co_await banner->DoHide();
    board->isShufflingBoard = false;
}

/// The colours know nothing of what covers the chips, so the board itself is asked for a move.
bool Match3Game::RecolorBoard() {
    for (int attempt = 0; attempt < kRecolorAttempts; ++attempt) {
        // The first try leaves the flowers where they are. Only when it finds no colours does the
        // second redistribute them, and that one writes its colours even if they bring no move.
        if (!Recolor(false)) Recolor(true);
        FindMoves();
        if (hasPossibleMoves()) return true;
    }
    return false;
}

// Draws colours into populate.board and copies them to the plain chips that were redrawn; powerups
// keep theirs. Answers whether the draw found moves. Without generateFlowerChips a failed draw
// leaves every chip as it was.
bool Match3Game::Recolor(bool generateFlowerChips) {
    PopulateBoard& populate = board->populateBoard;
    std::map<ItemColor, int> attachedElementsPerItemColor;  // every colour keeps as many flowers as it had
    // Counted before the draw is copied over, since the loop below overwrites itemColor.
    for (Slot* slot : board->sortedSlotsUpdateList)
        if (generateFlowerChips && slot->chip() && slot->chip()->hasGrowingElement)
            ++attachedElementsPerItemColor[slot->chip()->itemColor];
    const bool hasMoves = populate.RandomPopulate(
        PopulateBoard::BoardRepresentation(*this, generateFlowerChips),
        {board->availableColors, settings().maxPotentialMatchesAtStart, &board->randomProvider});
    if (!hasMoves && !generateFlowerChips) return false;
    for (const auto& slot : board->slots) {
        Chip* chip = slot ? slot->chip() : nullptr;
        if (!chip || chip->chipType != ChipType::Chip) continue;
        const auto& chosen = *populate.board.GetSlot(slot->position);
        if (!chosen.needsToBeGenerated || !chosen.isGenerated) continue;
        chip->itemColor = chosen.itemColor;
        if (!generateFlowerChips) continue;
        // If two red chips had flowers, the first two red chips met here get one: the count goes
        // 2, 1, 0 and then below zero, and later red ones lose theirs. A colour that was not
        // counted starts at 0.
        if (attachedElementsPerItemColor[chip->itemColor]-- > 0)
            chip->AttachGrowingElement();
        else
            chip->DestroyGrowingElement();
    }
    return hasMoves;
}

// --- in and out ---

void Match3Game::StartInAnimation() {
    animationEnum = DoStartInAnimation();
    // A step of no time poses the board at the start of its way at once, so that it is not seen at
    // its final place first.
    UpdateAnimation(0);
}

Routine Match3Game::DoStartInAnimation() {
    if (!boardContainer) co_return;
    // The pose that the board has now is the one it ends in, so it must be fitted into the play
    // area before this starts.
    const Vec3 place = boardContainer->LocalPosition(), scale = boardContainer->LocalScale();
    co_await Pose(wayIn->duration, [&](float part) {
        const float eased = wayIn->curve.At(part);
        // An eased value of 0 is the offset pose and 1 the resting one. A curve that rises above 1
        // overshoots, as mix does not clamp.
        boardContainer->SetLocalPosition(glm::mix(place + wayIn->offset, place, eased));
        boardContainer->SetLocalScale(glm::mix(wayIn->scale, scale, eased));
    });
}

void Match3Game::StartWinScreenBoardAnimation() { animationEnum = DoWinScreenBoardOutAnimation(); }

Routine Match3Game::DoWinScreenBoardOutAnimation() {
    if (!boardContainer) co_return;
    // Here the present place is the start of the way, and the board stays where the last pose
    // leaves it.
    const Vec3 place = boardContainer->LocalPosition();
    co_await Pose(wayOut->duration, [&](float part) {
        boardContainer->SetLocalPosition(place + wayOut->offset * wayOut->outCurve.At(part));
    });
}

// --- the win show ---

int Match3Game::CoinsPerChipType(ChipType chipType, int coinsPerPowerup) {
    // At 3 coins per powerup a disco ball pays 15, a bomb 6 and any other kind 3.
    return coinsPerPowerup * (chipType == ChipType::DiscoBall ? 5 : chipType == ChipType::Bomb ? 2 : 1);
}

void Match3Game::StartWinAnimation(std::shared_ptr<WinScreenArguments> winScreenArguments,
                                   std::function<void()> onComplete) {
    // The board has to go on stepping, or gifts and blasts would never settle, while the player is
    // kept from moving chips.
    board->isUpdateSuspended = false;
    board->isInteractionSuspended = true;
    animationEnum = DoWinAnimation(std::move(winScreenArguments), std::move(onComplete));
    UpdateAnimation(0);
}

/// What it pays is known before the player can end it.
Routine Match3Game::DoWinAnimation(std::shared_ptr<WinScreenArguments> winScreenArguments,
                                   std::function<void()> onComplete) {
    const Ref<GoalsPanel> panel = goalsPanel();
    // Shared, because the container may still hold the callback after skip has dropped this
    // routine and its locals.
    const auto isWellDone = std::make_shared<bool>(false);
    const auto wellDone = [panel, isWellDone] {
        if (panel) panel->CountMovesDown();
        *isWellDone = true;
    };
    if (gameScreen && gameScreen->wellDoneContainer)
        gameScreen->wellDoneContainer->Show(wellDone);
    else
        wellDone();
    if (gameScreen) gameScreen->ShowConfetti();
    board->currentCoins = winScreenArguments->baseStageWonCoins;
    if (panel) {
        panel->ShowCoins();
        panel->SetCoinsCount(board->currentCoins);
    }

    int64_t additionalCoins = 0;
    // The assignment inside the sum gives each powerup its coins to carry and adds the same number
    // to the total.
    for (const Slot* slot : SlotsWithPowerups(*board))
        additionalCoins += slot->chip()->carriesCoins = CoinsPerChipType(slot->chip()->chipType, kCoinsPerMove);
    const int movesRemaining = MovesRemaining();
    co_await Until([&] { return *isWellDone; });

    // Every move left becomes a gift that starts 0.1 seconds after the one before. Three moves
    // that draw a rocket, a bomb and a missile add 1 + 2 + 1 = 4 coins.
    for (int i = 0; i < movesRemaining; ++i) {
        const ChipType gift = kGifts[RandomRange(0, int(std::size(kGifts)))];
        const int coins = CoinsPerChipType(gift, kCoinsPerMove);
        additionalCoins += coins;
        board->actionManager.Add<PlacePowerupAction>(
            *this, PlacePowerupAction::Parameters{
                       .powerup = gift, .initialDelay = kBetweenGifts * float(i), .addCoins = coins});
    }
    winScreenArguments->additionalCoins = additionalCoins;

    const Ref<GameTapToContinueContainer> prompt = gameScreen ? gameScreen->tapToContinueContainer : nullptr;
    // Clearing animationEnum ends the routine where it waits, so the call at its end is not
    // reached as well. What is needed after that is captured by value, as the routine's locals go
    // with it.
    const auto skip = [this, prompt, onComplete] {
        animationEnum = {};
        prompt->Hide();
        QzUtil::Call(onComplete);
    };
    if (prompt) prompt->Show(engine::Delegate<>(this, skip));
    co_await Until([&] { return isBoardFullySettled(); });
    for (;; co_await NextFrame()) {
        std::vector<Slot*> powerups = SlotsWithPowerups(*board);
        // Both are asked, since a settled board may still hold powerups, and one without powerups
        // may still be moving.
        if (powerups.empty() && isBoardFullySettled()) break;
        engine::Random::Effects().Shuffle(powerups);
        // At most five are set off in a pass, with delays of 0, 0.05, 0.1, 0.15 and 0.2 seconds.
        for (size_t i = 0; i < std::min(powerups.size(), kBlastsInAStep); ++i)
            powerups[i]->OnDestroySlot({.activationDelay = kBetweenBlasts * float(i)});
    }
    if (prompt) prompt->Hide();
    QzUtil::Call(onComplete);
}

}  // namespace QzMatch3
