#pragma once
#include "game/events/season_battle/combat/OutcomeCard.h"

/// What covers the duel: a mask while it is not the player's turn, and the panel of its end.
class SeasonUIManager : public engine::Component {
    FIELDS(SeasonUIManager, engine::Component, blockMask, winPanel, lostPanel)
public:
    static constexpr int prize = 100;  // coins

    engine::Ref<engine::Object> blockMask, lostPanel;
    engine::Ref<OutcomeCard> winPanel;

    /// Once the duel is decided, it stays.
    void BlockMaskSwitch(bool isOpen);
    /// Pays the prize and counts the battle, once.
    void GrantWin();
    void ShowWinPanel();
    void ShowLostPanel() { lostPanel->SetActive(true); }

private:
    bool isGranted_ = false;
};
