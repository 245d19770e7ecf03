#include "game/Match3Core/element/Flights.h"

#include "engine/core/Application.h"
#include "game/Match3Core/element/GoalDisplay.h"
#include "game/Match3Core/element/TargetTool.h"
#include "game/Match3Core/levels/PlayGameData.h"
#include "game/Match3Core/runtime/Effects.h"
#include "game/Match3Core/runtime/UpdateManager.h"

namespace Match3Core::Flights {

using engine::Object;
using engine::Ref;
using engine::Routine;
using engine::Tween;
using engine::Vec3;

namespace {

constexpr float nearEnough = 0.5f;  // to its icon
constexpr float longest = 3;        // a flight arrives, whatever the curves say
constexpr float lift = 0.95f;       // out of the board, before a piece sets out
constexpr float pace = 7;           // units a second from then on

Routine Home(Board& board, int goal, Vec3 at, Ref<Object> copy) {
    const DemoConfig& tuning = *engine::Single<PlayGameData>()->gameConfig;
    const Vec3 end = GoalDisplay::Instance().GetCollectEndPos(goal);
    for (float time = 0; time < longest; time += UpdateManager::step) {
        const Vec3 way = end - at;
        const float left = glm::length(way);
        if (left <= nearEnough) break;
        // Within the first second it turns from straight ahead to its goal.
        const Vec3 heading = glm::mix(Vec3(1, 0, 0), way / left, std::min(time, 1.0f));
        at += heading * tuning.collectSpeed.At(time) * UpdateManager::step;
        if (copy) {
            copy->SetLocalPosition(at);
            copy->SetLocalScale(tuning.collectScale.At(time));
        }
        co_await engine::NextFrame();
    }
    PlaySound("sj");
    Destroy(copy);
    TargetTool::Statements(board, goal);
}

Routine LiftAndGo(Board& board, int goal, Vec3 from, Ref<Object> picture, float endScale) {
    const Vec3 end = GoalDisplay::Instance().GetCollectEndPos(goal);
    const float time = glm::distance(from, end) / pace;
    PlaySound("collect_vase");
    if (picture) {
        engine::TweenGroup& tweens = UpdateManager::Instance().tweens;
        const float rate = engine::Single<PlayGameData>()->gameConfig->rate;
        Tween::MoveLocal(picture, from + Vec3(0, 1, 0)).Over(0.2f).In(tweens);
        Tween::Scale(picture, rate).Over(0.2f).In(tweens);
        Tween::PunchRotation(picture, {0, 0, 20}, 4).Over(1.4f).Delay(0.1f).In(tweens);
        Tween::MoveLocal(picture, end).Over(time).Ease(engine::Ease::InCubic).Delay(lift).In(tweens);
        Tween::Scale(picture, endScale).Over(time).Ease(engine::Ease::InBack).Delay(lift).In(tweens);
    }
    co_await Wait(lift + time);
    PlaySound("sj");
    Destroy(picture);
    TargetTool::Statements(board, goal);
}

/// Large collectables shrink more on their way.
float EndScale(int type) {
    if (type == ElementType::Collect_2_4 || type == ElementType::Collect_4_2) return 0.25f;
    if (type == ElementType::Collect_3_6 || type == ElementType::Collect_6_3) return 0.15f;
    return 0.5f;
}

}  // namespace

void FlyStandard(Board& board, int goal, const Ref<Element>& piece, int layer) {
    UpdateManager::Instance().Start(
        Home(board, goal, piece->position, ShowPicture(piece->color, board, piece->position, layer)));
}
void FlyPiece(Board& board, int goal, const Ref<Element>& piece) {
    piece->hidden = true;
    UpdateManager::Instance().Start(LiftAndGo(
        board, goal, piece->position, ShowPicture(piece->type, board, piece->position, 999), EndScale(piece->type)));
}
void FlyPicture(Board& board, int goal, Vec3 from, int picture) {
    UpdateManager::Instance().Start(LiftAndGo(board, goal, from, ShowPicture(picture, board, from, 999), 0.5f));
}

}  // namespace Match3Core::Flights
