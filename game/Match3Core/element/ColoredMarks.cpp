#include "game/Match3Core/element/ColoredMarks.h"

namespace Match3Core {

void ColoredMarks::InitRenderer(const InitRenderInfo& made) {
    marks = ColorsAt(made.board->data, {element->col, element->row});
    elementLevel = std::max(1, int(marks.size()));
}

std::optional<int> ColoredMarks::MarkFor(const MatchState& hit) const {
    const bool blast = IsBlast(hit);
    for (int i = 0; i < int(marks.size()); ++i)
        if (marks[i] != out && (blast || marks[i] + 1 == hit.triggerByType)) return i;
    return {};
}

void ColoredMarks::Struck(const MatchState& hit, int) {
    const int mark = *MarkFor(hit);
    Taken(mark);
    marks[mark] = out;
}

}  // namespace Match3Core
