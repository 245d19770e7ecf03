#pragma once
#include <map>
#include <string>
#include <vector>

#include "engine/core/Fields.h"
#include "game/Match3Core/element/CollectElemTypeIndex.h"

namespace Match3Core {

/// The records of a level file, member for member as designers' tools write them.
/// Columns count from the left, rows from the bottom; lists with one entry per cell go row by row from the bottom.

/// One cell.
struct Pos {
    int x = 0;  // column
    int y = 0;  // row
    FIELDS(Pos, engine::Record, x, y)
};

/// A rectangle of the board that is played at a time.
struct Area {
    int index = 0;
    Pos start;  // its top left cell
    Pos end;    // its bottom right cell
    FIELDS(Area, engine::Record, index, start, end)

    bool Has(int row, int column) const {
        return column >= start.x && column <= end.x && row >= end.y && row <= start.y;
    }
};

/// Cells in the order in which pieces fall, travel or walk through them.
struct Path {
    std::vector<Pos> v;
    FIELDS(Path, engine::Record, v)
};

/// Cells that a designer has grouped in the editor; the game does not look at them.
struct Trans {
    std::vector<Pos> v;
    FIELDS(Trans, engine::Record, v)
};

/// A cell at which special pieces may enter.
struct Creater {
    int index = 0;        // what enters
    int probability = 0;  // in percent
    Pos p;
    FIELDS(Creater, engine::Record, index, probability, p)
};

struct PetardData {
    Pos Position;
    std::vector<int> PointDtas;  // a colour per fuse
    FIELDS(PetardData, engine::Record, Position, PointDtas)
};

struct ColorBottleData {
    Pos Position;
    std::vector<int> PointDatas;  // a colour per mark
    FIELDS(ColorBottleData, engine::Record, Position, PointDatas)
};

/// A curtain over `Width` columns to the right and `Lenth` rows down from its position.
struct CurtainsData {
    Pos Position;
    int Lenth = 0;
    int Width = 0;
    std::vector<int> TargetDatas1;  // by goal index; the positive entry opens the curtain
    std::vector<int> TargetDatas2;
    int Number = 0;  // from 1
    FIELDS(CurtainsData, engine::Record, Position, Lenth, Width, TargetDatas1, TargetDatas2, Number)
};

struct RingTargetPosData {
    Pos Position;
    FIELDS(RingTargetPosData, engine::Record, Position)
};

/// One thing that a lucky bag releases: from `min` up to but not including `max` of it.
struct LuckyBagConfig {
    int type = 0;
    int min = 0;
    int max = 0;
    int extra1 = 0;
    int extra2 = 0;
    FIELDS(LuckyBagConfig, engine::Record, type, min, max, extra1, extra2)
};

/// One board of a level.
struct BoardData {
    int width = 0;
    int height = 0;
    std::vector<Area> areaList;  // played in this order
    std::vector<Path> pathList;  // from where pieces enter to where they come to rest
    std::vector<Path> transporterPathList;
    std::vector<Path> catPathList;
    std::vector<Trans> transList;
    std::vector<Creater> createrList;
    std::vector<int> carList;
    std::vector<int> map;         // a code per cell that stacks the pieces of all its layers
    std::vector<int> IceCubeMap;  // an ice cube per cell, or 0
    std::vector<int> IceManMap;
    std::vector<int> AddStepMap;
    std::vector<std::string> wallMap;  // per cell four digits: a wall up, down, left, right
    std::string luckyBagConfigDicString;
    std::vector<std::string> singleProbabilityList;
    std::vector<PetardData> petradDatas;
    std::vector<ColorBottleData> colorBottleDatas;
    std::vector<CurtainsData> curtainsDatas;
    std::vector<int> jewelCollectorMap;
    std::vector<RingTargetPosData> ringPositions;
    std::map<std::string, std::vector<LuckyBagConfig>> luckyBagConfigDic;  // by "row_column"
    FIELDS(BoardData, engine::Record, width, height, areaList, pathList, transporterPathList, catPathList, transList,
           createrList, carList, map, IceCubeMap, IceManMap, AddStepMap, wallMap, luckyBagConfigDicString,
           singleProbabilityList, petradDatas, colorBottleDatas, curtainsDatas, jewelCollectorMap, ringPositions,
           luckyBagConfigDic)

    int IndexOf(int row, int column) const { return row * width + column; }
    bool Has(int row, int column) const { return row >= 0 && row < height && column >= 0 && column < width; }
};

/// One level: moves, goals, colours, and the boards that are played one after the other.
struct LevelData {
    int level = 0;
    int move = 0;
    int hard = 0;                      // 0 normal, 1 hard, 2 nightmare
    std::vector<int> probabilityList;  // the weight of each colour
    std::vector<int> skillProbabilityList;
    std::vector<int> targetList;  // how many of each goal, by goal index
    std::vector<int> targetListByCollect;
    std::vector<BoardData> boardData;
    FIELDS(LevelData, engine::Record, level, move, hard, probabilityList, skillProbabilityList, targetList,
           targetListByCollect, boardData)

    int CountOf(CollectElemTypeIndex goal) const {
        return int(goal) < int(targetList.size()) ? targetList[int(goal)] : 0;
    }
};

}  // namespace Match3Core
