#include "game/match3_classic/screen/PowerupsPanel.h"

#include "engine/storage/Storage.h"
#include "engine/ui/LayoutGroup.h"
#include "game/framework/analytics/ProductAnalyticsTrack.h"
#include "game/match3_classic/screen/GameScreen.h"
#include "game/shared/QzUtil.h"

namespace QzMatch3 {

using namespace engine;

REGISTER(GamePropsBackgroundGradientController)
REGISTER(PowerupsPanelPowerup)
REGISTER(PowerupsPanel)

namespace {
constexpr auto kUnlockedNumKey = "PropUnlockedNumKey";
constexpr int kNotFree = -1;
constexpr Color kDull{0.3f, 0.3f, 0.33f, 0.55f};

Preferences& Stored() { return Application::Current().storage->preferences; }

void ShowOnly(const std::vector<Ref<Object>>& objects, int index) {
    for (size_t i = 0; i < objects.size(); ++i) QzUtil::SetActive(objects[i], int(i) == index);
}
}  // namespace

void PowerupVisual::ShowOnly(const std::vector<PowerupVisual>& visuals, PowerupType type) {
    for (const PowerupVisual& visual : visuals) QzUtil::SetActive(visual.container, visual.powerupType == type);
}

// --- the ground ---

void GamePropsBackgroundGradientController::Init() {
    unlockedNum = Stored().GetInt(kUnlockedNumKey);
    ChangeBg();
    SetActive(true);
}

void GamePropsBackgroundGradientController::UnlockOneProp() {
    unlockedNum = Stored().GetInt(kUnlockedNumKey) + 1;
    Stored().SetInt(kUnlockedNumKey, unlockedNum);
    ChangeBg();
}

void GamePropsBackgroundGradientController::ChangeBg() const {
    QzUtil::SetActive(backgroundImageGray, unlockedNum == 0);
    QzUtil::SetActive(backgroundImageMiddle, unlockedNum >= 1 && unlockedNum <= 3);
    QzUtil::SetActive(backgroundImageNormal, unlockedNum > 3);
}

// --- a button ---

void PowerupsPanelPowerup::Awake() {
    PlayerInventory::instance()->owned.changed.Add(this, [this] {
        if (powerup) ShowFree(true);
    });
}

void PowerupsPanelPowerup::Init(const PowerupsDB::PowerupDefinition& definition, Ref<PowerupsPanel> of) {
    powerup = &definition;
    panel = std::move(of);
    GetObject().name = NameOf(powerup->type);  // for scripts
    QzUtil::Hide(objectsToHide);
    QzUtil::Hide(arrowAnimator);
    PowerupVisual::ShowOnly(powerups, powerup->type);
    ChangeBackgroundImage(powerup->isUnlocked() ? Normal : Locked);
    ChangePropColorToGrey(!powerup->isUnlocked());
    GetUnLockReward();
    ShowFree(true);
}

void PowerupsPanelPowerup::GetUnLockReward() {
    const std::string given = Key("UnLockReward"), firstUse = Key("IsFirstUse");
    const int freeCount = Stored().GetInt(firstUse, kNotFree);
    const bool isFirstLook = !std::exchange(isInit, true);
    if (!powerup->isUnlockStage()) {
        if (freeCount != kNotFree) Stored().SetInt(firstUse, kNotFree);
    } else if (!Stored().GetInt(given)) {
        Stored().SetInt(given, 1);
        powerup->SetOwnedCount(powerup->ownedCount() + powerup->unLockReward);
        Stored().SetInt(firstUse, int(powerup->ownedCount()));
        if (const auto& ground = panel->backgroundController()) ground->UnlockOneProp();
    } else if (isFirstLook) {
        if (powerup->ownedCount() < powerup->unLockReward) powerup->SetOwnedCount(powerup->unLockReward);
    } else if (powerup->ownedCount() + 1 == freeCount) {
        Stored().SetInt(firstUse, kNotFree);
    }
}

void PowerupsPanelPowerup::ShowFree(bool show) const {
    const bool isFree = show && Stored().GetInt(Key("IsFirstUse"), kNotFree) != kNotFree;
    QzUtil::SetActive(freeImage, isFree);
    if (isFree)
        QzUtil::Hide(numberImages);
    else
        ShowIndicator();
}

void PowerupsPanelPowerup::ShowIndicator() const {
    QzUtil::ChangeText(countLabel, powerup->ownedCount());
    ShowOnly(numberImages, !powerup->isUnlocked() ? Lock : powerup->ownedCount() > 0 ? Count : ForSale);
}

std::string PowerupsPanelPowerup::Key(std::string_view suffix) const {
    return std::string(NameOf(powerup->type)).append(suffix);
}

void PowerupsPanelPowerup::ShowArrow() const {
    if (powerup->isUnlocked()) QzUtil::SetActive(arrowAnimator, powerup->ownedCount() > 0);
}

void PowerupsPanelPowerup::ButtonCallback_OnPressed() {
    if (!powerup->isUnlocked()) return;
    const Ref<Match3Game> game = panel->gameScreen->CurrentGame();
    if (!game) return;
    if (game->isPowerUpTutorialActive() && game->TaughtStep()->powerupTutorial.powerupType != powerup->type) return;

    QzUtil::Hide(arrowAnimator);
    QzSoundSystem::Play(SFXType::ButtonPress);
    panel->gameScreen->Callback_ShowActivatePowerup(*this);
    static constexpr const char* events[] = {"10playha11", "22playch11", "37playsp11", "45playdi11"};
    ProductAnalyticsTrack::IndependentEventRecord(events[int(powerup->type)]);
    // When the board has refused the press, nothing would take the colour back.
    if (game->board->isPowerupSelectionActive) ChangeGreenBackgroundState(true);
}

void PowerupsPanelPowerup::ChangeBackgroundImage(int index) const { ShowOnly(backgroundImages, index); }

void PowerupsPanelPowerup::ChangePropColorToGrey(bool isGrey) const {
    for (const Ref<Image>& prop : propGameobjects) prop->color = isGrey ? kDull : Color{1, 1, 1, 1};
}

void PowerupsPanelPowerup::ChangeGreenBackgroundState(bool show) {
    needCleanGreenBackground = false;
    greenBackgroundIsShow = show;
    ChangeBackgroundImage(show ? Pressed : Normal);
}

void PowerupsPanelPowerup::Update() {
    if (greenBackgroundIsShow && needCleanGreenBackground) ChangeGreenBackgroundState(false);
}

// --- the panel ---

void PowerupsPanel::Init(Ref<GameScreen> screen, StageDifficulty stageDifficulty) {
    gameScreen = std::move(screen);
    difficulty = stageDifficulty;
    // Here and not when a button is disabled: the store hides the stage, and a walk there is no new visit.
    for (const auto& button : powerups) button->isInit = false;
    Refresh();
}

void PowerupsPanel::Refresh() {
    if (!gameScreen) return;
    powerupsPool.Clear();
    powerups.clear();
    for (const auto& definition : PowerupsDB::instance()->powerups)
        powerups.emplace_back(powerupsPool.Next<PowerupsPanelPowerup>())->Init(definition, this);
    powerupsPool.HideNotUsed();
    ArrangeNow(container);  // a lesson may ask for a button's place before the next picture

    for (const auto& style : {normalStyle, hardStyle, nightmareStyle})
        if (style != backgroundController()) QzUtil::Hide(style);
    if (const auto& ground = backgroundController()) ground->Init();
}

const Ref<GamePropsBackgroundGradientController>& PowerupsPanel::backgroundController() const {
    if (difficulty == StageDifficulty::Nightmare) return nightmareStyle;
    return difficulty == StageDifficulty::Hard ? hardStyle : normalStyle;
}

void PowerupsPanel::ReinitPowerups() {
    for (const auto& button : powerups) button->Init(*button->powerup, this);
}

void PowerupsPanel::ShowArrowsOnAvailablePowerups() const {
    for (const auto& button : powerups) button->ShowArrow();
}

Vec3 PowerupsPanel::GetPowerUpWordPostion(PowerupType type) const {
    const Ref<Button> button = GetPowerUpButton(type);
    return button ? Vec3(Vec2(button->Position()), 0) : Vec3(0);
}

Ref<Button> PowerupsPanel::GetPowerUpButton(PowerupType type) const {
    for (const auto& button : powerups)
        if (button->powerup->type == type) return button->powerupBtn;
    return nullptr;
}

}  // namespace QzMatch3
