#include "game/events/monopoly/MonopolyBoard.h"

#include <algorithm>

#include "engine/Engine.h"
#include "game/events/common/Outing.h"
#include "game/framework/analytics/ProductAnalyticsTrack.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/ui/UIManager.h"
#include "game/garage/MainEntryButtons.h"
#include "game/persistence/economy/RewardManager.h"
#include "game/persistence/economy/RewardPopup.h"
#include "game/shared/sound/QzSoundSystem.h"

using namespace engine;

REGISTER(MonopolyGrid)
REGISTER(MonopolyPlayer)
REGISTER(MonopolyReward)
REGISTER(MonopolyPanel)

namespace {
MonopolyManager& Tour() { return *MonopolyManager::Instance(); }
constexpr float kStepTime = 0.8f;
}  // namespace

void MonopolyGrid::Init(int gridId) {
    house->sprite = Assets::Get<Sprite>(Tour().Place(gridId).picture);
    house->SetActive(Tour().IsUnlockReward(gridId));
}

void MonopolyGrid::ShowHouse() {
    const Vec3 size = house->GetObject().LocalScale();
    house->SetActive(true);
    house->GetObject().SetLocalScale(0);
    Tween::Scale(house, size).Over(0.3f).Ease(Ease::OutBack);
}

void MonopolyPlayer::Place(const MonopolyGrid& grid, Vec3 next) {
    GetObject().SetPosition(grid.targetPos->Position());
    const Vec3 way = next - GetObject().Position();
    model->SetLocalAngles(
        {0, 0, std::abs(way.x) > std::abs(way.y) ? (way.x > 0 ? 0.f : 180.f) : (way.y > 0 ? 90.f : -90.f)});
}

Routine MonopolyPlayer::Drive(Vec3 to, float time) {
    const Vec3 way = to - GetObject().Position();
    const float angle = glm::degrees(std::atan2(way.y, way.x)),
                turn = std::remainder(angle - model->LocalAngles().z, 360.f);
    Tween::Rotate(model, model->LocalAngles().z + turn).Over(0.2f);
    co_await Tween::Move(this, to).Over(time).Ease(Ease::Linear);
}

/// From one side of the block to the next the way leads round the corner that lies further out.
Routine MonopolyPlayer::MoveTo(const MonopolyGrid& grid) {
    const Vec3 from = GetObject().Position(), to = grid.targetPos->Position(),
               middle = grid.GetObject().Parent()->Position();
    if (std::abs(from.x - to.x) > 0.1f && std::abs(from.y - to.y) > 0.1f) {
        const auto out = [&](float a, float b, float center) {
            return std::abs(a - center) > std::abs(b - center) ? a : b;
        };
        const Vec3 corner(out(from.x, to.x, middle.x), out(from.y, to.y, middle.y), from.z);
        co_await Drive(corner, kStepTime / 2);
        co_await Drive(to, kStepTime / 2);
    } else {
        co_await Drive(to, kStepTime);
    }
}

void MonopolyReward::Init(int id) {
    gridId = id;
    const auto& place = Tour().Place(gridId);
    title->SetKey(place.gridName);
    description->SetKey(place.gridDescription);
    picture->sprite = Assets::Get<Sprite>(place.picture);
    reward->SetActive(false);
    for (int rewardId : place.unlockRewards) {
        const auto entry = GameModule::RewardManager->GetReward(rewardId);
        if (!entry) continue;
        const Ref<RewardItemView> view = Clone(reward, reward->GetObject().Parent());
        view->SetActive(true);
        view->SetItemInfo(*entry);
    }
    Refresh();
}

void MonopolyReward::Refresh() {
    const bool open = Tour().IsUnlockReward(gridId), claimed = Tour().IsClaimReward(gridId);
    lock->SetActive(!open);
    getBtn->SetActive(open && !claimed);
    claimedMark->SetActive(claimed);
    description->SetActive(claimed);
    reward->GetObject().Parent()->SetActive(!claimed);
    plate->sprite = Assets::Get<Sprite>(open && !claimed ? "ui/row_gold" : "ui/row_cream");
}

void MonopolyReward::Claim() {
    QzSoundSystem::Play(SFXType::ButtonPress);
    Tour().ClaimReward(gridId);
    GetObject().GetInParents<MonopolyPanel>()->Refresh();
}

int MonopolyReward::Order() const { return Tour().IsClaimReward(gridId) ? 2 : Tour().IsUnlockReward(gridId) ? 0 : 1; }

void MonopolyPanel::Begin() {
    grids = map->GetAllInChildren<MonopolyGrid>(true);
    row->SetActive(false);
    for (int id = 1; id <= int(grids.size()); ++id) {
        grids[id - 1]->Init(id);
        const Ref<MonopolyReward> line = Clone(row, row->GetObject().Parent());
        line->SetActive(true);
        line->Init(id);
        rewards.push_back(line);
    }
    const int here = Tour().TotalStep();
    player->Place(*grids[Tour().PlaceAt(here) - 1], grids[Tour().PlaceAt(here + 1) - 1]->targetPos->Position());
    Refresh();
}

void MonopolyPanel::Refresh() {
    curSpinText->text = std::to_string(Tour().SpinCount());
    std::vector<Ref<MonopolyReward>> order = rewards;
    std::stable_sort(order.begin(), order.end(), [](const auto& a, const auto& b) { return a->Order() < b->Order(); });
    for (const auto& line : order) {
        line->Refresh();
        line->GetObject().SetSiblingIndex(-1);
    }
    scroll->SetScrolledPart({0, 0});
}

void MonopolyPanel::Spin() {
    QzSoundSystem::Play(SFXType::ButtonPress);
    if (const int eyes = Tour().Roll()) Start(Turn(eyes));
}

Routine MonopolyPanel::Turn(int eyes) {
    spinBtn->interactable = false;
    curSpinText->text = std::to_string(Tour().SpinCount());
    die->Play("Roll");
    co_await Seconds(0.7f);
    die->Play(std::to_string(eyes));
    co_await Seconds(0.4f);
    const int from = Tour().TotalStep();
    const std::vector<Reward> pay = Tour().Arrive(eyes);  // counts already, should the game be closed on the way
    for (int i = 1; i <= eyes; ++i) co_await player->MoveTo(*grids[Tour().PlaceAt(from + i) - 1]);
    if (!pay.empty()) {
        GameModule::UI->OpenPanel(UIType::RewardPopup, RewardPopupUserData{pay});
    } else {
        const int place = Tour().PlaceAt(from + eyes);
        grids[place - 1]->ShowHouse();
        Refresh();
        Tween::PunchScale(rewards[place - 1], Vec3(0.12f), 3).Over(0.5f);
    }
    spinBtn->interactable = true;
}

void MonopolyPanel::Close() { Outing::Return("Monopoly"); }

/// On tour, from the home screen.
class MonopolyEntryBtn : public MainEntryBtnBase {
    FIELDS(MonopolyEntryBtn, MainEntryBtnBase)
public:
    void Refresh() override {
        Tour().CheckUnlock();
        SetActive(Tour().IsUnlock());
    }
    void OnClick() override {
        ProductAnalyticsTrack::IndependentEventRecord("monopolyclick");
        Outing::Go("Monopoly");
    }
};
REGISTER(MonopolyEntryBtn)
