// No car has a flat room: `--screen FlatRoom` shows one.
#include "engine/core/Tween.h"
#include "engine/core/World.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "game/garage/decoration/VisualSprite.h"

using namespace engine;

/// Shows a flat room as the player has it; a tap gives the foremost object under it its next variation.
class DecoratedRoom : public Component {
    FIELDS(DecoratedRoom, Component, config, camera)
    Ref<GraphicsSceneConfig> config;
    Ref<Camera> camera;

    // Each object needs its room accessor before Show, because isOwned reads through it. An object
    // that no entry names keeps the sceneObjectInfo it already had.
    void Begin() override {
        const auto& rooms = SceneObjectsDB::instance()->scenes;
        const auto room = std::ranges::find(rooms, Name(), &SceneDependencies::name);
        for (auto& object : config->objects) {
            object.Init(RoomsBackend::instance()->GetRoom(Name()));
            for (size_t i = 0; room != rooms.end() && i < room->objectInfos.size(); ++i)
                if (room->objectInfos[i].objectName == object.name) object.sceneObjectInfo = room->objectInfos[i];
        }
        Show();
    }

    void Update() override {
        if (!Input::IsReleased()) return;
        // The scene's y grows upward and the artwork's downward, hence the minus in the hit test:
        // a tap at local (120, -80) tests pixel (120, 80).
        const Vec3 at = GetObject().ToLocal(camera->ToPlane(Input::Position()));
        const GraphicsSceneConfig::VisualObject* foremost = nullptr;
        int depth = 0;
        for (const auto& object : config->objects) {
            const auto hit = object.GetHitResult(at.x, -at.y);
            // A locked object is passed over, so the tap reaches what lies behind it. The first
            // hit counts at whatever depth, even a negative one. On equal depths the earlier
            // object stays: of 5, 5 and 7 the third wins, of 5 and 5 the first.
            if (!hit.isHit || !object.isUnlocked() || (foremost && hit.hitDepth <= depth)) continue;
            foremost = &object;
            depth = hit.hitDepth;
        }
        if (!foremost) return;
        // The first tap gives variation 0, later ones go round: with three variations 0, 1, 2,
        // then 0 again.
        const int next = foremost->isOwned() ? foremost->ownedVariationIndex() + 1 : 0;
        foremost->SetOwnedVariationIndex(next % int(foremost->variations.size()));
        foremost->SetOwned(true);
        Show();
    }

private:
    void Show() {
        // Walks a copy of the list, since destroying children may change the original.
        for (const Ref<Object>& shown : std::vector(GetObject().Children())) Destroy(shown);
        for (const auto& object : config->objects) {
            // An object not owned and without a default draws nothing, nor does an owned one whose
            // saved index has no variation.
            const auto* variation = object.isOwned()             ? object.ownedVariation()
                                    : object.hasDefaultVariation ? &object.defaultVariation
                                                                 : nullptr;
            for (size_t i = 0; variation && i < variation->sprites.size(); ++i)
                NewObject(object.displayName(), &GetObject())->Add<VisualSprite>()->Init(variation->sprites[i]);
        }
    }
};

REGISTER(DecoratedRoom)
