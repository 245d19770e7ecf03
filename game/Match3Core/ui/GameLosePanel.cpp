#include "game/Match3Core/ui/GameLosePanel.h"

#include "engine/core/Application.h"
#include "engine/core/Random.h"
#include "engine/ui/Image.h"
#include "game/framework/ads/AdsManager.h"
#include "game/framework/core/GameModule.h"
#include "game/Match3Core/element/MatchTypeTool.h"
#include "game/Match3Core/element/TargetTool.h"
#include "game/Match3Core/runtime/BoardView.h"
#include "game/Match3Core/runtime/Effects.h"
#include "game/Match3Core/ui/Counters.h"
#include "game/Match3Core/ui/LevelScreen.h"
#include "game/Match3Core/ui/record/UserDataManager.h"
#include "game/persistence/profile/QzPlayerSettings.h"

namespace Match3Core {

REGISTER(GameLosePanel)
REGISTER(QuitLevelPanel)

using engine::Ref;

namespace {
constexpr int continuesBought = 6;  // the statistics entry
}

AddMovesConfigData GameLosePanel::Offer() const {
    const Match3Logic* logic = Match3Logic::Instance();
    return AddMovesConfig::GetAddMovesData(logic ? logic->continueNum : 1);
}

void GameLosePanel::Open(const PanelData&) {
    PlaySound("level_fail");
    const AddMovesConfigData offer = Offer();
    MoveCount->text = fmt::format("+{}", offer.Moves);
    GlodNum->text = WalletCounter::Text(offer.GoldNum);
    OnUpdate();
    for (const auto& [name, given] :
         {std::pair{"Bee", offer.Bee}, {"Rocket", offer.Rocket}, {"Bomb", offer.Bomb}, {"Crown", offer.Crown}})
        extras->Find(name)->SetActive(given > 0);
    ShowGoals();
}

void GameLosePanel::OnUpdate() {
    const int coins = UserDataManager::Instance()->GetCoin();
    totalGold->text = WalletCounter::Text(coins);
    confirmBtn->interactable = coins >= Offer().GoldNum;
}

void GameLosePanel::ShowGoals() {
    goalCells_.Reset(goalCell, Grid);
    for (const auto& [kind, left] : *TargetTool::targetDic) {
        if (left <= 0) continue;
        const Ref<engine::Object> cell = goalCells_.Next();
        cell->Find("Icon")->Get<engine::Image>()->sprite = BoardView::Picture(MatchTypeTool::PictureOf(kind));
        cell->Find("Amount")->Get<engine::Label>()->text = std::to_string(left);
    }
}

void GameLosePanel::BtnConfirmClicked() {
    const AddMovesConfigData offer = Offer();
    WalletManager& wallet = QzPlayerSettings::instance()->walletManager;
    if (!IsOpened || !wallet.CanBuyItemWithPrice(offer.GoldNum, CurrencyType::coins)) return;
    wallet.BuyItem(offer.GoldNum, CurrencyType::coins);
    UserDataManager& player = *UserDataManager::Instance();
    ++player.GetService().boosterPurchaseData[continuesBought];
    player.Save();
    player.NoteFewCoins();
    GoOn();
}

void GameLosePanel::BtnAdsConfirmClicked() {
    GameModule::Ads->ShowReward(AdsRewardType::Moves, [self = Ref<GameLosePanel>(this)] {
        if (self && self->IsOpened) self->GoOn();
    });
}

void GameLosePanel::GoOn() {
    const AddMovesConfigData offer = Offer();
    ClosePanel();
    Match3Logic* logic = Match3Logic::Instance();
    if (!logic) return;
    std::vector<ElementType> pieces;
    if (offer.Bee) pieces.push_back(ElementType::FlyBomb);
    if (offer.Rocket)
        pieces.push_back(engine::Random::Play().Chance(0.5f) ? ElementType::HorizontalBomb : ElementType::VerticalBomb);
    if (offer.Crown) pieces.push_back(ElementType::ColorBomb);
    if (offer.Bomb) pieces.push_back(ElementType::AreaBomb);
    for (ElementType piece : pieces) logic->currentBoard->RandomOneCellToCreateCustomElement(piece);
    // The player sees them arrive before going on.
    logic->updates.AddTimer(pieces.empty() ? 0 : 1, [logic, moves = offer.Moves] { logic->AddMoves(moves); });
}

void GameLosePanel::BtnCloseClicked() {
    if (!IsOpened) return;
    ClosePanel();
    if (const auto screen = LevelScreen::Instance()) screen->OnGameLose();
}

void QuitLevelPanel::QuitBtnClick() {
    if (!IsOpened) return;
    ClosePanel();
    UserDataManager::Instance()->NoteNoLife();
    if (const auto screen = LevelScreen::Instance()) screen->OnGameLose();
}

}  // namespace Match3Core
