/*
 * Binds the picture of a board to its game. Show sets up what stays, such as floor, frame, lights
 * and generator signs, and subscribes to the game's show for particles, leaving pieces and flying
 * ones. Follow then reads the game's state each frame and passes it on to the renderers and to the
 * shared piece views. Nothing here changes the rules of play; the state kept between frames is the
 * lights, the hint and the two lists of pieces outside the slots.
 */
#include "game/match3_classic/views/BoardParts.h"

#include "game/match3_classic/game/Match3Game.h"
#include "game/match3_classic/views/BoardOrder.h"
#include "game/match3_classic/views/pieces/ElementViews.h"

namespace QzMatch3 {

REGISTER(BoardParts)

using engine::Ref;
using engine::Vec2;
using engine::Vec3;

void BoardParts::Show(Match3Game& game, engine::Sorting place) {
    for (const auto& renderer : GetObject().GetAllInChildren<engine::Drawable>(true)) {
        if (renderer->GetObject().IsWithin(pieces->templates.Get())) continue;  // pieces are told with each frame
        // Adds to the order the layout gave, so a second Show on the same parts would shift them
        // twice.
        SpriteSortingSettings{place.layer, place.order + renderer->sortingOrder}.Set(renderer.Get());
    }
    slotsRenderer->ShowSlotsOnLevel(game.level);
    borderRenderer->ShowBorderOnLevel(game.level);
    for (const Slot* slot : game.GetAllPlayingSlots()) {
        AddBckLightToSlot(*slot);
        AddLightToSlot(*slot, *game.level.GetSlot(slot->position));
        AddSpecialGenerator(*slot);
    }
    transports->Show(game);
    particles->disableParticles = game.initParams.disableParticles;

    BoardShow& show = game.show;
    // The handler answers through the request itself: whoever raised it finds the particles in
    // `made`.
    show.particles.Add(this, [this](ParticlesRequest& request) { request.made = particles->CreateParticles(request); });
    show.leftSlot.Add(this, [this](Ref<SlotComponent> piece) { leaving_.push_back(piece); });
    show.flying.Add(this, [this](Ref<FlyingPiece> piece) { flying_.emplace_back(*piece); });
    // Follows once right away, so the board is complete before its first regular frame.
    Follow(game);
    pieces->MakeSpares();
}

/// A belt has a floor of its own.
void BoardParts::AddLightToSlot(const Slot& slot, const LevelDefinition::SlotDefinition& definition) {
    const bool isOfBelt = definition.isConveyorDirectionSet() || definition.chipType == ChipType::EmptyConveyorSpace;
    NewLight(PieceType::SlotLight).Init(slot, slot.isBackgroundPatternActive() && !isOfBelt);
}

void BoardParts::AddBckLightToSlot(const Slot& slot) {
    NewLight(PieceType::SlotBackLight).InitWithSlotComponent(slot.backLight);
}

SlotLightBehaviour& BoardParts::NewLight(PieceType type) {
    return *lights_.emplace_back(pools->Create<SlotLightBehaviour>(type, GetObject()));
}

void BoardParts::AddSpecialGenerator(const Slot& slot) {
    if (!slot.generatorSlotSettings || !slot.canGenerateChip || slot.generatorSlotSettings->chipSettings.empty())
        return;
    // Points against gravity, to where chips come from. If gravity is (0, -1) the sign sits 0.66
    // above the slot's centre, past its edge at 0.5, and unturned; with sideways gravity it is
    // turned by 90 degrees.
    const Vec2 before = -slot.gravity.MainDirection().ToVector2();
    const auto sign = pools->Create<SpecialGeneratorBehaviour>(PieceType::SpecialGenerator, GetObject());
    sign->GetObject().SetLocalPosition(Vec3(slot.localPositionOfCenter() + before * 0.66f, 0));
    sign->GetObject().SetLocalAngles({0, 0, before.x == 0 ? 0 : 90});
    // Each entry gets 0.4 of a slot, up to the size the sign came with: two entries need 0.8. Set
    // ahead of Init, which is handed the entries.
    sign->availableSize = std::min(sign->availableSize, 0.4f * float(slot.generatorSlotSettings->chipSettings.size()));
    sign->Init(*slot.generatorSlotSettings);
}

// The transports go before the pieces, because FollowPieces asks them for each piece's window.
// EndFrame closes the frame for the piece views, so every Show on them has to come before it.
void BoardParts::Follow(const Match3Game& game) {
    for (const auto& light : lights_) light->Follow();
    chocolateBorderRenderer->DisplayChocolate(game);
    snowCoverRenderer->Render(game);
    hiddenElementBorderRenderer->Render(game);
    bubbleSlotsBorderRenderer->Render(game);
    carpet->RefreshCarpet(game);
    transports->Follow(game, *particles);
    FollowHint(game);
    FollowElements(game);
    FollowPieces(game);
    pieces->EndFrame();
}

void BoardParts::FollowHint(const Match3Game& game) {
    // Pulses between 0.6 and 1, about once in 1.26 seconds of board time, so it stands still
    // whenever that time does.
    if (hint_) hint_->color.a = 0.8f + 0.2f * std::sin(game.board->currentTime * 5);
    if (hinted_ == game.show.hinted) return;
    hinted_ = game.show.hinted;
    // The outline is rebuilt only when the hinted cells change. The exchange empties hint_, so
    // nothing is left to pulse if no cells are hinted now.
    slotsRendererPool->ReturnRenderer(std::exchange(hint_, nullptr));
    if (hinted_.empty()) return;
    ListSlotsProvider cells;
    cells.Init(game);
    for (const IntVector2 position : hinted_) cells.AddSlot({position, true});
    hint_ = slotsRendererPool->Next();
    hint_->ShowBorderOnLevel(cells);
}

void BoardParts::FollowPieces(const Match3Game& game) {
    for (const auto& slot : game.board->slots) {
        if (!slot) continue;
        for (const Ref<SlotComponent>& piece : slot->components()) {
            const bool isWall = dynamic_cast<const WallBlocker*>(piece.operator->());
            // Walls share one fixed order, 215, above the other pieces' base. A piece whose own
            // order is 5 lands at 15.
            pieces->Show(*piece, {isWall ? BoardOrder::Walls : BoardOrder::Pieces + piece->sortingOrder(),
                                  transports->WindowOf(*piece)});
        }
    }
    // A piece that is back in a slot is already shown by the loop above, so it must leave this
    // list or it would be shown twice in a frame.
    std::erase_if(leaving_, [](const Ref<SlotComponent>& piece) { return !piece || piece->slot; });
    for (const auto& piece : leaving_) pieces->Show(*piece, {BoardOrder::Flying});
    // Finished ones are dropped first, so the cast below meets only pieces that still exist. They
    // lie two orders above the leaving ones.
    std::erase_if(flying_, [](const engine::Watch& piece) { return piece.IsOver(); });
    for (const engine::Watch& piece : flying_)
        pieces->Show(static_cast<FlyingPiece&>(*piece.Keep()), BoardOrder::Flying + 2);
}

void BoardParts::FollowElements(const Match3Game& game) {
    const Match3Board& board = *game.board;
    bool isNew = false;
    for (const BurriedElementPiece& piece : board.burriedElements.elementPieces()) {
        // A view is found again by its owner's address and a number. Buried elements share one
        // owner, so their board index tells them apart; monsters use their own address.
        const PieceViews::Key key{&board.burriedElements, board.Index(piece.elementDefinition.position)};
        const auto view = pieces->Show(key, PieceType::BurriedBunny, piece.transform, BoardOrder::Buried, isNew);
        if (view && isNew) view->Get<BurriedElementBehaviour>()->Init(piece.elementDefinition);
    }
    for (const auto& monster : board.monsterElements.pieces) {
        if (monster.isCollected()) continue;
        const auto view =
            pieces->Show({&monster, 1}, PieceType::MonsterElement, monster.transform, BoardOrder::Monsters, isNew);
        if (!view) continue;
        const auto behaviour = view->Get<MonsterElementBehaviour>();
        // Init is for a fresh view only, while the count is renewed every frame: 5 to collect with
        // 2 collected shows 3.
        if (isNew) behaviour->Init(monster.element);
        behaviour->SetCount(monster.element.numberToCollect - monster.collectedCount);
    }
}

}  // namespace QzMatch3
