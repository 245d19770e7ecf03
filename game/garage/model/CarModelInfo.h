#pragma once
#include "engine/render/Sprite.h"
#include "game/garage/cars/RoomsBackend.h"
#include "game/garage/model/ChangeColor.h"

/// What can be chosen on a car.
struct CarModelInfo {
    /// Looks of which the player chooses one: rims, bumpers, a paint.
    struct VariantGroup {
        struct Variation {
            FIELDS(Variation, engine::Record, itemSprite, uiSpriteColor, changeColor, changesByTag)
            engine::Ref<engine::Sprite> itemSprite;
            engine::Color uiSpriteColor;
            std::vector<ChangeColor> changeColor;           // the first one counts
            std::vector<MaterialChangeByTag> changesByTag;  // whatever the colour

            /// Null when it comes without colours.
            const ChangeColor* Colors() const {
                return changeColor.empty() || changeColor[0].presetColors.empty() ? nullptr : &changeColor[0];
            }
        };
        FIELDS(VariantGroup, engine::Record, name, variations, cameraName)
        std::string name;
        std::vector<Variation> variations;
        std::string cameraName;                                     // the pose from which it is chosen
        std::optional<RoomsBackend::RoomAccessor> backendAccessor;  // of its car

        void Init(const RoomsBackend::RoomAccessor& room) { backendAccessor = room; }
        int selectedVariationIndex() const;
        void SetSelectedVariationIndex(int index) const;
        /// The colour chosen for a variation; each keeps its own.
        int selectedColorIndex(int variation) const;
        void SetSelectedColorIndex(int variation, int color) const;
        /// The one to show for a saved choice: one that is no longer offered falls back to the first.
        int Offered(int index) const { return size_t(index) < variations.size() ? index : 0; }
        /// Null when there is none at all.
        const Variation* VariationAt(int index) const {
            return variations.empty() ? nullptr : &variations[size_t(Offered(index))];
        }

    private:
        RoomsBackend::VariantGroupAccessor variantGroupModel() const { return backendAccessor->GetVariantGroup(name); }
        std::string ColorKey(int variation) const;
    };
    FIELDS(CarModelInfo, engine::Record, variantGroups)
    std::vector<VariantGroup> variantGroups;

    void Init(const RoomsBackend::RoomAccessor& room);
    /// Null when the car has no such group. Copy it to keep it: it is a plain record.
    const VariantGroup* GetVariantGroup(std::string_view name) const;
    void AddGroup(VariantGroup group) { variantGroups.push_back(std::move(group)); }
    void RemoveVariantGroup(std::string_view name);
};
