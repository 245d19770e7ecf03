#pragma once
#include "engine/core/Fields.h"

namespace Match3Core {

/// The small settings of a level: music, sounds, and the way out. A press beside it closes it.
class SettingPanel : public engine::Component {
    FIELDS(SettingPanel, engine::Component, soundOpen, soundClose, musicOpen, musicClose, MusicBtnClick, SoundBtnClick,
           ExitBtnClick)
public:
    engine::Ref<engine::Object> soundOpen, soundClose, musicOpen, musicClose;

    void MusicBtnClick();
    void SoundBtnClick();
    void ExitBtnClick();

    void OnEnable() override;
    void LateUpdate() override;

private:
    void ShowSwitches();
};

}  // namespace Match3Core
