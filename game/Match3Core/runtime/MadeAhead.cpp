#include "game/Match3Core/runtime/MadeAhead.h"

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

/// Pieces, tweens and routines live in recycled memory; the system takes longer to give new memory than a blast takes.
void StockMemory() {
    constexpr size_t grain = 32, largest = 768;
    std::array<void*, 80> blocks;
    for (size_t size = grain; size <= largest; size += grain) {
        for (void*& block : blocks) block = engine::TakeMemory(size);
        for (void* block : blocks) engine::ReturnMemory(block, size);
    }
}
}  // namespace

void MakeAhead() {
    PoolManager::Ins().Replenish();
    LoadPictures();
    StockMemory();
}

}  // namespace Match3Core
