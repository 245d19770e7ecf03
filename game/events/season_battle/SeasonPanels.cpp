// The ways into the duel and out of it.
#include "engine/Engine.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "game/events/season_battle/SeasonLevelGameManager.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/ui/UIManager.h"
#include "game/garage/guides/GuideManager.h"
#include "game/garage/MainEntryButtons.h"
#include "game/garage/RoadToLevels.h"
#include "game/persistence/savemodel/GameModelManager.h"
#include "game/shared/sound/QzSoundSystem.h"

using namespace engine;

/// Into the season, from the home screen, once somebody has told of it.
class SeasonLevelEntryBtn : public MainEntryBtnBase {
    FIELDS(SeasonLevelEntryBtn, MainEntryBtnBase)
public:
    void Refresh() override {
        const auto& seen = GameModelManager::GetGameModel().dialogModel;
        SetActive(seen && seen->isFirstOpenSeasonLevel);
    }
    void OnClick() override { GameModule::UI->OpenPanel(UIType::SeasonPregamePanel); }
};
REGISTER(SeasonLevelEntryBtn)

/// The battles of the season, and the way into the next one.
class SeasonPregamePanel : public CommonPopupPanelBase {
    FIELDS(SeasonPregamePanel, CommonPopupPanelBase, levelList, passLevelSprite, nextLevelSprite, words, playBtn, Play)
public:
    std::vector<Ref<Image>> levelList;  // a marker for each battle
    Ref<Sprite> passLevelSprite;        // of those that are won
    Ref<Sprite> nextLevelSprite;        // of the one that the button starts
    Ref<Label> words;                   // what it is about, or why the button is grey
    Ref<Button> playBtn;

    void Awake() override { lockedSprite_ = levelList.back()->sprite; }

    /// All anew: another save may have won fewer.
    void Open(const PanelData& userData) override {
        const int passedLevel = SeasonLevelGameManager::Model().passedLevel;
        for (int i = 0; i < int(levelList.size()); ++i)
            levelList[i]->sprite = i < passedLevel ? passLevelSprite : lockedSprite_;
        playBtn->interactable = passedLevel < int(levelList.size());
        if (playBtn->interactable) levelList[passedLevel]->sprite = nextLevelSprite;
        words->SetKey(playBtn->interactable ? "SeasonBattleWords" : "SeasonBattleAllWon");
        if (!userData.Is<Sample>()) onAnimationFinish.Add(this, &SeasonPregamePanel::GuideFirstOpening);
    }
    PanelData SampleData() override { return Sample(); }

    void Play() {
        if (const auto road = RoadToLevels::Instance()) road->StartSeasonGame();
        ClosePanel();
    }

private:
    struct Sample {};  // spends no guide

    void GuideFirstOpening() {
        if (!IsOpened || std::exchange(SeasonLevelGameManager::Model().isFirstOpenSeasonPregamePanel, true)) return;
        GuideManager::Instance()->AddGuide(GuideData(playBtn, {}, false));
        GuideManager::Instance()->ShowGuide(0, {}, Vec3(0), true);
        GameModelManager::Save();
    }

    Ref<Sprite> lockedSprite_;
};
REGISTER(SeasonPregamePanel)

class SeasonExitButton : public Component {
    FIELDS(SeasonExitButton, Component, OpenExitConfirmPanel)
public:
    void OpenExitConfirmPanel() { GameModule::UI->OpenPanel(UIType::SeasonExitConfirmPanel); }
};
REGISTER(SeasonExitButton)

/// Asks whether to leave the duel.
class SeasonUIExitConfirmPanel : public ScalePopupPanelBase {
    FIELDS(SeasonUIExitConfirmPanel, ScalePopupPanelBase, mask, OnQuitButtonClicked, HideMask)
public:
    Ref<Image> mask;

    void Open(const PanelData&) override { fading_ = Tween::Fade(mask, 1).Over(0.4f).Ease(Ease::InQuart); }

    void Close() override {
        QzSoundSystem::Play(SFXType::TipClose);
        HideMask();
        SetActive(false);
    }

    void OnQuitButtonClicked() {
        if (const auto duel = SeasonLevelGameManager::Instance()) duel->QuitGame();
        ClosePanel();
    }

    void HideMask() {
        fading_.Kill();
        mask->color = Color{1, 1, 1, 0};
    }

private:
    Tween fading_;
};
REGISTER(SeasonUIExitConfirmPanel)
