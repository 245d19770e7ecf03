#include "game/Match3Core/levels/tutorial/GuideScripts.h"

#include "game/Match3Core/levels/tutorial/Guide.h"

namespace Match3Core {

using enum Lesson;

void Guide::HandleLevel1Guide(Board& board) {
    ShowNext(board, {{Swap, &Guide::standard, 0, {2, 5}, {2, 4}},
                     {Swap, &Guide::standard, 1, {4, 1}, {3, 1}, -90},
                     {.lesson = Goals, .picture = &Guide::TargetTip, .anchor = 2, .isLeft = false},
                     {.lesson = Moves, .picture = &Guide::StepNumTip, .anchor = 3, .isLeft = false}});
}

void Guide::HandleLevel2Guide(Board& board) {
    ShowNext(board,
             {{.lesson = Swap, .picture = &Guide::flybomb, .anchor = 4, .from = {1, 7}, .to = {1, 6}, .isLeft = false},
              {.lesson = Tap, .picture = &Guide::oneCell, .anchor = 5, .from = {1, 5}, .isLeft = false},
              {Swap, &Guide::flybomb2, 6, {3, 2}, {4, 2}},
              {Cross, &Guide::szTip, 7, {4, 2}}});
}

void Guide::HandleLevel3Guide(Board& board) {
    ShowNext(board, {{Swap, &Guide::vhbomb2, 8, {3, 7}, {4, 7}},
                     {Tap, &Guide::oneCell, 9, {4, 5}},
                     {Swap, &Guide::vhbomb, 10, {4, 2}, {4, 1}},
                     {Cross, &Guide::szTip, 11, {4, 1}}});
}

void Guide::HandleLevel4Guide(Board& board) {
    ShowNext(board, {{Swap, &Guide::areabomb, 12, {8, 6}, {8, 5}},
                     {Tap, &Guide::oneCell, 13, {8, 3}},
                     {Swap, &Guide::areabomb2, 12, {0, 5}, {1, 5}},
                     {Cross, &Guide::szTip, 14, {1, 3}}});
}

void Guide::HandleLevel5Guide(Board& board) {
    ShowNext(board, {{Swap, &Guide::colorbomb, 14, {5, 3}, {5, 2}},
                     {Launch, &Guide::twoCell, 14, {5, 2}, {5, 1}},
                     {Swap, &Guide::colorbomb, 14, {5, 1}, {5, 0}},
                     {Tap, &Guide::oneCell, 17, {5, 0}}});
}

void Guide::HandleLevel8Guide(Board& board) {
    ShowNext(board, {{.lesson = Choose, .picture = &Guide::dropTipSpoon, .anchor = 18, .booster = DropType::Spoon},
                     {Use, &Guide::oneCell, 14, {4, 3}}});
}

void Guide::HandleLevel25Guide(Board& board) {
    ShowNext(board, {{.lesson = Choose, .picture = &Guide::dropTipHammar, .anchor = 20, .booster = DropType::RowRocket},
                     {Use, &Guide::oneCell, 21, {4, 4}}});
}

void Guide::HandleLevel32Guide(Board& board) {
    ShowNext(board, {{.lesson = Choose, .picture = &Guide::dropTipGlove, .anchor = 22, .booster = DropType::ColRocket},
                     {Use, &Guide::oneCell, 23, {4, 4}}});
}

Guide::Script Guide::ScriptOf(int level) {
    switch (level) {
        case 1: return &Guide::HandleLevel1Guide;
        case 2: return &Guide::HandleLevel2Guide;
        case 3: return &Guide::HandleLevel3Guide;
        case 4: return &Guide::HandleLevel4Guide;
        case 5: return &Guide::HandleLevel5Guide;
        case 8: return &Guide::HandleLevel8Guide;
        case 25: return &Guide::HandleLevel25Guide;
        case 32: return &Guide::HandleLevel32Guide;
        default: return nullptr;
    }
}

}  // namespace Match3Core
