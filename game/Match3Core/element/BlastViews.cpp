#include "game/Match3Core/element/BlastViews.h"

#include "engine/core/Application.h"
#include "engine/core/Random.h"
#include "engine/core/Tween.h"
#include "engine/core/World.h"
#include "game/Match3Core/element/Blasts.h"
#include "game/Match3Core/runtime/AudioManager.h"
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

constexpr int inTheAir = 500;  // above the board and what flies from it to the goals

/// Keeps an effect at a moving thing, and lets it live out when that is gone.
void Follow(const Ref<Object>& effect, const Ref<Object>& leader) {
    UpdateManager::Instance().AddUpdateToManager([effect, leader](float) {
        if (effect && leader) effect->SetLocalPosition(leader->LocalPosition());
        return !effect || !leader;
    });
}

/// Something great is about to burst: it swells, spins and trembles, and is gone when `burst` follows.
void Gather(Board& board, Vec3 at, ElementType picture, float seconds, std::function<void()> burst) {
    if (const Ref<Object> core = ShowPicture(picture, board, at, inTheAir + 1))
        Tween::Value(0, 1,
                     [core, at, seconds](float part) {
                         const float tremble = part * part * 0.06f, beat = part * seconds * 70;
                         core->SetLocalPosition(at + Vec3(std::sin(beat), std::cos(beat * 1.3f), 0) * tremble);
                         core->SetLocalScale(1 + 1.6f * part * part);
                         core->SetLocalAngles({0, 0, 25 * std::sin(part * part * 18)});
                     })
            .Over(seconds)
            .Ease(engine::Ease::Linear)
            .OnComplete([core] { Destroy(core); })
            .In(UpdateManager::Instance().tweens);
    UpdateManager::Instance().AddTimer(seconds, std::move(burst));
}

/// Shoots from a colour bomb to a piece, which trembles until the strike.
engine::Routine Ray(Board& board, Vec3 start, Cell& cell, float after, float travel, float strike) {
    co_await Wait(after);
    PlaySound("booster_crown");
    const Vec3 way = PlaceOf(board, cell) - start;
    const float length = glm::length(way);
    if (const Ref<Object> ray =
            ShowEffect(PoolType::ShanDian, board, start, strike - after, glm::degrees(std::atan2(way.y, way.x)))) {
        const auto stretch = [ray, length](float part) { ray->SetLocalScale({std::max(0.01f, length * part), 1, 1}); };
        stretch(0);
        Tween::Value(0, 1, stretch).Over(travel).With(ray).In(UpdateManager::Instance().tweens);
    }
    co_await Wait(travel);
    ShowEffect(PoolType::ShanDianAttack, board, PlaceOf(board, cell), 1);
    const Ref<Element> piece = cell.element;
    if (!piece) co_return;
    const float left = strike - after - travel;
    Tween::Value(0, 1,
                 [piece, left](float part) {
                     piece->angle = part < 1 ? 9 * std::sin(part * left * 45) : 0;
                     piece->scale = Vec3(part < 1 ? 1.12f : 1);
                 })
        .Over(left)
        .Ease(engine::Ease::Linear)
        .With(piece)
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
    ShowEffect(isRow ? PoolType::HBombFlight : PoolType::VBombFlight, board, PlaceOf(board, center), 2);
}

void ShowAreaBomb(Board& board, const Cell& center, bool combined) {
    const Vec3 at = PlaceOf(board, center);
    if (!combined) {
        PlaySound("booster_bomb");
        ShowEffect(PoolType::AreaBomb, board, at, 2);
        return ShakeBoard(board);
    }
    PlaySound("boosters_bomb_double");
    Gather(board, at, ElementType::AreaBomb, 1, [&board, at] {
        ShowEffect(PoolType::CombineAreaBomb, board, at, 2);
        ShakeBoard(board);
    });
}

void ShowWholeBoardBlast(Board& board, const Cell& center) {
    const Vec3 at = PlaceOf(board, center);
    PlaySound("boosters_crown_double");
    ShowEffect(PoolType::ColorBomb, board, at, 2);
    Gather(board, at, ElementType::ColorBomb, 1.5f, [&board, at] {
        ShowEffect(PoolType::CombineColorBomb, board, at, 3);
        ShakeBoard(board);
    });
}

void ShowTwoBees(Board& board, const Cell& center) {
    PlaySound("boosters_bee_double");
    ShowEffect(PoolType::CombineBees, board, PlaceOf(board, center), 2);
}

void ShowBeeFlight(Board& board, const Cell& from, const Cell& to, ElementType carried, float seconds) {
    if (!RenderManager::Instance().shown) return;
    PlaySound("booster_bee_fly");
    AudioManager::Instance().PlayAudioEffect("sound_propeller", true);
    const Vec3 start = PlaceOf(board, from), end = PlaceOf(board, to), way = end - start;
    ShowEffect(PoolType::BeeStartAttack, board, start, 1);
    const Ref<Object> plane = ShowPicture(ElementType::FlyBomb, board, start, inTheAir + 1);
    if (!plane) return;
    if (const Ref<Object> load = carried > 0 ? ShowPicture(carried, board, start, inTheAir) : nullptr) {
        load->SetParent(plane.Get());
        load->SetLocalPosition({0, -0.45f, 0});
        load->SetLocalScale(0.7f);
    }
    if (const Ref<Object> trail = ShowEffect(PoolType::BeeTrail, board, start, seconds + 0.5f)) Follow(trail, plane);

    // An arc to one side or the other; the nose goes first.
    const float side = engine::Random::Effects().Chance(0.5f) ? 0.25f : -0.25f;
    const Vec3 bend = start + way * 0.4f + Vec3(-way.y, way.x, 0) * side;
    engine::TweenGroup& tweens = UpdateManager::Instance().tweens;
    Tween::Value(0, 1,
                 [plane, start, bend, end](float part) {
                     const Vec3 at = glm::mix(glm::mix(start, bend, part), glm::mix(bend, end, part), part);
                     const Vec3 heading = glm::mix(bend - start, end - bend, part);
                     plane->SetLocalPosition(at);
                     plane->SetLocalAngles({0, 0, glm::degrees(std::atan2(heading.y, heading.x)) - 90});
                 })
        .Over(seconds)
        .Ease(engine::Ease::InQuad)
        .With(plane)
        .In(tweens);
    Tween::Sequence()
        .Append(Tween::Scale(plane, 1.5f).Over(seconds * 0.3f).Ease(engine::Ease::OutBack))
        .Interval(seconds * 0.35f)
        .Append(Tween::Scale(plane, 1).Over(seconds * 0.35f))
        .Call([plane] { Destroy(plane); })
        .In(tweens);
}

void ShowBeeHit(Board& board, const Cell& target) {
    if (!RenderManager::Instance().shown) return;
    AudioManager::Instance().StopAudioEffect("sound_propeller", true);
    PlaySound("booster_bee_hit");
    ShowEffect(PoolType::BeeHit, board, PlaceOf(board, target), 1);
}

void ShowColorBomb(Board& board, const Cell& center, const CellList& cells, float between, float travel) {
    if (!RenderManager::Instance().shown) return;
    const Vec3 start = PlaceOf(board, center);
    const float strike = between * cells.size() + 1.0f / 3;
    if (const Ref<Object> core = ShowPicture(ElementType::ColorBomb, board, start, inTheAir + 1)) {
        // It spins faster and faster until it gives all it has.
        engine::TweenGroup& tweens = UpdateManager::Instance().tweens;
        Tween::Rotate(core, 360 * (1 + strike * 2)).Over(strike).Ease(engine::Ease::InQuad).In(tweens);
        Tween::Sequence()
            .Append(Tween::Scale(core, 1.45f).Over(strike).Ease(engine::Ease::OutBack))
            .Append(Tween::Scale(core, 0).Over(0.15f).Ease(engine::Ease::InBack))
            .Call([core] { Destroy(core); })
            .In(tweens);
    }
    ShowEffect(PoolType::ColorBomb, board, start, strike + 0.5f);
    for (size_t i = 0; i < cells.size(); ++i)
        UpdateManager::Instance().Start(Ray(board, start, *cells[i], between * (i + 1), travel, strike));
    UpdateManager::Instance().AddTimer(strike,
                                       [&board, start] { ShowEffect(PoolType::ColorBombDestroy, board, start, 1); });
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
