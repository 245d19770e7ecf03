#include "game/Match3Core/runtime/MadeAhead.h"

#include <array>
#include <cstring>

#include "engine/core/Recycle.h"
#include "engine/render/Gl.h"
#include "engine/render/PageTexture.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/SpriteRenderer.h"
#include "game/Match3Core/runtime/BoardView.h"
#include "game/Match3Core/runtime/PoolManager.h"
#include "game/Match3Core/runtime/ResManager.h"

namespace Match3Core {

namespace {
using engine::Ref;

/// Of the special pieces, and of the effects that wait in their pools.
std::vector<Ref<engine::Sprite>> PicturesOfBlasts() {
    std::vector<Ref<engine::Sprite>> pictures;
    for (int kind = ElementType::FlyBomb; kind <= ElementType::ColorBomb; ++kind)
        pictures.push_back(BoardView::Picture(kind));
    for (const auto& [id, pool] : PoolManager::Ins().PoolScriptsDic) {
        if (pool.PrefabDeActiveList.empty() || !pool.PrefabDeActiveList.front()) continue;
        engine::Object& effect = *pool.PrefabDeActiveList.front();
        for (const auto& part : effect.GetAllInChildren<engine::SpriteRenderer>(true)) pictures.push_back(part->sprite);
        for (const auto& part : effect.GetAllInChildren<engine::ParticleSystem>(true))
            pictures.insert(pictures.end(), part->sprites.begin(), part->sprites.end());
    }
    return pictures;
}

std::vector<const engine::Texture*> PagesOf(const std::vector<Ref<engine::Sprite>>& pictures) {
    std::vector<const engine::Texture*> pages;
    for (const Ref<engine::Sprite>& picture : pictures)
        if (picture && picture->texture && !std::ranges::count(pages, picture->texture.get()))
            pages.push_back(picture->texture.get());
    return pages;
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
    ResManager::Load<engine::Layout>("effects/GoalStep");  // the display's, for what a blast collects
    // Else a page is decoded in the frame that first draws it.
    if (engine::gl::context) engine::PageTexture::DecodeTogether(PagesOf(PicturesOfBlasts()));
    StockMemory();
}

engine::Routine SendPages(HeldPages& held) {
    held.clear();
    if (!engine::gl::context) co_return;
    const std::vector<Ref<engine::Sprite>> pictures = PicturesOfBlasts();  // they keep their pages
    for (const engine::Texture* texture : PagesOf(pictures)) {
        co_await engine::NextFrame();  // first of all too: the frame that starts this goes on with it at its end
        texture->Handle();
        if (const auto* page = dynamic_cast<const engine::PageTexture*>(texture)) held.push_back(page->Hold());
    }
}

}  // namespace Match3Core
