#pragma once
#include <string_view>

#include "engine/core/Component.h"
#include "engine/core/Fields.h"
#include "engine/render/Drawable.h"
#include "game/Match3Core/runtime/Element.h"

namespace Match3Core {

/// The objects that show a piece which is more than a still picture. They follow it, and go with it.
///
/// A kind names its template in config/pieces.json ("view"). In it art has its own size, and the origin is the middle
/// of the piece's picture. A child "Img" always shows that picture. What has no sorting order of its own lies in the
/// piece's layer, in the order of the tree.
class PieceView : public engine::Component {
    FIELDS(PieceView, engine::Component)
public:
    /// Gives a piece the view of its kind, if that has one, and lets its behaviour and flags set up their looks.
    static void ShowStandby(const engine::Ref<Element>& piece, bool isShowAnim);
    /// Lays a copy of a template over a piece. None while its board is not shown.
    static engine::Ref<engine::Object> Attach(const engine::Ref<Element>& piece, std::string_view layout);

    engine::Ref<Element> piece;

    /// As long as the piece stays in this cell, its object tells that it was swapped into it.
    void NameAfterSwap();
    /// Once a frame. Answers false when the view is over.
    bool Follow();
    void Draw(engine::DrawList& list, const engine::DrawStyle& style);

private:
    void Collect(const engine::Object& object);

    std::vector<engine::Ref<engine::Drawable>> drawables_;
    const Cell* namedAfter_ = nullptr;
    double goneAt_ = -1;  // the piece, on the board's clock
};

}  // namespace Match3Core
