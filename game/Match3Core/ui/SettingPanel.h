#pragma once

#include "game/Match3Core/ui/BaseUI.h"

namespace Match3Core {

/// The small settings of a level: music, sounds, and the way out.
class SettingPanel : public BaseUI {
    FIELDS(SettingPanel, BaseUI, soundOpen, soundClose, musicOpen, musicClose, isClick, MusicBtnClick, SoundBtnClick,
           ExitBtnClick, SettingBtnClick)

public:
    engine::Ref<engine::Object> soundOpen, soundClose, musicOpen, musicClose;
    bool isClick = true;  // a press beside it closes it

    void MusicBtnClick();
    void SoundBtnClick();
    void ExitBtnClick();
    void SettingBtnClick() { SetActive(false); }

    /// Leaves a level that was not begun: that counts as no try.
    static void LeaveUnplayed();

    void OnEnable() override;
    void LateUpdate() override;

private:
    void ShowSwitches();
    void Switched();
};

}  // namespace Match3Core
