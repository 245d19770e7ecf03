// How a car of the catalogue becomes one that fights.
#include "engine/Engine.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/ModelTree.h"
#include "game/events/season_battle/combat/CombatCar.h"
#include "game/garage/cars/CarsDB.h"

using namespace engine;

namespace {

void Repaint(MeshRenderer& renderer, Color paint) {
    for (size_t i = 0; i < renderer.model->Sections().size(); ++i) {
        const Ref<Material> material = renderer.MaterialAt(i);
        if (!material || !material->assetName.starts_with("paint")) continue;
        const Ref<Material> own = Make<Material>(*material);
        own->values.Set("base", paint);
        renderer.SetMaterial(i, own);
    }
}

/// Not what is rusty or only helps in the garage, and of several looks the first.
bool IsOfRestoredCar(const Object& node, const Object& whole) {
    for (const Object* at = &node; at != &whole; at = at->Parent()) {
        const std::string& name = at->name;
        if (name.starts_with("Old") || name.starts_with("Shadow") || name.ends_with("_collider")) return false;
        const auto isLook = [](const Ref<Object>& other) { return other->name.ends_with("_variant"); };
        if (name.ends_with("_variant") && !(*std::ranges::find_if(at->Parent()->Children(), isLook) == at))
            return false;
    }
    return true;
}

void MakeLoose(Object& piece) {
    piece.Add<MeshSolid>()->SetEnabled(false);
    piece.Add<RigidBody>()->isKinematic = true;
}

}  // namespace

/// The pieces leave the parts that they belong to in the garage, and bear their names: "DoorsLeft".
void CombatCar::Build() {
    const std::string own = CarsDB::instance()->Active()->Model();
    std::erase(model, own);
    const std::string name = model.empty() ? own : Random::Effects().Pick(model);
    const Ref<Object> whole = NewObject("Model", carBody);
    whole->layer = carBody->layer;
    if (const Ref<ModelTree> tree = Assets::Get<ModelTree>("cars/" + name)) tree->Build(*whole);

    for (const Ref<Object>& part : std::vector(whole->Children())) {
        if (part->name == "Shadow_ignore") {
            shadow_ = part;
            shadow_->SetParent(axles.Get());
            continue;
        }
        std::vector<Ref<MeshRenderer>> shown = part->GetAllInChildren<MeshRenderer>(true);
        std::erase_if(shown, [&](const auto& renderer) { return !IsOfRestoredCar(renderer->GetObject(), *whole); });
        for (const Ref<MeshRenderer>& renderer : shown) {
            const Ref<Object> piece(&renderer->GetObject());
            if (paint) Repaint(*renderer, *paint);
            const bool isWheel = part->name == "Wheels";
            if (!(piece == part)) piece->name = part->name + piece->name;
            Rehang(*piece, isWheel ? axles.Get() : carBody.Get());
            MakeLoose(*piece);
            if (isWheel) wheels.push_back(piece);
            if (!hull && part->name == "Body") hull = piece;
        }
    }
    DestroyNow(whole);
    if (hull) Furnish();
}

/// Seats the driver and bolts the gun on. Both go wherever the hull goes, and so does its fire.
void CombatCar::Furnish() {
    const Ref<RigidBody> body = hull->Get<RigidBody>();
    body->mass = 1.6f;
    body->friction = 0.45f;
    Object& driver = puppetCtrl->GetObject();
    if (const Ref<Object> wheel = carBody->Find("CockpitSteeringWheel")) {
        const Vec3 hands = carBody->ToLocal(wheel->Get<Solid>()->Box().center);
        driver.SetPosition(carBody->ToWorld(hands - Vec3(0, 0.28f, 0.42f)));
    }
    Rehang(driver, hull.Get());
    Rehang(*explosion, hull.Get());
    if (!turret) return;

    // The highest place from here to the tail: an open car has no roof.
    constexpr float sky = 10;
    Vec3 top = turret->Position();
    for (const float back : {0.f, 0.6f, 1.1f}) {
        const Vec3 above = turret->Position() + Vec3(0, sky, -back);
        for (const Ref<Object>& piece : carBody->Children()) {
            const float drop = piece->Get<Solid>()->Distance(above, {0, -1, 0});
            if (drop >= 0 && above.y - drop > top.y + back / 8) top = above - Vec3(0, drop, 0);
        }
    }
    turret->SetPosition(top);
    Rehang(*turret, hull.Get());
}
