#include "game/Match3Core/runtime/PieceView.h"

#include "engine/animation/Skeleton.h"
#include "engine/core/Layout.h"
#include "engine/core/World.h"
#include "engine/render/SpriteRenderer.h"
#include "game/Match3Core/element/ElementBehaviour.h"
#include "game/Match3Core/runtime/BoardView.h"
#include "game/Match3Core/runtime/MatchConst.h"
#include "game/Match3Core/runtime/PieceTable.h"
#include "game/Match3Core/runtime/UpdateManager.h"

namespace Match3Core {

using engine::Object;
using engine::Ref;

namespace {
std::string NameIn(const Cell& cell, const Ref<Element>& piece) {
    if (cell.lastElement == piece) return fmt::format("last_elem_{}_{}", cell.row, cell.col);
    const char* layer = cell.bottomElement == piece ? "bottom_elem_" : cell.topElement == piece ? "top_elem_" : "elem_";
    return fmt::format("{}{}_{}", layer, cell.col, cell.row);
}
}  // namespace

Ref<Object> PieceView::Attach(const Ref<Element>& piece, std::string_view layout) {
    const Ref<Object>& board = piece->board->view;
    if (!board) return {};
    if (!piece->view) {
        piece->view = engine::NewObject("", board);
        const Ref<PieceView> view = piece->view->Add<PieceView>();
        view->piece = piece;
        view->Follow();
        board->Get<BoardView>()->Add(view);
    }
    return engine::MakeFromLayout(layout, piece->view.Get());
}

void PieceView::ShowStandby(const Ref<Element>& piece, bool isShowAnim) {
    if (!piece->board->view) return;
    piece->isShowAnim = isShowAnim;
    const ElementResourceInfo* kind = PieceTable::Get().Find(piece->type);
    if (!piece->StandByBomb && kind && !kind->view.empty()) piece->StandByBomb = Attach(piece, kind->view);
    if (const Ref<Object>& standby = piece->StandByBomb) {
        standby->SetSiblingIndex(0);  // below what its flags have laid on
        piece->img = standby->FindBelow(MatchConst::Img);
        piece->behaviour->skeletonAnim = standby->GetInChildren<engine::Skeleton>(true);
    }
    if (!piece->IsStandard() && piece->type != ElementType::CatJiao && piece->type != ElementType::CatBian)
        piece->InitRender();
}

void PieceView::NameAfterSwap() {
    namedAfter_ = piece->GetCurrentCell();
    GetObject().name = fmt::format("element{}_{}", piece->row, piece->col);
}

bool PieceView::Follow() {
    const double now = UpdateManager::Instance().Now();
    if (!piece && goneAt_ < 0) goneAt_ = now;
    // What was posted for the piece in its last step is shown in the next one, and may still ask it to linger.
    if (!piece && now > goneAt_ + piece->viewLingers) return false;

    const BoardView::Pose pose = BoardView::PoseOf(*piece);
    Object& root = GetObject();
    if (const Cell* cell = piece->GetCurrentCell(); std::exchange(namedAfter_, cell) != cell)
        root.name = NameIn(*cell, piece);
    root.SetLocalPosition(pose.position);
    root.SetLocalAngles({0, 0, piece->angle});
    root.SetLocalScale(pose.scale * BoardView::artScale);
    if (const Ref<engine::SpriteRenderer> picture = piece->img ? piece->img->Get<engine::SpriteRenderer>() : nullptr)
        picture->sprite = pose.sprite;
    drawables_.clear();
    Collect(root);
    return true;
}

void PieceView::Collect(const Object& object) {
    for (const Ref<engine::Component>& component : object.Components())
        if (const Ref<engine::Drawable> drawable = component.As<engine::Drawable>()) {
            drawable->onCanvas = true;  // the board draws it, in the piece's turn
            drawables_.push_back(drawable);
        }
    for (const Ref<Object>& child : object.Children()) Collect(*child);
}

void PieceView::Draw(engine::DrawList& list, const engine::DrawStyle& style) {
    for (const Ref<engine::Drawable>& drawable : drawables_)
        if (drawable && drawable->IsActive()) drawable->DrawOn(list, style);
}

}  // namespace Match3Core
