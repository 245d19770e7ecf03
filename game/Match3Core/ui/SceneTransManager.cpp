// No scene has one: see SceneTransManager.h.
#include "game/Match3Core/ui/SceneTransManager.h"

#include "engine/animation/Animator.h"
#include "engine/core/Random.h"
#include "engine/ui/CanvasGroup.h"
#include "game/Match3Core/runtime/DebugUtils.h"
#include "game/Match3Core/runtime/PoolManager.h"
#include "game/Match3Core/ui/DialogManagerTemp.h"
#include "game/Match3Core/ui/UIMainGamePanel.h"

namespace Match3Core {

REGISTER(BaseSceneManager)
REGISTER(GameSceneManager)
REGISTER(SceneTransManager)

using engine::Animator;
using engine::Object;
using engine::Ref;
using engine::Routine;
using engine::Seconds;

namespace {
engine::PerRun<Ref<SceneTransManager>> instance;
}

void BaseSceneManager::HideUI() {
    if (sceneUI) sceneUI->HideUI();
}

void BaseSceneManager::HideRoles() {
    if (roleNode) roleNode->SetActive(false);
}

void GameSceneManager::Begin() {
    if (const auto switcher = SceneTransManager::Instance()) switcher->currentSceneManager = this;
}

void GameSceneManager::OnApplicationPause(bool paused) {
    DebugUtils::Log(DebugType::Other, "OnApplicationPause {0}", paused);
}

void GameSceneManager::OnDisable() {
    if (sceneUI) engine::Destroy(Ref<Object>(&sceneUI->GetObject()));
}

Ref<SceneTransManager> SceneTransManager::Instance() { return *instance; }

void SceneTransManager::Awake() { instance = this; }

Routine SceneTransManager::Load(UI::SceneType type) {
    engine::Single<GlobalVariables>()->targetScene = type;
    if (const auto display = UIMainGamePanel::Instance(); display && type != UI::SceneType::GameScene)
        engine::Destroy(Ref<Object>(&display->GetObject()));
    PoolManager::Ins().DeSpawnAllEffect();
    GetObject().KeepAcrossScenes();  // it has a curtain to open on the other side
    const auto scene = engine::World::Current().LoadScene(engine::NameOf(type), false);
    co_await engine::Until([&] { return !scene || scene->IsDone(); });
}

void SceneTransManager::TransTo(UI::SceneType type) {
    isReadySwitch = true;
    Start([this, type]() -> Routine {
        co_await Load(type);
        isReadySwitch = false;
    });
}

void SceneTransManager::TransToSwitch(UI::SceneType type) {
    Start([this, type]() -> Routine {
        co_await Load(type);
        HideTip();
        co_await Seconds(0.3f);
        PlayCurtain("lianzi_on");
        co_await Seconds(0.3f);
        PlayScreenSound("curtain_open");
        co_await Seconds(0.7f);
        BuLian->SetActive(false);
        if (const auto dialogs = DialogManagerTemp::Instance()) dialogs->CancelMaskAllDlg();
    });
}

void SceneTransManager::ChangeSceneWithEffect(std::function<void()> action) {
    isReadySwitch = true;
    if (const auto dialogs = DialogManagerTemp::Instance()) dialogs->MaskAllDlg();
    BuLian->SetActive(true);
    PlayCurtain("lianzi_off");
    PlayScreenSound("curtain_close");
    Start([this, action]() -> Routine {
        co_await Seconds(0.5f);
        ShowTip();
        co_await Seconds(1);
        isReadySwitch = false;
        if (action) action();
    });
}

void SceneTransManager::PlayCurtain(const char* state) {
    for (const auto& animator : BuLian->GetAllInChildren<Animator>()) animator->Play(state);
}

void SceneTransManager::ShowTip() {
    if (EffectArray.empty()) return;
    const Ref<Object> tip = engine::Random::Effects().Pick(EffectArray);
    tip->SetActive(true);
    tip->Get<engine::CanvasGroup>()->SetAlpha(1);
    tip->Get<Animator>()->Play("Tip");
}

void SceneTransManager::HideTip() {
    for (const Ref<Object>& tip : EffectArray) {
        if (!tip->IsActiveSelf()) continue;
        tip->Get<Animator>()->Play("HideTip");
        After(0.25f, [tip] { tip->SetActive(false); });
    }
}

}  // namespace Match3Core
