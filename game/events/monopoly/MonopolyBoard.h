#pragma once
#include "engine/core/Routine.h"
#include "engine/render/SpriteRenderer.h"
#include "game/events/monopoly/MonopolyMapData.h"

/// A place on the board. Its house is seen once the player has been there.
class MonopolyGrid : public engine::Component {
    FIELDS(MonopolyGrid, engine::Component, spriteRenderer, plan, targetPos)
public:
    engine::Ref<engine::SpriteRenderer> spriteRenderer;
    engine::Ref<engine::SpriteRenderer> plan;  // the house's shadow, until then
    engine::Ref<engine::Object> targetPos;     // where the car stops

    bool IsUnlock() const { return isUnlock_; }
    int GridId() const { return gridId_; }

    void Init(int gridId);
    /// The car has arrived.
    void LevelUp();

private:
    int gridId_ = 0;
    bool isUnlock_ = false;
};

/// The round of places; the first is the start.
class MonopolyMap : public engine::Component {
    FIELDS(MonopolyMap, engine::Component, monopolyGrids)
public:
    std::vector<engine::Ref<MonopolyGrid>> monopolyGrids;

    void Init(const MonopolyMapData::MapData& mapData);
    engine::Ref<MonopolyGrid> GetDestination(int step) const {
        return monopolyGrids[size_t(step) % monopolyGrids.size()];
    }
    /// The stops of the next so many places.
    std::vector<engine::Vec3> GetPathToDestination(int step, int beforeStep) const;
    /// Counts a visit, and pays for it unless it is the first.
    engine::Ref<MonopolyGrid> ReachDestination(int step);
    void Upgrade(const MonopolyGrid& grid);
};

/// The car that drives round the town. Each side of the round has the corner at which it begins, and a heading.
class MonopolyPlayer : public engine::Component {
    FIELDS(MonopolyPlayer, engine::Component, model, topRotation, bottomRotation, rightRotation, leftRotation, topTrans,
           bottomTrans, rightTrans, leftTrans)
public:
    engine::Ref<engine::Object> model;  // what turns
    engine::Vec3 topRotation{0}, bottomRotation{0}, rightRotation{0}, leftRotation{0};
    engine::Ref<engine::Object> topTrans, bottomTrans, rightTrans, leftTrans;

    void Init(engine::Ref<MonopolyMap> map);
    engine::Routine MoveStep(int step, int beforeStep);

private:
    struct Side {
        engine::Ref<engine::Object> corner;
        engine::Vec3 rotation;
    };
    Side SideAt(int step) const;
    void TurnTo(engine::Vec3 rotation);

    engine::Ref<MonopolyMap> map_;
};
