#include "game/Match3Core/element/BlastViews.h"

#include "engine/core/Application.h"
#include "engine/core/Tween.h"
#include "game/Match3Core/element/Blasts.h"
#include "game/Match3Core/runtime/Effects.h"
#include "game/Match3Core/runtime/Messages.h"
#include "game/Match3Core/runtime/PoolType.h"
#include "game/Match3Core/runtime/UpdateManager.h"

namespace Match3Core {

using engine::Object;
using engine::Ref;
using engine::Tween;
using engine::Vec3;

namespace {
Vec3 PlaceOf(const Board& board, const Cell& cell) { return board.GetPosition(cell.row, cell.col); }

/// A short push away from a blast, and back.
void Punch(const Ref<Element>& piece, Vec3 by, float delay) {
    Tween::Value(0, 1, [piece, by](float part) { piece->offset = by * std::sin(part * 3.14159f) * (1 - part * 0.5f); })
        .Over(0.3f)
        .Delay(delay)
        .In(UpdateManager::Instance().tweens);
}
}  // namespace

void ShowShockwave(Board& board, const Cell& center, bool isRow) {
    if (!RenderManager::Instance().shown) return;
    board.EachInArea([&](Cell& cell) {
        const int aside = isRow ? cell.row - center.row : cell.col - center.col;
        if (std::abs(aside) != 1 || !cell.element || !cell.element->IsStandard()) return;
        if (cell.element->removed || cell.element->IsMoving()) return;
        const Vec3 way = PlaceOf(board, cell) - PlaceOf(board, center);
        const int steps = std::abs(cell.row - center.row) + std::abs(cell.col - center.col);
        Punch(cell.element, glm::normalize(way) * 0.18f, 0.1f * steps + 0.1f);
    });
}

void ShowRocket(Board& board, const Cell& center, bool isRow) {
    PlaySound("booster_rocket");
    ShowEffect(isRow ? PoolType::HBomb : PoolType::VBomb, board, PlaceOf(board, center), 2);
}

void ShowAreaBomb(Board& board, const Cell& center, bool combined) {
    PlaySound(combined ? "boosters_bomb_double" : "booster_bomb");
    ShowEffect(combined ? PoolType::CombineAreaBomb : PoolType::AreaBomb, board, PlaceOf(board, center), 2);
    ShakeBoard(board);
}

void ShowWholeBoardBlast(Board& board, const Cell& center) {
    PlaySound("boosters_crown_double");
    ShowEffect(PoolType::CombineColorBomb, board, PlaceOf(board, center), 3);
}

void ShowTwoBees(Board& board, const Cell& center) {
    PlaySound("boosters_bee_double");
    ShowEffect(PoolType::CombineBees, board, PlaceOf(board, center), 2);
}

void ShowBeeFlight(Board& board, const Cell& from, const Cell& to, ElementType carried, float seconds) {
    PlaySound("booster_bee_fly");
    ShowEffect(PoolType::BeeStartAttack, board, PlaceOf(board, from), 1);
}

void ShowBeeHit(Board& board, const Cell& target) {
    PlaySound("booster_bee_hit");
    ShowEffect(PoolType::BeeHit, board, PlaceOf(board, target), 1);
}

void ShowColorBomb(Board& board, const Cell& center, const std::vector<Cell*>& cells, float between, float travel) {
    ShowEffect(PoolType::ColorBomb, board, PlaceOf(board, center), 0.5f + between * cells.size() + 0.6f);
}

void ShowMoveFlight(Board& board, Vec3 from, Vec3 to, float seconds) {
    PlaySound("moves_to_booster_fly");
    if (const Ref<Object> flight = ShowEffect(PoolType::End, board, from, seconds + 0.1f))
        Tween::MoveLocal(flight, to).Over(seconds).In(UpdateManager::Instance().tweens);
    UpdateManager::Instance().AddTimer(seconds, [&board, to] {
        PlaySound("to_boosters");
        ShowEffect(PoolType::EndAttack, board, to, 2);
    });
}

void BombFired(ElementType type) { engine::Single<MessageDispatcher>()->BombTrigger({type, 1}); }

}  // namespace Match3Core
