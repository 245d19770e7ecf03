#pragma once

#include <array>

#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"
#include "game/Match3Core/levels/tutorial/GuideMask.h"
#include "game/Match3Core/runtime/Match3Logic.h"
#include "game/Match3Core/ui/BaseUI.h"

namespace Match3Core {

/// A booster of the bar: its picture, how many there are, or a lock.
class UIBoosterCell : public engine::Component {
    FIELDS(UIBoosterCell, engine::Component, itemImage, itemUnlockImage, itemNumImage, itemNumText, itemBuyImage,
           particleEfx, lockTextCell, free, toggle)

public:
    engine::Ref<engine::Button> itemUnlockImage, itemBuyImage;
    engine::Ref<engine::Image> itemImage, itemNumImage;
    engine::Ref<engine::Object> particleEfx, lockTextCell, free;
    engine::Ref<engine::Label> itemNumText;
    engine::Ref<engine::Toggle> toggle;
};

/// The part of a level's display with the boosters. Choosing one arms it; the next tap on the board uses it.
class BoosterBar : public BaseUI {
    FIELDS(BoosterBar, BaseUI, cellTemplate, tempImageList, tempLockImageList, yellow, Green, mask, shuffleMask, BtnSet,
           UseShuffle, CancelSelection)

public:
    static constexpr int cellNum = 4;
    static constexpr std::array<DropType, cellNum> buyTypes{DropType::Spoon, DropType::RowRocket, DropType::ColRocket,
                                                            DropType::Shuffle};

    engine::Ref<UIBoosterCell> cellTemplate;
    std::vector<engine::Ref<engine::Sprite>> tempImageList, tempLockImageList;  // for each cell
    engine::Ref<engine::Sprite> yellow, Green;                                  // behind a count: some, none
    std::vector<engine::Ref<UIBoosterCell>> boosterCells;
    engine::Ref<GuideMask> mask;              // dims all but the board; a tap on it gives the booster back
    engine::Ref<engine::Object> shuffleMask;  // asks before all pieces are shuffled
    engine::Ref<engine::Button> BtnSet;

    void ShowItem();
    void OnToggleSelected(int index, bool isSelected);
    /// The armed booster was used, or is given back.
    void DropUsed(DropType type, bool isSuccessful);
    void UseShuffle();
    /// Answers whether one was chosen.
    bool CancelBooster();
    void CancelSelection() { CancelBooster(); }
    void LockButtonClick(int index);

    void OnDestroy() override { logic_ = nullptr; }  // the level ends with its scene, whoever still knows the bar

protected:
    void SetUpBar();
    void AttendBar(Match3Logic& logic);
    /// Keeps what is raised above the mask in its place while the window changes.
    void FollowWindow();
    /// The area in play, in the space of an object.
    virtual engine::Rect BoardWindow(const engine::Object& space) const = 0;

    engine::Ref<Match3Logic> logic_;

private:
    bool IsFree(DropType type) const;
    void DealBuyBtn(int number, int index);
    void PlayerCanPlay(bool);
    void DropGuide(int index);
    void Raise(int index);  // -1: none
    bool MayUse(int index) const;

    engine::Ref<engine::Object> tempCell;  // the copy of the chosen cell, above the mask
    bool isPlayersTurn_ = false;           // as the level told last
    int chosen_ = -1;
    int taught_ = -1;  // the only cell that answers during a lesson
};

}  // namespace Match3Core
