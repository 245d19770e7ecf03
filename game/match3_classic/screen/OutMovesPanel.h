#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "game/framework/ui/PanelBase.h"
#include "game/match3_classic/game/Match3Game.h"

namespace QzMatch3 {

/// What the panel below is opened with.
struct OutMovesRewardData {
    engine::Delegate<const engine::Ref<Match3Game>&> callBack;
    engine::Delegate<> notUseCallBack;
    engine::Ref<Match3Game> game;
};

/// Offers an item that gives extra moves before anything else.
class OutMovesPanel : public CommonPopupPanelBase {
    FIELDS(OutMovesPanel, CommonPopupPanelBase, itemNum, words, continueButton, backButton)
public:
    static constexpr int movesOfItem = 5;
    engine::Ref<engine::Label> itemNum, words;
    engine::Ref<engine::Button> continueButton, backButton;

    void Open(const PanelData& userData) override;
    void Close() override;
    void OnContinue();
    void OnClickCloseBtn() override;

private:
    OutMovesRewardData data_;
};

}  // namespace QzMatch3
