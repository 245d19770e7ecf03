#pragma once

#include "engine/ui/BackKey.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "game/Match3Core/ui/BaseUI.h"

namespace Match3Core {

/// The small settings of a level: music, sounds, and the way out.
class SettingPanel : public BaseUI, public engine::BackKeyHandler {
    FIELDS(SettingPanel, BaseUI, soundOpen, soundClose, musicOpen, musicClose, musicBtn, soundBtn, isClick,
           MusicBtnClick, SoundBtnClick, ExitBtnClick, SettingBtnClick)

public:
    engine::Ref<engine::Sprite> soundOpen, soundClose, musicOpen, musicClose;  // the signs of ...
    engine::Ref<engine::Button> musicBtn, soundBtn;
    bool isClick = true;  // a press beside it closes it

    void MusicBtnClick();
    void SoundBtnClick();
    void ExitBtnClick();
    void SettingBtnClick() { SetActive(false); }

    /// Leaves a level that was not begun: that counts as no try.
    static void LeaveUnplayed();

    void OnEnable() override;
    void LateUpdate() override;
    bool TakeBackKey() override {
        SettingBtnClick();
        return true;
    }

private:
    void ShowSwitches();
    void Switched();
};

}  // namespace Match3Core
