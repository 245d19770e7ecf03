#include "game/garage/story/DialogSystem.h"

#include "engine/core/Tween.h"
#include "game/garage/AssembleCarScreen.h"
#include "game/garage/cars/CarsDB.h"
#include "game/garage/guides/GuideManager.h"
#include "game/persistence/savemodel/GameModelManager.h"
#include "game/shared/QzUtil.h"

REGISTER(DialogSystem)

using namespace engine;

namespace {
constexpr int seasonCar = 3;  // its place in the catalogue
}  // namespace

DialogModel& DialogSystem::Seen() { return SavedPart(&GameModel::dialogModel); }

bool DialogSystem::IsSeasonDue() {
    return !Seen().isFirstOpenSeasonLevel && RoomsBackend::instance()->selectedRoomIndex() >= seasonCar;
}

void DialogSystem::Update() {
    if (IsSeasonDue() && IGarage::MayShowUnasked()) CheckAndShowDialogue();
}

void DialogSystem::CheckSeasonLevelDialog() {
    if (IsSeasonDue()) Check(&DialogModel::isFirstOpenSeasonLevel, DialogNodeType::SeasonLevel);
}

/// It counts as shown before it begins: a player who leaves meanwhile does not see it again.
void DialogSystem::Check(bool DialogModel::* shown, DialogNodeType type) {
    if (std::exchange(Seen().*shown, true)) return;
    GameModelManager::Save();
    StartShowDialog(type);
}

void DialogSystem::StartShowDialog(DialogNodeType type) {
    if (const auto garage = AssembleCarScreen::Instance()) garage->HideLoaded();
    QzUtil::Show(dialogPanel);
    _currentDialogNodeType = type;
    _dialogNodes.clear();
    _dialogNodeIndex = 0;
    if (dialogDB) {
        const auto found = std::ranges::find(dialogDB->dialogNodes, type, &DialogNodes::dialogType);
        if (found != dialogDB->dialogNodes.end()) _dialogNodes = found->dialogNodesList;
    }
    ShowNewDialogNode();
}

void DialogSystem::ShowNewDialogNode() {
    if (_dialogNodeIndex < _dialogNodes.size()) return Show(_dialogNodes[_dialogNodeIndex++]);
    QzUtil::Hide(dialogPanel);
    ShowGuide(_currentDialogNodeType);
    if (const auto garage = AssembleCarScreen::Instance()) {
        garage->ShowLoaded();
        garage->RefreshMainBtn();  // the duel's button comes with its introduction
    }
    OnDialogEnd();
}

/// Robin stands on the left, and guests on the right.
void DialogSystem::PlaceSpeaker(bool isGuest) {
    if (std::exchange(isGuest_, isGuest) == isGuest) return;
    for (const Component* part :
         std::initializer_list<Component*>{characterImage.Get(), dialogText.Get(), characterName.Get()}) {
        Object& place = *part->GetObject().Parent();
        Frame frame = place.GetFrame();
        frame.anchorMin.x = frame.anchorMax.x = 1 - frame.anchorMin.x;
        frame.pivot.x = 1 - frame.pivot.x;
        frame.anchored.x = -frame.anchored.x;
        place.SetFrame(frame);
    }
}

void DialogSystem::Show(const DialogNode& line) {
    PlaceSpeaker(line.character != CharacterName::Mechanic);
    const auto& cars = CarsDB::instance()->carsList;
    const auto car = std::ranges::find(cars, line.character, &CarsDB::Car::character);
    QzUtil::SetActive(characterImage, car != cars.end());
    if (car != cars.end() &&
        std::exchange(characterImage->sprite, car->dialogCharacterSprite) != characterImage->sprite) {
        characterImage->SetNativeSize();
        characterImage->GetObject().SetLocalScale(0.85f);
        Tween::Scale(characterImage, 1).Over(0.25f).Ease(Ease::OutBack);
    }
    characterName->SetKey(std::string(NameOf(line.character)));
    dialogText->SetKey(line.dialog);
}

void DialogSystem::ShowGuide(DialogNodeType type) {
    if (type != DialogNodeType::SeasonLevel || !seasonLevelEntryButton) return;
    GuideManager::Instance()->AddGuide(GuideData(seasonLevelEntryButton, {}, true, {}, true));
    GuideManager::Instance()->ShowGuide(0, {}, Vec3(0), true);
}
