#include "game/Match3Core/runtime/BoardView.h"

#include <glm/gtc/matrix_transform.hpp>

#include "engine/core/World.h"
#include "engine/render/Graphics.h"
#include "game/Match3Core/element/ElementBehaviour.h"
#include "game/Match3Core/element/TargetTool.h"
#include "game/Match3Core/levels/GeneralConfig.h"
#include "game/Match3Core/runtime/BoardOutline.h"
#include "game/Match3Core/runtime/Match3Logic.h"
#include "game/Match3Core/runtime/PieceView.h"
#include "game/Match3Core/runtime/PoolManager.h"
#include "game/Match3Core/runtime/PoolType.h"
#include "game/Match3Core/runtime/Rules.h"

namespace Match3Core {

REGISTER(BoardView)

using engine::DrawList;
using engine::DrawStyle;
using engine::Mat4;
using engine::Rect;
using engine::Ref;
using engine::Sprite;
using engine::Vec2;
using engine::Vec3;

namespace {
constexpr float cellPixels = 128;  // of the board's art

/// A piece that has come to rest dips onward and comes back: how far it is in that, from 0 to 1.
float Bump(const Element& piece, double now) {
    constexpr float time = 0.3f;
    const float part = float(now - piece.landedAt) / time;
    return piece.landedAt < 0 || part > 1 ? 0 : std::sin(part * glm::pi<float>());
}

constexpr int buried = 5;  // below the floor

Mat4 PlaceOf(const Mat4& world, Vec3 at, float angle) {
    const Mat4 place = glm::translate(world, at);
    return angle == 0 ? place : glm::rotate(place, glm::radians(angle), Vec3(0, 0, 1));
}
}  // namespace

Ref<Sprite> BoardView::Picture(int code) {
    static std::unordered_map<int, std::string> names;
    std::string& name = names[code];
    if (name.empty()) name = "match3/" + std::string(engine::NameOf(ElementType(code)));
    return engine::Graphics::Current().sprites.Find(name);
}

Vec3 BoardView::Hang(const Sprite& sprite) {
    if (sprite.pivot != Vec2(0.5f)) return Vec3(0);  // the picture does so by itself
    const Vec2 cells = glm::max(Vec2(1), glm::round(sprite.size / cellPixels));
    return {(cells.x - 1) * Board::CellSize / 2, (1 - cells.y) * Board::CellSize / 2, 0};
}

Cell* BoardView::CellAt(Vec3 world) const { return board_ ? board_->CellAt(GetObject().ToLocal(world)) : nullptr; }

// --- what never moves ---

Ref<Sprite> BoardView::SpawnerSign(int index) {
    constexpr const char* signs[] = {"Jewel", "Fly", "VHBomb", "AreaBomb", "Color", "Shell"};
    if (index < 1 || index > int(std::size(signs))) return nullptr;
    return engine::Graphics::Current().sprites.Get(std::string("match3/CreaterTip") + signs[index - 1]);
}

void BoardView::AddPart(const char* name, const Cell& cell, int order, float angle) {
    AddPart(engine::Graphics::Current().sprites.Get(name), cell, order, angle);
}
void BoardView::AddPart(Ref<Sprite> sprite, const Cell& cell, int order, float angle) {
    parts_.push_back({std::move(sprite), cell.Middle(), angle, order});
}

void BoardView::Show(Board& board) {
    board_ = &board;
    board.view = &GetObject();
    parts_.clear();
    for (const Cell& cell : board.Cells()) {
        if (!cell.isShown) continue;
        CreateMapBoard(cell);
        for (const Ref<Element>& piece : {cell.bottomElement, cell.element, cell.topElement, cell.lastElement}) {
            if (!piece) continue;
            PoolManager::Ins().Prepare(piece->type, 4);
            PieceView::ShowStandby(piece, false);
            for (const Ref<ElementFlag>& flag : piece->elementFlags) flag->InitRenderObj();
        }
    }
    AddSigns();
    board.TapEffect = PoolManager::Ins().SpawnEffect(PoolType::Tap, board.view, false);
}

void BoardView::CreateMapBoard(const Cell& cell) {
    if (!cell.empty || cell.isPort)
        AddPart((cell.row + cell.col) % 2 ? "match3/cell_dark" : "match3/cell_light", cell, Ground);
    const auto isSolid = [&](IntVector2 step) {
        const Cell* near = board_->GetCell(cell.position() + step);
        return near && (!near->empty || near->isPort);
    };
    EachOutlinePart(isSolid, [&](const char* sprite) { SetBorder(sprite, cell); });
}

void BoardView::AddSigns() {
    for (const Creater& spawner : board_->data.createrList) {
        const Cell& cell = board_->At(spawner.p.y, spawner.p.x);
        if (const auto sign = SpawnerSign(spawner.index)) AddPart(sign, cell, Signs, TurnOf(cell.pathDirection));
    }
    constexpr int jewelExit = 6;
    const bool jewels = TargetTool::ElementInTargetState(ElementType::Jewel);
    for (const Cell& cell : board_->Cells()) {
        if (cell.empty || !cell.isShown) continue;
        if (jewels && cell.isTail)
            AddPart(GeneralConfig::Loaded().ItemCollect.at(jewelExit), cell, Signs, TurnOf(cell.pathDirection));
        if (cell.isHead && cell.pathDirection != Direction::Down &&
            !GetHaveElementAndCellTool::isCanRandom(*board_, &cell))
            AddPart("match3/entry", cell, Signs, TurnOf(cell.pathDirection));
        if (cell.isPortalEnter && cell.PreCell) AddPart("match3/Portal", cell, Signs, TurnOf(cell.pathDirection) + 180);
        if (cell.isPortalExit) AddPart("match3/Portal", cell, Signs, TurnOf(cell.pathDirection));
    }
}

// --- every frame ---

void BoardView::DrawSprite(DrawList& list, const Sprite& sprite, const Mat4& place, DrawStyle style, int order) {
    style.sorting.order += order;
    const Rect own = sprite.Bounds();
    list.Add(sprite, {own.position * artScale, own.size * artScale}, place, style);
}

BoardView::Pose BoardView::PoseOf(const Element& piece) {
    const int code = piece.pictureCode ? piece.pictureCode : piece.color > 0 ? piece.color : int(piece.type);
    Ref<Sprite> sprite = piece.sprite ? engine::Graphics::Current().sprites.Get(piece.sprite) : Picture(code);
    if (!sprite) sprite = Picture(piece.type);
    const UpdateManager& clock = UpdateManager::Instance();
    const float bump = Bump(piece, clock.Now()), speed = piece.isDroped ? 0 : piece.moveSpeed;
    const float squash = bump * 0.1f - std::min(0.1f, speed * 0.007f);  // flat as it lands, long as it falls
    const Vec3 onward = DirectionExtensions::ToVector3(piece.travel), along = glm::abs(onward);
    const Vec3 at = piece.PositionAt(clock.Rest()) + piece.offset + onward * (bump * 0.1f);
    const Vec3 squeezed = Vec3(1) - along * squash + Vec3(along.y, along.x, 0) * (squash * 0.6f);
    return {sprite, sprite ? at + Hang(*sprite) : at, piece.scale * squeezed};
}

void BoardView::Add(const Ref<PieceView>& view) {
    const Ref<Element>& piece = view->piece;
    const Cell* cell = piece->GetCurrentCell();
    const int order = !cell                          ? Flying  // it belongs to no cell
                      : cell->bottomElement == piece ? Floor
                      : cell->topElement == piece    ? Covers
                      : cell->lastElement == piece   ? (cell->HaveVase() ? buried : Large)
                                                     : Pieces;
    views_.push_back({view, order});
}

void BoardView::Follow() {
    if (const Ref<engine::Object>& mark = board_->TapEffect) {
        const Ref<Element>& selected = board_->currentTouchElem;
        if (selected) mark->SetLocalPosition(selected->position);
        mark->SetActive(bool(selected));
    }
    std::erase_if(views_, [](const Followed& followed) {
        if (followed.view && !followed.view->Follow()) Destroy(Ref<engine::Object>(&followed.view->GetObject()));
        return !followed.view;
    });
}

engine::Color BoardView::TintAt(const Board& board, int row, int col) {
    return engine::Lerp({}, {0.45f, 0.45f, 0.55f, 1}, board.DarknessAt(row, col));
}

DrawStyle BoardView::StyleOf(DrawList& list, const Element& piece) const {
    DrawStyle style = Style(list);
    if (piece.GetCurrentCell()) style.tint = style.tint * TintAt(*board_, piece.row, piece.col);
    if (const Cell* window = piece.window) {
        const Vec2 cell(Board::CellSize);
        style.clip = list.Clip({Vec2(window->Middle()) - cell / 2.0f, cell}, GetObject().World());
    }
    return style;
}

void BoardView::DrawPiece(DrawList& list, const Element& piece, int order) {
    if (piece.hidden) return;
    const Pose pose = PoseOf(piece);
    if (!pose.sprite) return;
    if (piece.sortingOrder) order = piece.sortingOrder;
    const Mat4 place = glm::scale(PlaceOf(GetObject().World(), pose.position, piece.angle), pose.scale);
    const DrawStyle style = StyleOf(list, piece);
    if (!piece.StandByBomb) DrawSprite(list, *pose.sprite, place, style, order);
}

void BoardView::DrawAt(DrawList& list, const char* sprite, Vec3 at, float angle, int order, float alpha) {
    DrawStyle style = Style(list);
    style.tint.a *= alpha;
    DrawSprite(list, *engine::Graphics::Current().sprites.Get(sprite), PlaceOf(GetObject().World(), at, angle), style,
               order);
}

/// Its slats, and above the pieces an arrow that rests on the cell's edge; they run while the belt does.
void BoardView::DrawBelt(DrawList& list, const Cell& cell) {
    constexpr int slats = 4;
    const Vec3 middle = cell.Middle();
    const Vec3 in = DirectionExtensions::ToVector3(cell.transPrePathDirection) * Board::CellSize / 2.0f;
    const Vec3 out = DirectionExtensions::ToVector3(cell.transPathDirection) * Board::CellSize / 2.0f;
    const auto draw = [&](const char* sprite, float part, int order) {
        const Vec3 at = middle - in * ((1 - part) * (1 - part)) + out * (part * part), way = glm::mix(in, out, part);
        DrawAt(list, sprite, at, glm::degrees(std::atan2(way.y, way.x)), order);
    };
    const float run = board_->beltPlace;
    for (int i = 0; i < slats; ++i)
        draw("match3/belt_slat", std::fmod(run + (float(i) + 0.5f) / slats, 1.0f), Floor + 1);
    draw("match3/belt_arrow", run > 0 ? run : 1, Signs);
}

void BoardView::Draw(DrawList& list) {
    if (!board_) return;
    const DrawStyle style = Style(list);
    const Mat4& world = GetObject().World();
    for (const Part& part : parts_)
        DrawSprite(list, *part.sprite, PlaceOf(world, part.position, part.angle), style, part.order);

    for (const Cell& cell : board_->Cells()) {
        if (!cell.isShown) continue;
        if (cell.bottomElement) DrawPiece(list, *cell.bottomElement, Floor);
        if (cell.element) DrawPiece(list, *cell.element, Pieces);
        if (cell.topElement) DrawPiece(list, *cell.topElement, Covers);
        if (cell.lastElement) DrawPiece(list, *cell.lastElement, cell.HaveVase() ? buried : Large);
        const Vec3 at = cell.Middle();
        // A wall stands between two cells, and is drawn once.
        if (cell.BlockByWall(Direction::Up)) DrawAt(list, "match3/StandByWallUp", at, 0, Walls);
        if (cell.BlockByWall(Direction::Right)) DrawAt(list, "match3/StandByWallRight", at, 0, Walls);
        if (cell.empty) continue;
        if (cell.TransNextCell) DrawBelt(list, cell);
        if (cell.seq.IsAlive()) {  // the cells of a hint light up with its pulse
            const float beat = float(std::sin(UpdateManager::Instance().Now() * 5));
            DrawAt(list, "match3/hint_glow", at, 0, Pieces - 1, 0.8f + 0.2f * beat);
        }
        if (cell.DirTip > 0) DrawAt(list, "match3/DirTip", at, TurnOf(cell.pathDirection), Selection, cell.DirTip);
    }
    for (const Ref<Element>& copy : board_->leavingBelt)
        DrawPiece(list, *copy, copy->type >= ElementType::Bramble_0 ? Covers : Pieces);
    for (const auto& [view, order] : views_) {
        if (!view || view->piece->hidden) continue;
        DrawStyle own = StyleOf(list, *view->piece);
        own.sorting.order += view->piece->sortingOrder ? view->piece->sortingOrder : order;
        view->Draw(list, own);
    }
}

}  // namespace Match3Core
