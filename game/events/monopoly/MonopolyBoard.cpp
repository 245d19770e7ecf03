#include "game/events/monopoly/MonopolyBoard.h"

#include "engine/Engine.h"
#include "game/events/monopoly/MonopolyManager.h"

using namespace engine;

REGISTER(MonopolyGrid)
REGISTER(MonopolyMap)
REGISTER(MonopolyPlayer)

namespace {
MonopolyManager& Tour() { return *MonopolyManager::Instance(); }
}  // namespace

void MonopolyGrid::Init(int gridId) {
    gridId_ = gridId;
    isUnlock_ = Tour().IsUnlockReward(gridId);
    spriteRenderer->SetActive(isUnlock_);
    plan->sprite = spriteRenderer->sprite;
    plan->SetActive(!isUnlock_);
}

void MonopolyGrid::LevelUp() {
    if (std::exchange(isUnlock_, true)) return Tour().FinishAnimation();
    plan->SetActive(false);
    spriteRenderer->SetActive(true);
    spriteRenderer->GetObject().SetLocalScale(0);
    Tween::Scale(spriteRenderer, 1).Over(0.3f).Ease(Ease::OutBack);
    Tour().LevelUpCompleted(gridId_);
}

void MonopolyMap::Init(const MonopolyMapData::MapData& mapData) {
    for (size_t i = 0; i < monopolyGrids.size(); ++i) {
        monopolyGrids[i]->spriteRenderer->sprite = mapData.mapGridList.at(i).picture;
        monopolyGrids[i]->Init(mapData.mapGridList[i].gridId);
    }
}

std::vector<Vec3> MonopolyMap::GetPathToDestination(int step, int beforeStep) const {
    std::vector<Vec3> stops;
    for (int i = 1; i <= step; ++i) stops.push_back(GetDestination(beforeStep + i)->targetPos->Position());
    return stops;
}

Ref<MonopolyGrid> MonopolyMap::ReachDestination(int step) {
    const Ref<MonopolyGrid> grid = GetDestination(step);
    Upgrade(*grid);
    if (grid->IsUnlock()) Tour().ClaimReward(grid->GridId(), true);
    return grid;
}

void MonopolyMap::Upgrade(const MonopolyGrid& grid) { Tour().GridLevelUp(grid.GridId(), 1); }

MonopolyPlayer::Side MonopolyPlayer::SideAt(int step) const {
    const int id = map_->GetDestination(step)->GridId();
    if (id <= 3) return {bottomTrans, bottomRotation};
    if (id <= 5) return {rightTrans, rightRotation};
    if (id <= 8) return {topTrans, topRotation};
    return {leftTrans, leftRotation};
}

void MonopolyPlayer::Init(Ref<MonopolyMap> map) {
    map_ = std::move(map);
    GetObject().SetPosition(map_->GetDestination(MonopolyManager::TotalStep())->targetPos->Position());
    model->SetLocalAngles(SideAt(MonopolyManager::TotalStep()).rotation);
}

/// The short way round.
void MonopolyPlayer::TurnTo(Vec3 rotation) {
    const Vec3 from = model->LocalAngles();
    for (int axis = 0; axis < 3; ++axis)
        rotation[axis] = from[axis] + std::remainder(rotation[axis] - from[axis], 360.f);
    Tween::Rotate(model, rotation).Over(0.2f);
}

Routine MonopolyPlayer::MoveStep(int step, int beforeStep) {
    constexpr float secondsForPlace = 0.8f;
    const std::vector<Vec3> stops = map_->GetPathToDestination(step, beforeStep);
    for (int i = 0; i < step; ++i) {
        float seconds = secondsForPlace;
        if (const Side next = SideAt(beforeStep + i + 1); !(next.corner == SideAt(beforeStep + i).corner)) {
            seconds /= 2;
            co_await Tween::Move(this, next.corner->Position()).Over(seconds).Ease(Ease::Linear);
            TurnTo(next.rotation);
        }
        co_await Tween::Move(this, stops[size_t(i)]).Over(seconds).Ease(Ease::Linear);
    }
}

/// Lets the main camera show the town.
class MonopolyCamera : public Component {
    FIELDS(MonopolyCamera, Component, mainCamera)
public:
    Ref<Camera> mainCamera;

    void Begin() override {
        if (!mainCamera) mainCamera = Camera::Main();
        if (mainCamera) mainCamera->stack.push_back(Get<Camera>());
    }
};
REGISTER(MonopolyCamera)
