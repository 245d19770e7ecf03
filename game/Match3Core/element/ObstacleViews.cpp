#include "game/Match3Core/element/ObstacleViews.h"

#include "game/Match3Core/runtime/Board.h"
#include "game/Match3Core/runtime/Effects.h"
#include "game/Match3Core/runtime/ExtendMethod.h"
#include "game/Match3Core/runtime/ItemUtility.h"
#include "game/Match3Core/runtime/UpdateManager.h"

namespace Match3Core {

REGISTER(StandByTreasureItem)
REGISTER(GongGe_Treasure)
REGISTER(StandByTeaCabinet)
REGISTER(Cake)
REGISTER(ColorBottle)
REGISTER(Petard)
REGISTER(RingGenerator)
REGISTER(StandbyFire)
REGISTER(CarState)
REGISTER(Sod)

using engine::Vec3;

// --- chests ---

void StandByTreasureItem::ShowPearl() {
    Peral->SetLocalScale(0);
    PeralActive(true);
    ExtendMethod::GameTweenScale(Peral, Vec3(1), 0.2f).Ease(engine::Ease::Linear);
}

void StandByTreasureItem::HidePearl() {
    UpdateManager::Instance().AddTimer(0.27f, [pearl = Peral] {
        if (pearl) pearl->SetActive(false);
    });
}

void GongGe_Treasure::Open() {
    tr->Play("open1", false);
    tr->ShowPearl();
}

void GongGe_Treasure::Close() {
    tr->Play("close2", false);
    tr->PeralActive(false);
}

// --- over two by two cells ---

void StandByTeaCabinet::ShowAllTeaCabinet(int cups) {
    const int most = int(teaCabinetChildArray.size());
    for (const auto& cup : teaCabinetChildArray) cup->SetActive(false);
    for (int i = 0; i < std::min(cups, most); ++i) ShowTeaCabinet(i);
    openDoor->SetActive(cups <= most);
    skeletonAnim->SetActive(cups > most);
}

engine::Ref<engine::Object> StandByTeaCabinet::ShowTeaCabinet(int index) {
    teaCabinetChildArray.at(index)->SetActive(true);
    return teaCabinetChildArray[index];
}

void StandByTeaCabinet::HideTeaCabinet(Board& board, int index) {
    if (index >= int(teaCabinetChildArray.size())) return OpenDoor();
    const engine::Ref<engine::Object>& cup = teaCabinetChildArray[index];
    cup->SetActive(false);
    ShowEffect(ElementType::TeaCabinet10, board, board.view->ToLocal(cup->Position()), 0.6f);
}

void StandByTeaCabinet::OpenDoor() {
    PlaySound("DoorOpen");
    ItemUtility::PlayOneShotSkeleton(skeletonAnim, "play", false, 1);
    openDoor->SetActive(true);
}

void ColorBottle::SetColorBottleColor(const std::vector<int>& colors) {
    for (size_t i = 0; i < std::min(colors.size(), points.size()); ++i) points[i]->sprite = sprites.at(colors[i]);
}

void Petard::Init(const std::vector<int>& colors) {
    const Vec3 first = PetardChild.front()->GetObject().LocalPosition();
    const Vec3 last = PetardChild.back()->GetObject().LocalPosition();
    for (size_t i = 0; i < PetardChild.size(); ++i) {
        engine::Object& fuse = PetardChild[i]->GetObject();
        fuse.SetActive(i < colors.size());
        if (i >= colors.size()) continue;
        fuse.SetLocalPosition(glm::mix(first, last, colors.size() > 1 ? float(i) / float(colors.size() - 1) : 0.5f));
        fuse.GetInChildren<engine::SpriteRenderer>()->sprite = PointSprites.at(colors[i]);
    }
}

void RingGenerator::Trigger(int code) {
    const int level =
        (code - ElementType::RingGenerator_1) / (ElementType::RingGenerator_2 - ElementType::RingGenerator_1);
    GetObject().Children().front()->Get<engine::SpriteRenderer>()->sprite =
        level >= 1 && level <= int(pictures.size()) ? pictures[level - 1] : nullptr;
}

// --- figures ---

void CarState::Face(Direction direction, int track) {
    if (direction > Direction::Down) return;
    car->SetLocalScale({direction == Direction::Right ? -1 : 1, 1, 1});
    const char* idle = direction == Direction::Up     ? "play2_idle"
                       : direction == Direction::Down ? "play3_idle"
                                                      : "play1_idle";
    carAnim->Play(track, idle, true);
}

}  // namespace Match3Core
