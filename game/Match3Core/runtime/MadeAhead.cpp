#include "game/Match3Core/runtime/MadeAhead.h"

#include <array>
#include <cstring>

#include "engine/core/Recycle.h"
#include "game/Match3Core/levels/GeneralConfig.h"
#include "game/Match3Core/runtime/PoolManager.h"

namespace Match3Core {

namespace {
/// A page of pictures is decoded when it is first drawn, and that of the special pieces and their debris may not be
/// until the first of them is made.
void LoadPictures() {
    for (const auto& [code, picture] : GeneralConfig::Loaded().ElementPictures)
        if (picture->texture) picture->texture->Handle();
}

/// The system takes longer to give new memory than a blast takes. Pieces, tweens and routines get blocks of their
/// sizes; lists that grow find room that was used once.
void StockMemory() {
    constexpr size_t grain = 32, largest = 768;
    std::array<void*, 80> blocks;
    for (size_t size = grain; size <= largest; size += grain) {
        for (void*& block : blocks) block = engine::TakeMemory(size);
        for (void* block : blocks) engine::ReturnMemory(block, size);
    }
    constexpr size_t room = 96 * 1024;
    engine::ReturnMemory(std::memset(engine::TakeMemory(room), 0, room), room);
}
}  // namespace

void MakeAhead() {
    PoolManager::Ins().Replenish();
    LoadPictures();
    StockMemory();
}

}  // namespace Match3Core
