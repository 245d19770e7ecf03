#pragma once
#include "engine/animation/Animator.h"
#include "engine/core/Routine.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScrollView.h"
#include "game/events/monopoly/MonopolyManager.h"
#include "game/persistence/economy/RewardItemView.h"

/// A place on the board. Its house is seen once the player has been there.
class MonopolyGrid : public engine::Component {
    FIELDS(MonopolyGrid, engine::Component, house, targetPos)
public:
    engine::Ref<engine::SpriteRenderer> house;
    engine::Ref<engine::Object> targetPos;  // where the car stops

    void Init(int gridId);
    void ShowHouse();
};

/// The car that drives round the town.
class MonopolyPlayer : public engine::Component {
    FIELDS(MonopolyPlayer, engine::Component, model)
public:
    engine::Ref<engine::Object> model;  // turns into the way

    void Place(const MonopolyGrid& grid, engine::Vec3 next);
    /// Drives along the streets, which meet at right angles.
    engine::Routine MoveTo(const MonopolyGrid& grid);

private:
    engine::Routine Drive(engine::Vec3 to, float time);
};

/// A row of the list of gifts: locked, to be claimed, or claimed.
class MonopolyReward : public engine::Component {
    FIELDS(MonopolyReward, engine::Component, title, description, reward, getBtn, claimedMark, lock, picture, plate,
           Claim)
public:
    engine::Ref<engine::Label> title, description;
    engine::Ref<RewardItemView> reward;  // the template
    engine::Ref<engine::Object> getBtn, claimedMark, lock;
    engine::Ref<engine::Image> picture, plate;

    void Init(int gridId);
    void Refresh();
    void Claim();
    /// To be claimed first, then those that the player still has to reach, then the claimed ones.
    int Order() const;

private:
    int gridId = 0;
};

/// The board and all that stands around it.
class MonopolyPanel : public engine::Component {
    FIELDS(MonopolyPanel, engine::Component, map, player, row, scroll, curSpinText, spinBtn, die, Spin, Close)
public:
    engine::Ref<engine::Object> map;  // its children are the places
    engine::Ref<MonopolyPlayer> player;
    engine::Ref<MonopolyReward> row;  // the template
    engine::Ref<engine::ScrollView> scroll;
    engine::Ref<engine::Label> curSpinText;
    engine::Ref<engine::Button> spinBtn;
    engine::Ref<engine::Animator> die;  // a state for each number of eyes, and "Roll"

    void Begin() override;
    void Spin();
    void Close();
    void Refresh();

private:
    engine::Routine Turn(int eyes);

    std::vector<engine::Ref<MonopolyGrid>> grids;
    std::vector<engine::Ref<MonopolyReward>> rewards;
};
