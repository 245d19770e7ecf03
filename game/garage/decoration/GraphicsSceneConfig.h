// No car has a flat room: `--screen FlatRoom` shows one.
#pragma once
#include "engine/render/Sprite.h"
#include "game/garage/cars/RoomsBackend.h"
#include "game/garage/decoration/SceneObjectsDB.h"
#include "game/shared/math/ShapeGraphShape.h"

/// The artwork of a flat room: objects with variations, which are sprites at places and depths. Places are pixels of
/// the artwork, y growing downward.
struct GraphicsSceneConfig : engine::Asset {
    using Shape = JSONData::ShapeGraphShape;

    struct VisualSprite {
        FIELDS(VisualSprite, engine::Record, spriteName, spritePath, sprite, isShadow, totalWidth, totalHeight, left,
               right, top, bottom, pivotPosition, depth, initialDepth)
        std::string spriteName, spritePath;
        engine::Ref<engine::Sprite> sprite;
        bool isShadow = false;
        int totalWidth = 0, totalHeight = 0;  // of the artwork that it was cut from
        int left = 0, right = 0, top = 0, bottom = 0;
        engine::Vec3 pivotPosition{0};
        int depth = 0, initialDepth = 0;

        int width() const { return right - left; }
        int height() const { return top - bottom; }
        /// Of the sprite's own pivot.
        engine::Vec3 spritePosition() const;
    };

    struct PlaneZSetup {
        FIELDS(PlaneZSetup, engine::Record, dc, ac, bc)
        float dc = 0, ac = 0, bc = 0;
        float GetZ(float x, float y) const { return dc - x * ac - y * bc; }
    };

    struct Triangle {
        FIELDS(Triangle, engine::Record, depth, planeZSetup, p1, p2, p3)
        int depth = 0;
        PlaneZSetup planeZSetup;
        engine::Vec2 p1{0}, p2{0}, p3{0};

        float GetZ(float x, float y) const { return planeZSetup.GetZ(x, y); }
        bool IsInside(float x, float y) const;
    };

    struct DrawnShape {
        FIELDS(DrawnShape, engine::Record, depth, shape)
        int depth = 0;
        Shape shape;
    };

    struct Variation {
        FIELDS(Variation, engine::Record, name, sprites, thumbnailName, thumbnailSprite, hitboxTriangles)
        std::string name;
        std::vector<VisualSprite> sprites;
        std::string thumbnailName;
        engine::Ref<engine::Sprite> thumbnailSprite;
        std::vector<Triangle> hitboxTriangles;
    };

    struct HitResult {
        bool isHit = false;
        int hitDepth = 0;
        bool operator==(const HitResult&) const = default;
    };

    struct VisualObject {
        FIELDS(VisualObject, engine::Record, name, variations, allVariations_, index, sceneObjectInfo, hitboxes,
               hitboxTriangles, hitboxesList, dashLines, iconHandlePosition, hasDefaultVariation, defaultVariation)
        std::string name;                                   // its key in the progress store
        std::vector<Variation> variations, allVariations_;  // those on offer, and all that were drawn
        int index = 0;
        SceneObjectInfo sceneObjectInfo;
        std::vector<Shape> hitboxes;
        std::vector<Triangle> hitboxTriangles;
        std::vector<DrawnShape> hitboxesList;
        std::vector<Shape> dashLines;
        engine::Vec3 iconHandlePosition{0};
        bool hasDefaultVariation = false;  // is there before it is owned
        Variation defaultVariation;
        std::optional<RoomsBackend::RoomAccessor> room;

        void Init(RoomsBackend::RoomAccessor roomAccessor) { room = std::move(roomAccessor); }
        std::string displayName() const;

        bool isOwned() const { return room->IsOwned(name); }
        void SetOwned(bool owned) const { room->GetVisualObject(name).SetOwned(owned); }
        int ownedVariationIndex() const { return room->GetVisualObject(name).selectedVariationIndex(); }
        void SetOwnedVariationIndex(int index) const { room->GetVisualObject(name).SetSelectedVariationIndex(index); }
        /// Null for an index that it does not have.
        const Variation* ownedVariation() const;
        bool isUnlocked() const;

        int maxDepth() const;
        bool IsHit(float x, float y) const;
        /// By the most exact outline that it has.
        HitResult GetHitResult(float x, float y) const;

        // --- the game itself calls none of these ---
        const std::string& animationSettingsName() const;
        int startingDepth() const;
        int depthForMarkerLines() const {
            return sceneObjectInfo.isMarkersAbove ? maxDepth() + 1 : startingDepth() - 1;
        }
    };

    struct ValidName {
        FIELDS(ValidName, engine::Record, validNames)
        std::vector<std::string> validNames;
    };

    FIELDS(GraphicsSceneConfig, engine::Record, width, height, objects, validVisualObjectNames)
    int width = 0, height = 0;
    std::vector<VisualObject> objects;
    std::vector<ValidName> validVisualObjectNames;
};
