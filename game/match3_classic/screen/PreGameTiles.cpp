/*
 * Fills the goal tiles and booster tiles of the dialog before a stage. A booster tile takes its
 * count and timed state from PlayerInventory and passes them to the looks in namedSprites that
 * match its type. A click goes to the dialog, which toggles the choice or offers a purchase, and
 * then the tile runs its own Init again with the choice kept. While a booster is timed, its look
 * refreshes the remaining time in Update.
 */
#include "game/match3_classic/screen/PreGameTiles.h"

#include "game/match3_classic/screen/PreGameDialog.h"
#include "game/shared/format/DateUtility.h"
#include "game/shared/QzUtil.h"

namespace QzMatch3 {

using namespace engine;

REGISTER(PreGameDialogGoalPrefabVisualConfig)
REGISTER(PreGameDialogGoalsPrefab)
REGISTER(PreGameDialogBoosterPrefabVisualConfig)
REGISTER(PreGameDialogBoosterPrefab)

void PreGameDialogGoalsPrefab::Init(const GoalConfig& goal) const {
    const auto show = [&](const Ref<PreGameDialogGoalPrefabVisualConfig>& icon, bool isShown) {
        QzUtil::SetActive(icon, isShown);
        if (icon) QzUtil::ChangeText(icon->label, goal.collectCount);
    };
    QzUtil::Hide(widgetsToHide);
    const Ref<Sprite> picture = DisplaySprite(goal.chipType, goal.itemColor);
    // The shared icon is used when DisplaySprite has a picture for the piece; otherwise the tile's
    // own matching icons take over, so the two do not appear together.
    show(genericIconWithText, bool(picture));
    if (picture) QzUtil::SetSprite(genericIconWithText->image, picture);
    for (const NamedSprite& own : namedSprites) show(own.iconWithText, !picture && own.Matches(goal));
}

// --- a booster's look ---

bool PreGameDialogBoosterPrefabVisualConfig::isTimed() const {
    return PlayerInventory::instance()->HasTimedBooster(boosterType);
}

// Three chip types set the booster type themselves; for others the type that the tile assigned
// just before stays.
void PreGameDialogBoosterPrefabVisualConfig::Init(ChipType chipType) {
    if (chipType == ChipType::Bomb) boosterType = BoosterType::BombBooster;
    if (chipType == ChipType::VerticalRocket) boosterType = BoosterType::VerticalRocketBooster;
    if (chipType == ChipType::DiscoBall) boosterType = BoosterType::DiscoBooster;
    const Ref<Sprite> picture = DisplaySprite(chipType);
    if (!picture) return;
    image->sprite = picture;
    image->keepAspect = true;
    image->GetObject().SetSize(Vec2(imageSize));
}

void PreGameDialogBoosterPrefabVisualConfig::Show(int64_t ownedCount, bool isChosen) const {
    SetActive(true);
    QzUtil::ChangeText(label, ownedCount);
    QzUtil::Hide(hideAtStart);
    (isTimed() ? unlimitedStyle : ownedCount > 0 ? ownedStyle : notOwnedStyle).Apply();
    // For a timed booster, neither the count nor the tick is switched here, as there is nothing to
    // choose.
    if (isTimed()) return;
    QzUtil::SetActive(numText, !isChosen);
    QzUtil::SetActive(duiImage, isChosen);
}

void PreGameDialogBoosterPrefabVisualConfig::Update() {
    if (!isTimed()) return;
    const int64_t left = PlayerInventory::instance()->GetTimedBoosterLeftTicks(boosterType);
    QzUtil::ChangeText(txtTime, DateUtility::GetLeftTimeString(left));
}

// --- its tile ---

int64_t PreGameDialogBoosterPrefab::ownedCount() const {
    return PlayerInventory::instance()->OwnedCount(booster.config.boosterType);
}

void PreGameDialogBoosterPrefab::Init(BoosterConfig config, Ref<PreGameDialog> dialog, bool resetChoice) {
    screen = std::move(dialog);
    // The old choice is read before booster is overwritten, which lets it survive a redraw. As
    // config is taken by value, the tile can pass in its own booster.config.
    booster = {config, booster.active && !resetChoice,
               PlayerInventory::instance()->HasTimedBooster(config.boosterType)};
    QzUtil::Hide(widgetsToHide);
    (ownedCount() < 1 ? notActiveStyle : activeStyle).Apply();
    for (const NamedSprite& look : namedSprites) {
        if (look.type != config.boosterType) continue;
        look.visualConfig->boosterType = look.type;
        look.visualConfig->Init(look.chipTypeUsedForRepresentation);
        look.visualConfig->Show(ownedCount(), booster.active);
    }
    const bool isShown = booster.active || booster.isTimed;
    // The arrow points out a booster that is owned but unused, and waits until the stage has been
    // tried before.
    QzUtil::SetActive(arrowAnimation, ownedCount() > 0 && !isShown && screen->stage->timesPlayed() > 0);
    QzUtil::SetActive(activeImage, isShown);
}

void PreGameDialogBoosterPrefab::ButtonCallback_OnClick() {
    // The inventory is asked anew, as the time may have started or run out since isTimed was
    // stored.
    if (PlayerInventory::instance()->HasTimedBooster(booster.config.boosterType)) return;
    screen->OnBoosterClicked(*this);
    Init(booster.config, screen, false);
}

}  // namespace QzMatch3
