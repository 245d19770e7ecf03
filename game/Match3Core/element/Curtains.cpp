#include "game/Match3Core/element/Curtains.h"

#include "engine/render/SpriteMask.h"
#include "game/Match3Core/element/ElementBehaviour.h"
#include "game/Match3Core/element/MatchTypeTool.h"
#include "game/Match3Core/levels/GeneralConfig.h"
#include "game/Match3Core/runtime/PieceView.h"
#include "game/Match3Core/runtime/Rules.h"

namespace Match3Core {

REGISTER(StandByCurtains)

using Curtains::CurtainTargetInfo;
using engine::Object;
using engine::Ref;
using engine::Vec3;

namespace {
engine::PerRun<std::vector<CurtainTargetInfo>> _curtainTargetInfos;

const CurtainsData* RecordAt(const Element& piece) {
    const int number = Curtains::GetCurtainNumber(*piece.board, piece.row, piece.col);
    const std::vector<CurtainsData>& records = piece.board->data.curtainsDatas;
    return number > 0 ? &*std::ranges::find(records, number, &CurtainsData::Number) : nullptr;
}

CurtainTargetInfo* InfoOf(const CurtainsData* record) {
    const auto found = std::ranges::find(*_curtainTargetInfos, record, &CurtainTargetInfo::record);
    return found == _curtainTargetInfos->end() ? nullptr : &*found;
}

/// Of a list by goals the last entry counts that asks for something.
void ReadTarget(const std::vector<int>& list, int& count, int& type) {
    for (int goal = 0; goal < int(list.size()); ++goal) {
        if (list[goal] < 1) continue;
        count = list[goal];
        type = MatchTypeTool::TargetToElemType(goal);
    }
}

Ref<Object> Add(const Ref<Object>& original, const Ref<Object>& parent, Vec3 place) {
    const Ref<Object> copy = engine::Clone(original);
    copy->SetParent(parent.Get());
    copy->SetLocalPosition(place);
    copy->SetLocalScale(1);
    copy->SetActive(true);
    return copy;
}

void Open(Board& board, const CurtainTargetInfo& info) {
    if (info.curtain) info.cells.front()->lastElement->viewLingers = info.curtain->DelayEff();
    for (Cell* cell : info.cells) {
        cell->IsHaveCurtain = false;
        if (cell->lastElement) cell->lastElement->Destroy();
        cell->lastElement = nullptr;
    }
    for (Cell* cell : info.cells)  // what lies above may fall in, what lay behind may fall on
        if (cell->element)
            DropAndMoveTool::CheckDrop(board, *cell);
        else
            DropAndMoveTool::CheckUpDrop(board, *cell);
}
}  // namespace

void Curtains::InitCurtain() { _curtainTargetInfos->clear(); }

int Curtains::GetCurtainNumber(const Board& board, int row, int col) {
    for (const CurtainsData& record : board.data.curtainsDatas) {
        const int right = col - record.Position.x, down = record.Position.y - row;
        if (right >= 0 && right < record.Width && down >= 0 && down < record.Lenth) return record.Number;
    }
    engine::Log::Error("({0}, {1}) | Position ", row, col);
    return 0;
}

void Curtains::InitCurtains(Element& element) {
    const CurtainsData* record = RecordAt(element);
    if (!record) return;
    CurtainTargetInfo* info = InfoOf(record);
    if (!info) {
        info = &_curtainTargetInfos->emplace_back(CurtainTargetInfo{record});
        ReadTarget(record->TargetDatas1, info->target1Num, info->target1Type);
        ReadTarget(record->TargetDatas2, info->target2Num, info->target2Type);
    }
    element.GetCurrentCell()->IsHaveCurtain = true;
    info->cells.push_back(element.GetCurrentCell());
}

void Curtains::ProcessCurtain(Board& board, int elementType) {
    for (auto info = _curtainTargetInfos->begin(); info != _curtainTargetInfos->end(); ++info) {
        if (&info->cells.front()->board != &board) continue;
        if (elementType == info->target1Type && info->target1Num > 0)
            --info->target1Num;
        else if (elementType == info->target2Type && info->target2Num > 0)
            --info->target2Num;
        if (info->curtain) info->curtain->UpdateTargetInfo(*info);
        if (info->target1Num > 0 || info->target2Num > 0) continue;
        const CurtainTargetInfo opened = std::move(*info);
        _curtainTargetInfos->erase(info);
        return Open(board, opened);
    }
}

/// One cell of a curtain.
class CurtainBehaviour : public ElementBehaviour {
    void InitRenderer(const InitRenderInfo&) override { Curtains::InitCurtains(*element); }
    void InitRenderObj(const Ref<Object>&) override {
        CurtainTargetInfo* info = InfoOf(RecordAt(*element));
        if (!info || info->curtain || info->cells.front() != element->GetCurrentCell()) return;
        info->curtain = PieceView::Attach(element, "effects/pieces/Curtain")->Get<StandByCurtains>();
        info->curtain->InitAllObj(*info->record, *element);
        info->curtain->InitTargetInfo(*info);
    }
};
BEHAVIOUR(CurtainBehaviour)

// --- its view ---

void StandByCurtains::InitAllObj(const CurtainsData& record, const Element& holder) {
    const engine::Vec2 cell = Elem->Get<engine::SpriteRenderer>()->LocalBounds().size;
    const auto at = [&](float right, float down) { return Vec3(right * cell.x, -down * cell.y, 0); };
    const auto third = [](int index, int count) { return index == 0 ? 0 : index == count - 1 ? 2 : 1; };

    GetObject().SetLocalPosition(at(record.Position.x - holder.col, holder.row - record.Position.y));
    const Ref<Object> cloth = Elem->Parent();
    for (int x = 0; x < record.Width; ++x) {
        Add(Head, HeadRoot, at(x, 0));
        for (int y = 0; y < record.Lenth; ++y) {
            const Ref<engine::Sprite>& part = borders.at(3 * third(y, record.Lenth) + third(x, record.Width));
            Add(Elem, cloth, at(x, y))->Get<engine::SpriteRenderer>()->sprite = part;
            GenerateSpriteMask(at(x, y), part);
        }
    }
    const float middle = float(record.Width - 1) / 2;
    const int cords = (record.Lenth - 1) / 2;
    for (int y = 0; y < cords; ++y) Add(line, cloth, at(middle, y));
    collectBgPlate->SetLocalPosition(at(middle, cords));
}

void StandByCurtains::GenerateSpriteMask(Vec3 place, const Ref<engine::Sprite>& sprite) {
    Add(Mask, HeadRoot, place)->Get<engine::SpriteMask>()->sprite = sprite;
}

void StandByCurtains::InitTargetInfo(const CurtainTargetInfo& info) {
    target1->sprite = GeneralConfig::Picture(info.target1Type);
    target2->sprite = GeneralConfig::Picture(info.target2Type);
    UpdateTargetInfo(info);
}

void StandByCurtains::UpdateTargetInfo(const CurtainTargetInfo& info) {
    target1Txt->text = std::to_string(info.target1Num);
    target2Txt->text = std::to_string(info.target2Num);
    target1->SetActive(info.target1Num > 0);
    target2->SetActive(info.target2Num > 0);
    if (info.target1Num > 0 && info.target2Num > 0) return;
    for (const auto& last : {target1, target2})  // alone, it takes the middle
        last->GetObject().SetLocalPosition({0, last->GetObject().LocalPosition().y, 0});
}

float StandByCurtains::DelayEff() {
    constexpr const char* opening = "vfx_match3_curtain_Elem";
    const auto animator = ElemRoot->Get<engine::Animator>();
    collectBgPlate->SetActive(false);
    animator->Play(opening);
    return animator->Length(opening);
}

}  // namespace Match3Core
