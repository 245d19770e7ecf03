#pragma once

#include <vector>
#include "engine/animation/Animator.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/render/TextMesh.h"
#include "game/Match3Core/runtime/Board.h"

namespace Match3Core {

class StandByCurtains;

/// The curtains of the level in play. Nothing reaches what lies behind one until enough pieces of one or two kinds were
/// removed elsewhere.
namespace Curtains {

struct CurtainTargetInfo {
    const CurtainsData* record = nullptr;
    int target1Num = 0, target1Type = 0, target2Num = 0, target2Type = 0;
    engine::Ref<StandByCurtains> curtain;
    std::vector<Cell*> cells;  // the piece in the first one carries the view
};

/// Before a level's boards are built.
void InitCurtain();
/// Of the first curtain over a cell; 0, and an error, when there is none.
int GetCurtainNumber(const Board& board, int row, int col);
/// A piece of a curtain joins the others.
void InitCurtains(Element& element);
/// Counts a colour or special piece that was removed; at most one curtain opens for it.
void ProcessCurtain(Board& board, int elementType);

}  // namespace Curtains

/// A curtain of any size, put together from its templates, with a plate that shows what it waits for.
class StandByCurtains : public engine::Component {
    FIELDS(StandByCurtains, engine::Component, Head, HeadRoot, Elem, ElemRoot, Mask, line, collectBgPlate, target1,
           target1Txt, target2, target2Txt, borders)
public:
    engine::Ref<engine::Object> Head, HeadRoot, Elem, ElemRoot, Mask, line, collectBgPlate;
    engine::Ref<engine::SpriteRenderer> target1, target2;
    engine::Ref<engine::TextMesh> target1Txt, target2Txt;
    std::vector<engine::Ref<engine::Sprite>> borders;  // three rows of three, from the upper left

    /// Its object stands at the cell of `holder`.
    void InitAllObj(const CurtainsData& record, const Element& holder);
    void InitTargetInfo(const Curtains::CurtainTargetInfo& info);
    void UpdateTargetInfo(const Curtains::CurtainTargetInfo& info);
    /// Opens it, and answers how long that takes.
    float DelayEff();

private:
    /// The cloth is seen only where it hung, so that it vanishes at its rail.
    void GenerateSpriteMask(engine::Vec3 place, const engine::Ref<engine::Sprite>& sprite);
};

}  // namespace Match3Core
