#include "game/match3_classic/views/ClassicBoardView.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/core/Tween.h"
#include "engine/render/Graphics.h"
#include "game/match3_classic/model/MagicHat.h"
#include "game/match3_classic/views/BoardEffects.h"
#include "game/match3_classic/views/CameraShaker.h"
#include "game/match3_classic/views/ClassicLooks.h"
#include "game/Match3Core/runtime/BoardOutline.h"

namespace QzMatch3 {

REGISTER(ClassicBoardView)

using engine::Ref;
using engine::Sprite;
using engine::Tween;
using engine::Vec2;
using engine::Vec3;

namespace {
struct WinScreenBoardInAnimation {
    FIELDS(WinScreenBoardInAnimation, engine::Record, duration, offset, scale, curve)
    float duration = 0;
    Vec3 offset{0}, scale{1};
    engine::Curve curve;
};
struct WinScreenBoardOutAnimation {
    FIELDS(WinScreenBoardOutAnimation, engine::Record, duration, offset, outCurve)
    float duration = 0;
    Vec3 offset{0};
    engine::Curve outCurve;
};
SettingsPart<WinScreenBoardInAnimation> wayIn{"winScreenInAnimation"};
SettingsPart<WinScreenBoardOutAnimation> wayOut{"winScreenBoardOutAnimation"};

const PictureStyle goalGlow{
    .scale = Vec2(0.55f), .tint = {1, 0.85f, 0.5f, 0.35f}, .isLight = true};  // behind pieces that a goal asks for

const Sprite& Picture(const char* name) { return *engine::Graphics::Current().sprites.Get(name); }
}  // namespace

void ClassicBoardView::Show(Ref<Match3Game> game) {
    game_ = std::move(game);
    BoardShow& show = game_->show;
    show.particles.Add(
        this, [this](ParticlesRequest& request) { request.made = BoardEffects::ShowParticles(GetObject(), request); });
    show.points.Add(this, [this](Vec2 place, int count, ItemColor color) {
        BoardEffects::ShowPoints(GetObject(), place, count, color, sortingOrder + BoardOrder::Flying + 10);
    });
    show.tools.Add(this, [this](PowerupType tool, Vec2 place, float timeOfHit) {
        BoardEffects::ShowTool(GetObject(), game_->board->size.ToVector2(), tool, place, timeOfHit);
    });
    show.shakes.Add(this, [this](const Match3Settings::CameraShakeSettings& shake) {
        CameraShaker::Shake(shake, game_->settings().generalSettings.shakeScale);
    });
    show.leftSlot.Add(this, [this](Ref<SlotComponent> piece) { leaving_.push_back(piece); });
    show.flying.Add(this, [this](Ref<FlyingPiece> piece) { flying_.push_back(piece); });
    show.bolts.Add(this, [this](Ref<LightingBolt> bolt) { bolts_.push_back(bolt); });
    leaving_.clear();
    flying_.clear();
    bolts_.clear();  // of the game before it
    monsters_ = {};
    BuildFloor();
    transports_.Show(*game_);
    regions_.Show(*game_, GetObject());
}

void ClassicBoardView::BuildFloor() {
    floor_.clear();
    const Match3Board& board = *game_->board;
    for (int i = 0; i < int(board.slots.size()); ++i) {
        const IntVector2 position = board.PositionFromIndex(i);
        const Vec2 place = game_->LocalPositionOfCenter(position);
        const auto add = [&](const char* sprite, int order) {
            floor_.push_back({engine::Graphics::Current().sprites.Get(sprite), place, order});
        };
        if (const Slot* slot = board.GetSlot(position)) {
            add("match3/cell_dark",
                BoardOrder::Floor);  // twice, for one alone lets through what moves behind the board
            add(slot->isBackgroundPatternActive() ? "match3/cell_dark" : "match3/cell_light", BoardOrder::Floor);
        }
        Match3Core::EachOutlinePart([&](IntVector2 step) { return board.GetSlot(position + step) != nullptr; },
                                    [&](const char* sprite) { add(sprite, BoardOrder::Frame); });
    }
    for (const Slot* slot : game_->GetAllPlayingSlots()) AddGeneratorSigns(*slot);
}

/// Above a slot where other pieces enter than elsewhere stand these, side by side.
void ClassicBoardView::AddGeneratorSigns(const Slot& slot) {
    if (!slot.generatorSlotSettings || !slot.canGenerateChip) return;
    const auto& chips = slot.generatorSlotSettings->chipSettings;
    const Vec2 before = -slot.gravity.MainDirection().ToVector2(), side(before.y, -before.x);
    const float share = 0.9f / float(chips.size());
    for (size_t i = 0; i < chips.size(); ++i)
        if (const auto& picture = ClassicLooks::Get().PictureOf({chips[i].chipType, chips[i].itemColor}))
            floor_.push_back(
                {picture, slot.localPositionOfCenter() + before * 0.62f + side * (share * (float(i) + 0.5f) - 0.45f),
                 BoardOrder::Walls, std::min(share, 0.4f)});
}

void ClassicBoardView::StartInAnimation() {
    const Vec3 place = GetObject().LocalPosition(), scale = GetObject().LocalScale();
    GetObject().SetLocalPosition(place + wayIn->offset);
    GetObject().SetLocalScale(scale * wayIn->scale);
    const Ref<engine::Object> board(&GetObject());
    Tween::MoveLocal(board, place).Over(wayIn->duration).Ease(wayIn->curve);
    Tween::Scale(board, scale).Over(wayIn->duration).Ease(wayIn->curve);
}
void ClassicBoardView::StartWinScreenBoardAnimation() {
    Tween::MoveLocal(Ref<engine::Object>(&GetObject()), GetObject().LocalPosition() + wayOut->offset)
        .Over(wayOut->duration)
        .Ease(wayOut->outCurve);
}

void ClassicBoardView::Update() {
    if (!game_ || !game_->board) return;
    const float deltaTime = engine::Time::Delta();
    sinceDrawn_ += deltaTime;
    transports_.Update(*game_, deltaTime);
    monsters_.Update(*game_, deltaTime);
    regions_.Update(*game_);
    const auto isGone = [](const auto& one) { return !one; };
    std::erase_if(leaving_, [](const Ref<SlotComponent>& piece) { return !piece || piece->slot; });
    std::erase_if(flying_, isGone);
    std::erase_if(bolts_, isGone);
}

// --- every frame ---

void ClassicBoardView::Draw(engine::DrawList& list) {
    if (!game_ || !game_->board) return;
    const BoardBrush brush(list, GetObject().World(), Style(list));
    for (const Part& part : floor_) brush.Draw(*part.sprite, part.place, part.order, {.scale = Vec2(part.scale)});
    DrawSlotLights(brush, *game_);
    regions_.Draw(brush);
    transports_.Draw(brush);
    const ClassicLooks::Picture& buried = ClassicLooks::Get().PictureOf({ChipType::BurriedElement});
    for (const BurriedElementPiece& piece : game_->board->burriedElements.elementPieces())
        if (buried) DrawPicture(brush, *buried, piece.transform, BoardOrder::Buried);
    for (const auto& slot : game_->board->slots)
        if (slot) DrawSlot(brush, *slot);
    monsters_.Draw(brush, *game_);
    for (const auto& piece : leaving_)
        if (piece) DrawPiece(brush, *piece, BoardOrder::Flying);  // on its way out of the game
    DrawFlying(brush);
    cloths_.Sweep();
    sinceDrawn_ = 0;
}

void ClassicBoardView::DrawSlot(const BoardBrush& brush, const Slot& slot) {
    for (const auto& component : slot.components()) {
        if (const auto* wall = dynamic_cast<const WallBlocker*>(component.operator->()))
            brush.Draw(Picture("match3/StandByWallUp"), slot.localPositionOfCenter(), BoardOrder::Walls,
                       {.angle = TurnTo(wall->blockDirection.ToVector2())});
        else
            DrawPiece(brush, *component, BoardOrder::Pieces + component->sortingOrder());
    }
}

void ClassicBoardView::DrawPiece(const BoardBrush& brush, const SlotComponent& piece, int order) {
    const PieceLook look = piece.look();
    const ClassicLooks::Picture& sprite = ClassicLooks::Get().PictureOf(look);
    const TransformBehaviour& transform = piece.transform;
    if (!sprite || transform.alpha <= 0 || look.kind == ChipType::PickupGrass) return;  // slates are one shape
    if (transform.isPartOfGoal && piece.slot)
        brush.Draw(Picture("ui/glow"), transform.Place(), BoardOrder::Signs, goalGlow);
    const std::optional<Vec2> window = transports_.WindowOf(piece);
    const engine::ClipId clip = window ? brush.Window(*window) : 0;
    if (look.kind == ChipType::Chip || look.kind == ChipType::MonsterChip) {
        SquareCloth& cloth = cloths_.Of(&piece);
        cloth.Follow(transform.Place(), sinceDrawn_);
        if (!cloth.isStill()) {
            mesh_.Clear();
            cloth.Bend(mesh_, *sprite, transform.totalLocalScale(), transform.localRotationOffset);
            brush.Draw(*sprite, mesh_, order, {.tint = {1, 1, 1, std::min(transform.alpha, 1.f)}, .clip = clip});
            if (transform.brightness > 1)
                brush.Draw(*sprite, mesh_, order,
                           {.tint = {1, 1, 1, std::min((transform.brightness - 1) * 0.5f, 1.f)},
                            .isLight = true,
                            .clip = clip});
            return DrawDetails(brush, piece, order);
        }
    }
    DrawPicture(brush, *sprite, transform, order, 0, clip);
    DrawDetails(brush, piece, order);
}

void ClassicBoardView::DrawPicture(const BoardBrush& brush, const Sprite& sprite, const TransformBehaviour& transform,
                                   int order, float angle, engine::ClipId clip) {
    PictureStyle style{
        .angle = angle + transform.localRotationOffset, .scale = transform.totalLocalScale(), .clip = clip};
    style.tint.a = std::min(transform.alpha, 1.f);
    brush.Draw(sprite, transform.Place(), order, style);
    if (transform.brightness <= 1) return;
    style.tint.a *= std::min((transform.brightness - 1) * 0.5f, 1.f);  // light on top of the picture
    style.isLight = true;
    brush.Draw(sprite, transform.Place(), order, style);
}

/// What a piece carries or counts.
void ClassicBoardView::DrawDetails(const BoardBrush& brush, const SlotComponent& piece, int order) {
    const Vec2 place = piece.transform.Place(), scale = piece.transform.totalLocalScale();
    const auto add = [&](const Sprite& sprite, Vec2 at, float size, int above) {
        brush.Draw(sprite, place + at * scale, order + above, {.scale = scale * size});
    };
    if (const auto* chip = dynamic_cast<const Chip*>(&piece)) {
        if (chip->hasGrowingElement)
            add(*ClassicLooks::Get().PictureOf({ChipType::GrowingElementPiece}), {0.2f, 0.2f}, 0.55f, 1);
        if (chip->carriesCoins > 0) add(Picture("ui/coin"), {0.24f, -0.24f}, 0.5f, 1);
        if (chip->chipType == ChipType::MoreMovesChip)
            brush.Write("+" + std::to_string(chip->moreMovesCount()), place, 0.9f * scale.x, order + 1);
    } else if (const auto* hat = dynamic_cast<const MagicHatBase*>(&piece)) {
        const ChipType holds = hat->kind == ChipType::MagicHatBomb            ? ChipType::Bomb
                               : hat->kind == ChipType::MagicHatSeekingMissle ? ChipType::SeekingMissle
                               : hat->kind == ChipType::MagicHatRocket        ? ChipType::VerticalRocket
                                                                              : ChipType::BunnyChip;
        add(*ClassicLooks::Get().PictureOf({holds, ItemColor::Unknown, 3}), hat->bunnyOffset() + Vec2(0, 0.26f), 0.52f,
            -1);
        if (const int left = hat->look().level; left > 0)
            brush.Write(std::to_string(left), place - Vec2(0, 0.18f), 0.7f * scale.x, order + 1);
    }
}

void ClassicBoardView::DrawFlying(const BoardBrush& brush) {
    for (const auto& piece : flying_) {
        if (!piece) continue;
        const bool isCoin = piece->kind == ChipType::Unknown;
        const ClassicLooks::Picture sprite =
            isCoin ? engine::Graphics::Current().sprites.Get("ui/coin") : ClassicLooks::Get().PictureOf({piece->kind});
        if (!sprite) continue;
        // A horizontal rocket is drawn as it flies to the right, all others as they fly up.
        const float angle =
            isCoin ? 0 : TurnTo(piece->direction) + (piece->kind == ChipType::HorizontalRocket ? 90.f : 0.f);
        DrawPicture(brush, *sprite, piece->transform, BoardOrder::Flying + 2, angle);
        if (!IsPowerup(piece->kind) || glm::length(piece->direction) < 0.01f) continue;
        const Vec2 size = piece->transform.totalLocalScale(),
                   tail = piece->transform.Place() - glm::normalize(piece->direction) * 0.95f * size;
        brush.Draw(Picture("match3/trail"), tail, BoardOrder::Flying + 1,
                   {.angle = TurnTo(piece->direction) + 90, .scale = size, .tint = {1, 0.85f, 0.45f, 1}});
    }
}

/// Flickering lines of short strokes, each with a glow around it.
void ClassicBoardView::DrawBolts(const BoardBrush& brush) {
    if (bolts_.empty()) return;
    mesh_.Clear();
    engine::Random& chance = engine::Random::Effects();
    for (const auto& bolt : bolts_) {
        if (!bolt) continue;
        const Vec2 way = bolt->end - bolt->start;
        const float length = glm::length(way);
        if (length < 0.01f) continue;
        const Vec2 across = Vec2(-way.y, way.x) / length;
        const int strokes = std::max(2, int(length * 3));
        Vec2 from = bolt->start;
        for (int i = 1; i <= strokes; ++i) {
            const Vec2 to = glm::mix(bolt->start, bolt->end, float(i) / float(strokes)) +
                            across * (i < strokes ? chance.Range(-0.1f, 0.1f) : 0);
            for (const auto& [width, color] : {std::pair(0.09f, engine::Color{0.3f, 0.6f, 1, 0.35f}),
                                               {0.035f, engine::Color{0.8f, 0.95f, 1, 0.95f}}}) {
                const Vec2 wide = across * width;
                const auto corner = [packed = engine::Pack(color)](Vec2 at) {
                    return engine::Vertex{.position = Vec3(at, 0), .color = packed};
                };
                mesh_.Quad(corner(from - wide), corner(to - wide), corner(to + wide), corner(from + wide));
            }
            from = to;
        }
    }
    brush.Draw(Picture(""), mesh_, BoardOrder::Flying + 4, {.isLight = true});
}

}  // namespace QzMatch3
