#pragma once
#include <array>

#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "game/Match3Core/runtime/Match3Logic.h"

namespace Match3Core {

/// A booster of the bar: its picture, how many there are, or a lock.
class UIBoosterCell : public engine::Component {
    FIELDS(UIBoosterCell, engine::Component, itemUnlockImage, itemNumImage, itemNumText, itemBuyImage, particleEfx,
           lockTextCell, free, toggle, Select, Buy, ShowLockHint)
public:
    engine::Ref<engine::Object> itemUnlockImage, itemNumImage, itemBuyImage, particleEfx, lockTextCell, free;
    engine::Ref<engine::Label> itemNumText;
    engine::Ref<engine::Button> toggle;
    int index = 0;

    void Select();
    void Buy();
    void ShowLockHint();
};

/// The boosters that can be used during a level. Choosing one arms it; the next tap on the board uses it.
class BoosterBar : public engine::Component {
    FIELDS(BoosterBar, engine::Component, boosterCells, shuffleMask, mask, UseShuffle, Cancel)
public:
    static constexpr int cellNum = 4;
    static constexpr std::array<DropType, cellNum> buyTypes{DropType::Spoon, DropType::RowRocket, DropType::ColRocket,
                                                            DropType::Shuffle};

    std::vector<engine::Ref<UIBoosterCell>> boosterCells;
    engine::Ref<engine::Object> shuffleMask;  // asks before all pieces are shuffled
    engine::Ref<engine::Object> mask;         // says what to do with the chosen booster

    void Attend(Match3Logic& logic);
    void ShowItem();
    void OnSelected(int index);
    void UseShuffle();
    void Cancel();
    void OpenShop(int index);
    void LockButtonClick(int index);

    void Awake() override;
    void OnDestroy() override;

private:
    int Owned(int index) const;
    bool IsFree(int index) const;
    void DropUsed(DropType type, bool isSuccessful);
    void PlayerCanPlay(bool can);
    void ShowChosen(int index);  // -1 for none

    engine::Ref<Match3Logic> logic_;
    std::array<int, cellNum> used_{};  // in this level
    int chosen_ = -1;
};

}  // namespace Match3Core
