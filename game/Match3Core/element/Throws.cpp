#include "game/Match3Core/element/Throws.h"

#include "engine/core/World.h"
#include "game/Match3Core/runtime/Effects.h"
#include "game/Match3Core/runtime/Match3Logic.h"
#include "game/Match3Core/runtime/Rules.h"

namespace Match3Core::Throws {

using engine::Ref;
using engine::Tween;
using engine::Vec3;

namespace {
engine::Routine Flight(Ref<engine::Object> picture, Vec3 to, float seconds, std::function<void()> arrived, Hold hold) {
    if (picture) {
        engine::TweenGroup& tweens = UpdateManager::Instance().tweens;
        Tween::MoveLocal(picture, to).Over(seconds).Ease(engine::Ease::InOutSine).In(tweens);
        Tween::PunchScale(picture, Vec3(0.5f), 1, 0).Over(seconds).In(tweens);  // it comes towards the player
    }
    co_await Wait(seconds);
    Destroy(picture);
    arrived();
}
}  // namespace

void Fly(Board& board, int picture, Vec3 from, Vec3 to, float seconds, std::function<void()> arrived) {
    UpdateManager::Instance().Start(Flight(ShowPicture(picture, board, from, 0), to, seconds, std::move(arrived),
                                           Hold(Match3Logic::Instance()->BlockCount, "throw")));
}

void Throw(Board& board, Vec3 from, Cell& to, ElementType piece, float seconds,
           std::function<void(const Ref<Element>&)> landed) {
    Fly(board, piece, from, board.GetPosition(to.row, to.col), seconds,
        [&board, &to, piece, landed = std::move(landed)] {
            to.isBlocked = false;
            const Ref<Element> made = to.InsertStandardElement(piece);
            if (!made) return;
            if (landed) landed(made);
            if (RemoveMatchTool::RemoveMatch(board, made) == ElementType::None) DropAndMoveTool::CheckDrop(board, to);
        });
}

}  // namespace Match3Core::Throws
