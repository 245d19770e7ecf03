#pragma once
#include <functional>

#include "game/persistence/cloud/ICloudSave.h"
#include "game/persistence/records/ProtoModels.h"
#include "game/shared/singleton/Singleton.h"

/// What the player did with every car: which one is being restored, which are finished, the parts that are fitted and
/// the looks chosen for them. A car is a room here, and its name in the catalogue names the room.
/// Every change counts at once and survives a restart.
class RoomsBackend : public SingletonInit<RoomsBackend>, public ICloudSave {
public:
    // Handles know names only, so they stay good when the cloud or a reset replaces everything behind them. What the
    // player has not touched yet reads as not passed, not owned and the first variation.

    struct VisualObjectAccessor {
        bool isOwned() const;
        void SetOwned(bool owned) const;
        int selectedVariationIndex() const;
        void SetSelectedVariationIndex(int index) const;

        std::string room, name;
    };
    struct VariantGroupAccessor {
        int selectedVariationIndex() const;
        void SetSelectedVariationIndex(int index) const;

        std::string room, name;
    };
    struct RoomAccessor {
        bool isPassed() const;
        void SetPassed(bool passed) const;
        VisualObjectAccessor GetVisualObject(std::string_view part) const { return {name, std::string(part)}; }
        VariantGroupAccessor GetVariantGroup(std::string_view group) const { return {name, std::string(group)}; }
        bool IsOwned(std::string_view part) const { return GetVisualObject(part).isOwned(); }
        /// The restoration begins anew; chosen looks stay.
        void ClearProgress() const;

        std::string name;
    };

    RoomAccessor GetRoom(std::string_view carName) const { return {std::string(carName)}; }

    /// The place in the catalogue of the car being restored. The catalogue keeps it within its list.
    int selectedRoomIndex() const { return model_.selectedRoomIndex; }
    void SetSelectedRoomIndex(int index);

    /// All cars begin anew; the selected one stays selected.
    void Reset();
    void ReloadModel();

    void Init() override;
    std::optional<std::string> GetModelToSave() override;
    bool LoadModelFromCloud(std::string_view bytes) override;

private:
    using Model = ProtoModels::RoomDecoration;
    const Model::Room& Room(std::string_view name) const;
    /// Changes one car's record and stores it.
    void Change(std::string_view room, const std::function<void(Model::Room&)>& change);
    void Save() const;

    Model model_;
};
