#pragma once
#include <memory>

#include "game/persistence/cloud/ICloudSave.h"
#include "game/persistence/records/ProtoModels.h"
#include "game/shared/singleton/Singleton.h"

/// What the player did with every car: which one is being restored, which are finished, the parts that are fitted and
/// the looks chosen for them. A car is a room here, and its name in the catalogue names the room.
/// Every change counts at once and survives a restart.
class RoomsBackend : public SingletonInit<RoomsBackend>, public ICloudSave {
public:
    using RoomDecoration = ProtoModels::RoomDecoration;
    using Room = RoomDecoration::Room;
    using VisualObject = decltype(Room::visualObjects)::value_type;
    using VariantGroup = decltype(Room::variantGroups)::value_type;
    class VisualObjectAccessor;
    class VariantGroupAccessor;

    /// A handle knows the place of its record. When the cloud or a reset replaces the records it needs to be renewed;
    /// until its holder has done that, it searches by name each time, so it never reaches a wrong one.
    class RoomAccessor {
    public:
        bool isPassed() const { return room().isPassed; }
        void SetPassed(bool passed) const;
        /// The restoration begins anew; chosen looks stay.
        void ClearProgress() const;
        /// Unlike a handle, this adds no record.
        bool IsOwned(std::string_view part) const;

        VisualObjectAccessor GetVisualObject(std::string_view part) const;
        VisualObject& GetOrCreateVisualObjectModel(std::string_view part) const;
        VisualObject* GetVisualObjectModel(std::string_view part) const;
        VariantGroupAccessor GetVariantGroup(std::string_view group) const;
        VariantGroup& GetOrCreateVariantGroupModel(std::string_view group) const;
        VariantGroup* GetVariantGroupModel(std::string_view group) const;

        bool needsToBeRenewed() const { return *isStale_; }
        /// Its copies too, and the handles that it has given out.
        void SetNeedsToBeRenewed() const { *isStale_ = true; }
        RoomAccessor CreateRenewedAccessor() const { return instance()->GetRoom(name_); }
        const std::string& name() const { return name_; }
        Room& room() const;
        std::vector<VisualObject>& visualObjects() const { return room().visualObjects; }
        std::vector<VariantGroup>& variantGroups() const { return room().variantGroups; }
        /// For who has written into a record; the setters do it themselves.
        void Save() const { instance()->Save(); }

    private:
        friend RoomsBackend;
        RoomAccessor(std::string_view name, size_t index) : name_(name), index_(index) {}

        std::string name_;
        size_t index_;
        std::shared_ptr<bool> isStale_ = std::make_shared<bool>(false);
    };

    class VisualObjectAccessor {
    public:
        bool isOwned() const { return visualObject().isOwned; }
        void SetOwned(bool owned) const;
        int selectedVariationIndex() const { return visualObject().selectedVariationIndex; }
        void SetSelectedVariationIndex(int index) const;
        bool needsToBeRenewed() const { return roomAccessor.needsToBeRenewed(); }
        VisualObject& visualObject() const;
        void Save() const { roomAccessor.Save(); }

        RoomAccessor roomAccessor;
        std::string name;
        size_t place;
    };

    class VariantGroupAccessor {
    public:
        int selectedVariationIndex() const { return variantGroup().selectedVariationIndex; }
        void SetSelectedVariationIndex(int index) const;
        bool needsToBeRenewed() const { return roomAccessor.needsToBeRenewed(); }
        VariantGroup& variantGroup() const;
        void Save() const { roomAccessor.Save(); }

        RoomAccessor roomAccessor;
        std::string name;
        size_t place;
    };

    ~RoomsBackend() override { RenewRoomAccessors(); }

    const RoomDecoration& model() const { return model_; }
    std::vector<Room>& rooms() { return model_.rooms; }
    RoomAccessor GetRoom(std::string_view roomName);
    // A record may move when another one is added: keep a handle, not this.
    Room& GetOrCreateRoomModel(std::string_view roomName);
    Room* GetRoomModel(std::string_view roomName);

    /// The place in the catalogue of the car being restored. The catalogue keeps it within its list.
    int selectedRoomIndex() const { return model_.selectedRoomIndex; }
    void SetSelectedRoomIndex(int index);

    void Save() const;
    /// All cars begin anew; the selected one stays selected.
    void Reset();
    void ReloadModel();
    void RenewRoomAccessors();

    void Init() override;
    std::optional<std::string> GetModelToSave() override;
    bool LoadModelFromCloud(std::string_view bytes) override;

private:
    RoomDecoration model_;
    std::vector<RoomAccessor> roomAccessors;  // given out since the last renewal
};
