#include "game/events/season_battle/SeasonPanels.h"

#include "engine/Engine.h"
#include "game/events/season_battle/SeasonLevelGameManager.h"
#include "game/framework/ads/AdsManager.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/ui/UIManager.h"
#include "game/garage/AssembleCarScreen.h"
#include "game/garage/guides/GuideManager.h"
#include "game/garage/MainEntryButtons.h"
#include "game/garage/story/DialogSystem.h"
#include "game/garage/story/Speaker.h"
#include "game/persistence/savemodel/GameModelManager.h"

using namespace engine;

REGISTER(SeasonPregamePanel)
REGISTER(SeasonUIExitConfirmPanel)
REGISTER(CharacterInfoUI)
REGISTER(SeasonCardManager)

void SeasonPregamePanel::Open(const PanelData&) {
    SeasonBattleModel& model = SeasonLevelGameManager::Model();
    for (int i = 0; i < int(levelList.size()); ++i) levelList[i]->Find("Won")->SetActive(i < model.passedLevel);
    playBtn->interactable = model.passedLevel < int(levelList.size());
    if (std::exchange(model.isFirstOpenSeasonPregamePanel, true)) return;
    GameModelManager::Save();
    GuideManager::Instance()->ShowGuide({playBtn});
}

void SeasonPregamePanel::Play() {
    if (const auto garage = AssembleCarScreen::Instance()) garage->StartSeasonGame();
    ClosePanel();
}

void SeasonUIExitConfirmPanel::OnQuitButtonClicked() {
    if (const auto battle = SeasonLevelGameManager::Instance()) battle->QuitGame();
    ClosePanel();
}

/// Asks whether to leave the duel, or leaves it.
class DuelButton : public Component {
    FIELDS(DuelButton, Component, leaves)
public:
    bool leaves = false;

    void Awake() override {
        Get<Button>()->onClick.Add(this, [this] {
            if (leaves)
                SeasonLevelGameManager::Instance()->QuitGame();
            else
                GameModule::UI->OpenPanel(UIType::SeasonExitConfirmPanel);
        });
    }
};
REGISTER(DuelButton)

void CharacterInfoUI::Begin() {
    CarsDB& cars = *CarsDB::instance();
    const CarsDB::Car& shown = car->isEnemy ? *cars.GetRandomCar() : *cars.Active();
    characterImage->sprite = Speaker::PictureOf(NameOf(shown.character));
    characterName->SetKey(std::string(NameOf(shown.character)));
    car->OnHealthChanged.Add(this, &CharacterInfoUI::UpdateHealthUI);
    hpFill->fillAmount = 1;
}

void CharacterInfoUI::UpdateHealthUI(int health) {
    const float fill = float(std::max(health, 0)) / SeasonCarCtrl::maxHealth;
    if (fill > hpFill->fillAmount)
        Tween::Sequence().Append(Tween::Scale(hpFill, 1.1f).Over(0.1f)).Append(Tween::Scale(hpFill, 1).Over(0.1f));
    Tween::Value(hpFill->fillAmount, fill, [bar = hpFill](float value) { bar->fillAmount = value; })
        .Over(0.1f)
        .With(Ref<Managed>(this));
}

void SeasonCardManager::Begin() {
    const SeasonSkillData* skill = SeasonSkillDB::instance().EnhancedAt(SeasonLevelGameManager::Model().passedLevel);
    if (!skill) return SetActive(false);
    for (size_t i = 0; i < cards.size(); ++i) {
        cards[i]->Find("Picture")->Get<Image>()->sprite = Assets::Get<Sprite>(skill->skillImg);
        cards[i]->Find("Name")->Get<Label>()->SetKey(skill->skillName);
        cards[i]->Find("Info")->Get<Label>()->SetKey(i ? skill->adSkillEffectInfo : skill->skillEffectInfo);
    }
}

/// The cards go at once; a video that is broken off changes nothing.
void SeasonCardManager::PickWithVideo() {
    GameModule::Ads->ShowReward(AdsRewardType::SeasonLevelCard, [] {
        if (const auto battle = SeasonLevelGameManager::Instance())
            battle->skillManager->Init(SeasonLevelGameManager::Model().passedLevel, true);
    });
    Hide();
}

void SeasonCardManager::Hide() {
    for (const auto& card : cards) Tween::MoveAnchored(card, {card->AnchoredPosition().x, -1000}).Over(0.5f);
    After(0.5f, [this] { SetActive(false); });
}

/// Into the season, from the home screen.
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
