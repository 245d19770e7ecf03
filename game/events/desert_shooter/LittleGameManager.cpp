#include "game/events/desert_shooter/LittleGameManager.h"

#include "engine/Engine.h"
#include "engine/render/Camera.h"
#include "engine/render/Graphics.h"
#include "engine/storage/Storage.h"
#include "game/events/common/Outing.h"
#include "game/framework/analytics/ProductAnalyticsTrack.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/ui/UIManager.h"
#include "game/garage/cars/CarsDB.h"
#include "game/garage/MainEntryButtons.h"
#include "game/persistence/economy/RewardManager.h"
#include "game/persistence/economy/RewardPopup.h"
#include "game/shared/sound/QzSoundSystem.h"

using namespace engine;

REGISTER(LittleGameManager)
REGISTER(EnterLittleGamePanel)

namespace {
constexpr float kFireRate = 0.15f, kRamsEnemy = 30;
constexpr int kDamage = 40, kSpread = 8;
constexpr const char *kKills = "KilledEnemiesCount", *kTickets = "GotNoADsCount", *kGuide = "DesertCarGuide";

/// Units of the interface in a pixel.
float Unit(const Object& canvas) { return canvas.Size().y / float(Graphics::Current().Height()); }
Preferences& Flags() { return Application::Current().storage->preferences; }
}  // namespace

void LittleGameManager::Begin() {
    player->OnHealthChanged.Add(this, [this](float part) { playerHp->fillAmount = part; });
    player->destroyed.Add(this, [this] {
        playerCanMove_ = false;
        aimCanvas->SetActive(false);
        After(1.5f, [this] { endPanel->SetActive(true); });
    });
}

void LittleGameManager::EnterGame() {
    startPanel->SetActive(false);
    Start(StartGame());
}

Routine LittleGameManager::StartGame() {
    enemyNum_ = totalEnemyNum;
    co_await Seconds(2);
    aimCanvas->SetActive(true);
    playerCanMove_ = true;
    CreateNewEnemy();
    co_await Seconds(1);
    const bool isFirst = Flags().GetInt(kGuide) == 0;
    guidePanel->SetActive(isFirst);
    Flags().SetInt(kGuide, 1);
}

void LittleGameManager::CreateNewEnemy() {
    current_ = Clone(enemy, enemy->GetObject().Parent());
    current_->SetActive(true);
    enemyHp->fillAmount = 1;
    current_->OnHealthChanged.Add(this, [this](float part) { enemyHp->fillAmount = part; });
    current_->hit.Add(this, &LittleGameManager::ShowDamageText);
    current_->destroyed.Add(this, &LittleGameManager::DefeatedAnEnemy);
    current_->Attack(*player, [this] { Ram(); });
}

/// Who swerves back just then strikes the enemy instead.
void LittleGameManager::Ram() {
    if (player->isStrikeBack)
        current_->Lose(kRamsEnemy);
    else
        player->Lose(float(60 + Random::Effects().Range(-10, 10)));
}

void LittleGameManager::DefeatedAnEnemy() {
    marks[size_t(std::clamp(totalEnemyNum - enemyNum_, 0, int(marks.size()) - 1))]->SetActive(true);
    Destroy(Ref<Object>(&current_->GetObject()), 3);
    if (--enemyNum_ <= 0) return PlayerWin();
    After(3.5f, [this] {
        if (player->CurrentHealth() > 0) CreateNewEnemy();
    });
}

void LittleGameManager::PlayerWin() {
    playerCanMove_ = false;
    aimCanvas->SetActive(false);
    Tween::MoveLocalX(player, 0).Over(1);
    Tween::MoveLocal(player, {0, 0, 40}).Over(2.5f).Ease(Ease::InQuad).Delay(1);
    After(3.5f, [this] {
        winPanel->SetActive(true);
        OpenRewardPanel();
    });
}

void LittleGameManager::OpenRewardPanel() {
    std::vector<Reward> rewards{Reward{.Amount = totalEnemyNum * 10, .IconPath = "Coins"}};
    int kills = Flags().GetInt(kKills) + totalEnemyNum;
    if (kills >= killsForTicket) {
        kills -= killsForTicket;
        const int times = Flags().GetInt(kTickets) + 1;
        Flags().SetInt(kTickets, times);
        if (times <= mostTickets)
            rewards.push_back(Reward{.RewardType = RewardType::Ticket, .Amount = 1, .IconPath = "icon/ticket"});
    }
    Flags().SetInt(kKills, kills);
    GameModule::RewardManager->SaveRewards(rewards);
    GameModule::UI->OpenPanel(UIType::RewardPopup, RewardPopupUserData{rewards});
}

void LittleGameManager::BackToMainMenu() { Outing::Return("Ashgully"); }

// --- the gun ---

void LittleGameManager::OnTouchDown(const Touch&) {
    isFiring_ = playerCanMove_;
    untilShot_ = kFireRate;
    guidePanel->SetActive(false);
}
void LittleGameManager::OnTouchUp(const Touch&) {
    if (std::exchange(isFiring_, false) && playerCanMove_) player->Dodge();
}

/// The reticle moves faster than the finger, within the upper half of the screen.
void LittleGameManager::OnDrag(const Touch& touch) {
    const Vec2 window = aimCanvas->Size(), place = aim->AnchoredPosition() + touch.moved * Unit(*aimCanvas) * 3.f;
    aim->SetAnchoredPosition(
        {std::clamp(place.x, -window.x / 2, window.x / 2), std::clamp(place.y, 0.f, window.y / 2)});
}

void LittleGameManager::Update() {
    if (!isFiring_ || !playerCanMove_) return;
    for (untilShot_ -= Time::Delta(); untilShot_ <= 0; untilShot_ += kFireRate) Shoot();
}

void LittleGameManager::Shoot() {
    const Vec2 window = aimCanvas->Size(), pixel = (aim->AnchoredPosition() + window / 2.f) / Unit(*aimCanvas);
    const Ref<Camera> camera = eye->Get<Camera>();
    const Vec3 from = eye->Position(), far = camera->ToWorld(pixel, 60);
    const auto target =
        current_ && current_->CurrentHealth() > 0 ? current_->Cast({from, glm::normalize(far - from)}) : std::nullopt;
    const Vec3 to = target ? target->point : far;
    const Ref<Object> flying = Clone(bullet, bullet->Parent());
    flying->SetActive(true);
    flying->SetParent(nullptr, true);
    const int damage = kDamage + Random::Effects().Range(-kSpread, kSpread);
    Tween::Move(flying, to)
        .Over(std::clamp(glm::distance(flying->Position(), to) / 90, 0.03f, 0.5f))
        .Ease(Ease::Linear)
        .OnComplete([=, enemy = current_] {
            Destroy(flying);
            if (target && enemy && target->piece) enemy->Affected(*target, damage);
        });
}

void LittleGameManager::ShowDamageText(Vec3 place, int damage) {
    const Vec2 window = aimCanvas->Size(), pixel = Vec2(eye->Get<Camera>()->ToScreen(place));
    const Ref<Label> text = Clone(damageText, damageText->GetObject().Parent());
    text->SetActive(true);
    text->text = std::to_string(damage);
    const Vec2 at = pixel * Unit(*aimCanvas) - window / 2.f, drift(Random::Effects().Range(-50.f, 50.f), 170);
    text->GetObject().SetAnchoredPosition(at);
    Tween::MoveAnchored(text, at + drift).Over(0.3f).OnComplete([text] {
        Destroy(Ref<Object>(&text->GetObject()), 0.15f);
    });
}

// --- the way in ---

void EnterLittleGamePanel::Open(const PanelData&) {
    const bool pays = Flags().GetInt(kKills) + 3 >= LittleGameManager::killsForTicket &&
                      Flags().GetInt(kTickets) < LittleGameManager::mostTickets;
    noAdNumText->text = pays ? "1" : "0";
}

void EnterLittleGamePanel::OpenAshgully() {
    Outing::Go("Ashgully");
    ClosePanel();
}

/// Into the desert, from the home screen, once the second car is finished.
class AshgullyEntryButton : public MainEntryBtnBase {
    FIELDS(AshgullyEntryButton, MainEntryBtnBase)
public:
    void Refresh() override {
        const auto cars = CarsDB::instance();
        SetActive(cars && cars->carsList.size() > 1 && cars->carsList[1].isPassed());
    }
    void OnClick() override {
        ProductAnalyticsTrack::IndependentEventRecord("desertcarclick");
        GameModule::UI->OpenPanel(UIType::DesertCarPanel);
        QzSoundSystem::Play(SFXType::TipOpen);
    }
};
REGISTER(AshgullyEntryButton)
