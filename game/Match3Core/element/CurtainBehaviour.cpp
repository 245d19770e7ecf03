#include "game/Match3Core/element/Detailed.h"
#include "game/Match3Core/element/ElementBehaviour.h"
#include "game/Match3Core/element/Listening.h"
#include "game/Match3Core/element/MatchTypeTool.h"
#include "game/Match3Core/runtime/Effects.h"
#include "game/Match3Core/runtime/Rules.h"

namespace Match3Core {

/// One cell of a curtain. Nothing reaches what lies behind until enough pieces of one or two kinds were removed
/// elsewhere; the piece in the upper left corner counts them.
class CurtainBehaviour : public ElementBehaviour, public Detailed {
    void InitRenderer(const InitRenderInfo& made) override {
        for (const CurtainsData& each : made.board->data.curtainsDatas) {
            const int right = element->col - each.Position.x, down = each.Position.y - element->row;
            if (right < 0 || right >= each.Width || down < 0 || down >= each.Lenth) continue;
            curtain = &each;
            element->GetCurrentCell()->IsHaveCurtain = true;
            static constexpr const char* pictures[3][3] = {
                {"match3/curtain_LU", "match3/curtain_MU", "match3/curtain_RU"},
                {"match3/curtain_LM", "match3/curtain_MM", "match3/curtain_RM"},
                {"match3/curtain_LD", "match3/curtain_MD", "match3/curtain_RD"}};
            const auto edge = [](int at, int size) { return at == 0 ? 0 : at == size - 1 ? 2 : 1; };
            element->sprite = pictures[edge(down, each.Lenth)][edge(right, each.Width)];
            return;
        }
        engine::Log::Error("No curtain covers column {}, row {}.", element->col, element->row);
    }

    void Init() override {
        if (!curtain || curtain->Position.x != element->col || curtain->Position.y != element->row) return;
        for (const auto* list : {&curtain->TargetDatas1, &curtain->TargetDatas2})
            for (int goal = 0; goal < int(list->size()); ++goal)
                if ((*list)[goal] > 0) wanted.push_back({MatchTypeTool::TargetToElemType(goal), (*list)[goal]});
        removals.Begin([this](int color) { Count(color); });
    }

    void Count(int color) {
        for (Wanted& each : wanted)
            if (each.type == color && each.count > 0) {
                --each.count;
                break;
            }
        if (std::ranges::all_of(wanted, [](const Wanted& each) { return each.count < 1; })) Open();
    }

    void Open() {
        removals.End();
        PlaySound("curtain_open");
        Board& board = *element->board;
        std::vector<Cell*> cells;
        for (int row = curtain->Position.y; row > curtain->Position.y - curtain->Lenth; --row)
            for (int col = curtain->Position.x; col < curtain->Position.x + curtain->Width; ++col)
                if (Cell* cell = board.GetCell({col, row}); cell && cell->IsHaveCurtain) cells.push_back(cell);
        for (Cell* cell : cells) {
            cell->IsHaveCurtain = false;
            if (cell->lastElement) {
                ShowEffect(ElementType::Standard_4, board, cell->lastElement->position, 0.6f);
                cell->lastElement->Destroy();
                cell->lastElement = nullptr;
            }
        }
        for (Cell* cell : cells)  // what lies above may fall in, what lay behind may fall on
            if (cell->element)
                DropAndMoveTool::CheckDrop(board, *cell);
            else
                DropAndMoveTool::CheckUpDrop(board, *cell);
    }

    std::vector<Detail> Details() const override {
        if (wanted.empty()) return {};
        const engine::Vec2 middle{float(curtain->Width - 1) / 2, float(1 - curtain->Lenth) / 2};
        std::vector<Detail> plate{{"match3/curtain_plate", middle, 0.95f}};
        static constexpr const char* pieces[] = {"match3/Standard_0", "match3/Standard_1", "match3/Standard_2",
                                                 "match3/Standard_3", "match3/Standard_4", "match3/Standard_5",
                                                 "match3/Standard_6"};
        const float apart = wanted.size() > 1 ? 0.72f : 0;
        for (size_t i = 0; i < wanted.size(); ++i) {
            const engine::Vec2 at = middle + engine::Vec2(apart * (float(i) - 0.5f * float(wanted.size() - 1)), 0.04f);
            if (wanted[i].type >= 1 && wanted[i].type <= 7) plate.push_back({pieces[wanted[i].type - 1], at, 0.55f});
            plate.push_back(
                {.at = at + engine::Vec2(0.16f, -0.16f), .scale = 0.75f, .text = std::to_string(wanted[i].count)});
        }
        return plate;
    }

    struct Wanted {
        int type, count;
    };
    const CurtainsData* curtain = nullptr;
    std::vector<Wanted> wanted;
    RemovalCall removals;
};
BEHAVIOUR(CurtainBehaviour)

}  // namespace Match3Core
