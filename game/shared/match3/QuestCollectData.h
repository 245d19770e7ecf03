#pragma once
#include <vector>

#include "game/shared/match3/ChipType.h"

/// What was collected in a level, for quests.
struct QuestCollectData {
    struct ChipItem {
        int num = 0;
        QzMatch3::ItemColor itemColor = QzMatch3::ItemColor::Unknown;
        QzMatch3::ChipType chipType = QzMatch3::ChipType::Unknown;
    };
    std::vector<ChipItem> chipList;

    /// Pieces of one kind and colour add up. Answers what there is of them now.
    const ChipItem& Add(const ChipItem& item) {
        for (ChipItem& known : chipList)
            if (known.itemColor == item.itemColor && known.chipType == item.chipType) {
                known.num += item.num;
                return known;
            }
        return chipList.emplace_back(item);
    }
};
