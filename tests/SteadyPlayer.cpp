/*
 * Scores whatever can be pressed and presses the best, or leaves a running level to the automatic
 * player. A step first compares level and stars with the last ones, because both the watching of a
 * level and the scores depend on that. A press raises the count of its path and the next score
 * falls with it, so a button that changes nothing gives way to another; progress clears the
 * counts. Entries are remembered apart from this, until the next break.
 */
#include "tests/SteadyPlayer.h"

#include <fmt/format.h>

#include "engine/core/Application.h"
#include "engine/input/Input.h"
#include "game/garage/AssembleCarScreen.h"
#include "game/garage/PartFitting.h"
#include "game/Match3Core/runtime/Match3Logic.h"
#include "game/Match3Core/ui/LevelScreen.h"
#include "game/Match3Core/ui/record/UserDataManager.h"
#include "game/persistence/profile/QzPlayerSettings.h"

using namespace engine;
using namespace Match3Core;

namespace {
// Levels 13, 26, 39 and so on are lost once before they are won, so that the road after a defeat
// is played too.
constexpr int losesEvery = 13;  // levels
constexpr size_t notesKept = 60;

/// The first word that is part of a path counts.
constexpr std::pair<std::string_view, float> words[] = {
    {"/Close", 0.5f}, {"Setting", -40}, {"Cheat", -40}, {"/Plus", -40}, {"Shop", -6},      {"Tasks/Task/Buy", 9},
    {"Skip", 8},      {"Collect", 8},   {"Claim", 8},   {"/Done", 8},   {"Left/Tasks", 5}, {"/Play", 4},
    {"/Go", 4},       {"Continue", 3},  {"/Exit", -3},  {"/Quit", -3}};

bool IsSprayCan(const Reach::Target& target) { return target.path.find("SprayTool") != std::string::npos; }
bool IsEntry(const std::string& path) { return path.find("Entries/") != std::string::npos; }
}  // namespace

void SteadyPlayer::Step() {
    NoteProgress();
    // Fitting parts by hand has tests of its own.
    if (const auto home = FindObject("Main/Home")) home->Get<PartFitting>()->FastFix(true);

    const std::vector<Reach::Target> targets = Reach::Targets(random_);
    if (WatchLevel(targets)) return Reach::Wait(1);
    std::vector<float> likings;
    // Each target is scored once and the scores are kept, because a score has a random part and
    // would differ if it were asked for again while comparing.
    for (const Reach::Target& target : targets) likings.push_back(Liking(target));
    if (!targets.empty())
        Press(targets[size_t(std::ranges::max_element(likings) - likings.begin())]);
    else if (idleSteps_ % 4 == 3)
        Input::TapAt(Reach::Anywhere(random_));  // some shows end at any touch
    Reach::FinishGesture();
    Reach::Wait(1);
}

// True while the board itself can be touched, and then the step presses nothing. When a window
// covers the board this is false, and the window's buttons are pressed as usual.
bool SteadyPlayer::WatchLevel(const std::vector<Reach::Target>& targets) {
    const Ref<LevelScreen> screen = LevelScreen::Instance();
    const Match3Logic* logic = Match3Logic::Instance();
    // After a win the save is a level ahead of the board that is still there, so that board is no
    // longer played.
    if (!screen || !logic || logic->levelData.level != level_) return false;
    // On level 26 this holds until the loss is noted in lostLevel_; then the automatic player
    // takes over and may win. At level 0 both numbers are 0, so nothing is lost.
    const bool isToLose = level_ % losesEvery == 0 && lostLevel_ != level_;
    screen->PlayItself(!isToLose);
    if (isToLose && logic->isUserCanPlay) {
        lostLevel_ = level_;
        screen->LoseNow();
    }
    const auto isBoard = [](const Reach::Target& target) { return bool(target.object->Get<BoardTouch>()); };
    return std::ranges::any_of(targets, isBoard);
}

void SteadyPlayer::NoteProgress() {
    const int level = UserDataManager::Instance()->GetService().level;
    const int64_t stars = QzPlayerSettings::instance()->walletManager.CurrencyCount(CurrencyType::diamonds);
    ++idleSteps_;
    // Spending stars is progress as well as earning them: a different number is enough.
    if (level == level_ && stars == stars_) return;
    level_ = level;
    stars_ = stars;
    idleSteps_ = 0;
    tries_.clear();
}

float SteadyPlayer::Liking(const Reach::Target& target) {
    // No doubt is taken off here, so spraying stays attractive however often it has to be
    // repeated.
    if (IsSprayCan(target)) return 7;
    const bool closes = target.path.find("/Close") != std::string::npos;
    // A path tried once loses 3, so "/Play" falls from 4 to 1, while a "/Close" loses just 1,
    // since windows have to be closed again and again. The random part decides between near
    // equals.
    const float doubt = random_.Value() - (closes ? 1.f : 3.f) * float(tries_[target.path]);
    if (IsEntry(target.path)) return (entriesToday_.contains(target.path) ? -8 : 7) + doubt;
    const bool wantsGarage = level_ % 3 == 0;
    // On levels 3, 6, 9 and so on, closing this panel beats the 4 of "/Play", which gives the
    // garage its turn. After two closings it is down to 3.5 and playing can win again.
    if (wantsGarage && closes && target.path.find("EnterGamePanel") != std::string::npos) return 5.5f + doubt;
    for (const auto& [word, liking] : words)
        if (target.path.find(word) != std::string::npos) return liking + doubt;
    return doubt;
}

void SteadyPlayer::Press(const Reach::Target& target) {
    ++tries_[target.path];
    if (IsEntry(target.path)) {
        entriesToday_.insert(target.path);
        // 8 is the length of "Entries/", so a path that ends in "Entries/Race" is kept as "Race".
        entriesVisited_.insert(target.path.substr(target.path.rfind("Entries/") + 8));
    }
    notes_.push_back(fmt::format("level {}, {} stars, {:.0f} s: {}\n", level_, stars_, Time::Now(), target.path));
    if (notes_.size() > notesKept) notes_.pop_front();
    if (IsSprayCan(target)) {
        const float height = random_.Range(300.f, 750.f);
        return Input::Drag({400, height}, {1500, height});
    }
    if (target.drags && random_.Chance(0.5f)) return Reach::DragAway(target.position, random_);
    Input::TapAt(target.position);
}

void SteadyPlayer::TakeABreak() {
    Application::Current().Pause(true);
    // The clock moves between pause and resume, so the application meets the 6 to 20 hours as time
    // spent away.
    Clock::Advance(3600 * double(random_.Range(6, 20)));
    Application::Current().Pause(false);
    entriesToday_.clear();
}

std::string SteadyPlayer::LastSteps() const {
    std::string text = "The player's last steps:\n";
    for (const std::string& note : notes_) text += note;
    return text;
}
