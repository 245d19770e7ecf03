#include "game/Match3Core/ui/SettingPanel.h"

#include "engine/core/Application.h"
#include "engine/core/Tween.h"
#include "engine/input/Input.h"
#include "engine/ui/Interface.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/ui/UIManager.h"
#include "game/Match3Core/levels/GameConfig.h"
#include "game/Match3Core/levels/GlobalVariables.h"
#include "game/Match3Core/ui/LevelScreen.h"
#include "game/Match3Core/ui/record/UserDataManager.h"
#include "game/Match3Core/ui/UIMainGamePanel.h"

namespace Match3Core {

REGISTER(SettingPanel)

using engine::Tween;

void SettingPanel::OnEnable() {
    ShowSwitches();
    Tween::KillAll(this);
    GetObject().SetLocalScale(0);
    Tween::Scale(this, 1).Over(0.2f).Ease(engine::Ease::OutBack);
}

void SettingPanel::ShowSwitches() {
    const UserData& player = UserDataManager::Instance()->GetService();
    soundOpen->SetActive(player.soundEnabled);
    soundClose->SetActive(!player.soundEnabled);
    musicOpen->SetActive(player.musicEnabled);
    musicClose->SetActive(!player.musicEnabled);
}

void SettingPanel::LateUpdate() {
    if (!engine::Input::IsPressed()) return;
    const engine::Ref<engine::Object> pressed = engine::Touches::Pressed();
    const engine::Object& settings = UIMainGamePanel::Instance()->btnSetting->GetObject();
    if (pressed && (pressed->IsWithin(&GetObject()) || pressed->IsWithin(&settings))) return;
    Tween::KillAll(this);
    Tween::Scale(this, 0).Over(0.2f).OnComplete([this] { SetActive(false); });
}

void SettingPanel::MusicBtnClick() {
    UserDataManager& player = *UserDataManager::Instance();
    player.SetMusicEnabled(!player.GetService().musicEnabled);
    player.Save();
    ShowSwitches();
}
void SettingPanel::SoundBtnClick() {
    UserDataManager& player = *UserDataManager::Instance();
    player.SetSoundEnabled(!player.GetService().soundEnabled);
    player.Save();
    ShowSwitches();
}

/// A level that was not begun is left at once and costs nothing.
void SettingPanel::ExitBtnClick() {
    const engine::Ref<LevelScreen> screen = LevelScreen::Instance();
    const Match3Logic* logic = Match3Logic::Instance();
    if (!screen || !logic || logic->isFinish) return;
    SetActive(false);
    if (logic->TotleMoveCount() || logic->DropUseNum) return GameModule::UI->OpenPanel(UIType::QuitLevelPanel);
    --engine::Single<GlobalVariables>()->ChallenageNum;
    engine::Single<GameConfig>()->ClearStartChoices();
    screen->OnGameLose();
}

}  // namespace Match3Core
