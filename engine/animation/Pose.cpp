/*
 * Turns laid clips into property changes in steps: Bind looks up a slot for each track once, and
 * then in every frame Begin resets the moved slots to rest, each Lay mixes a clip into the slots'
 * `now`, and Apply writes what differs from the last applied value. Slots belong to the pose, so
 * clips that move the same property share its rest and its mix. Call BeginLayer before the first
 * Lay: `layer_` starts at 0 like the layer of a new slot, and Take would otherwise never store
 * what lies below.
 */
#include "engine/animation/Pose.h"

#include "engine/core/Fields.h"

namespace engine {

// Answers an index into `slots_`, or -1 when the object lacks the property. The position of a name
// is its Kind, so both lists must keep the same order; a name that is not found gives 14, which is
// Kind::Number, and is then looked for among the fields of the components.
int Pose::FindSlot(const Ref<Object>& object, const std::string& property) {
    static constexpr std::string_view names[] = {"x",      "y",      "z",   "angleX", "angleY", "angle", "scaleX",
                                                 "scaleY", "scaleZ", "red", "green",  "blue",   "alpha", "active"};
    const size_t kind = std::find(std::begin(names), std::end(names), property) - std::begin(names);
    Slot slot{.object = object, .kind = Kind(kind)};
    if (slot.kind >= Kind::Red && slot.kind <= Kind::Alpha && !(slot.visual = object->Get<Visual>())) return -1;
    if (slot.kind >= Kind::Number) {  // a field of whichever component has it
        for (const auto& component : object->Components()) {
            const ComponentClass& type = component->Class();
            const auto found = type.fields->Find(property, type.self(component.operator->()));
            if (!found || !found.field->read) continue;
            slot.component = component;
            slot.field = found.field;
            slot.of = found.of;
            // What the field holds now decides: a number can be mixed, whatever else it holds is
            // switched as a whole.
            slot.kind = found.field->write(found.of).IsNumber() ? Kind::Number : Kind::Value;
            break;
        }
        if (!slot.component) return -1;
    }
    // A second slot for the same property would take its rest from a value that a clip has already
    // moved.
    for (size_t i = 0; i < slots_.size(); ++i) {
        const Slot& known = slots_[i];
        if (known.object == object && known.kind == slot.kind && known.field == slot.field && known.of == slot.of)
            return int(i);
    }
    slots_.push_back(std::move(slot));
    return int(slots_.size()) - 1;
}

// Clips that this one plays on other objects are bound recursively into the same pose. What is
// missing is reported and left out, and the rest still plays.
std::unique_ptr<Pose::Bound> Pose::Bind(const Ref<Object>& root, const Ref<AnimationSet>& set,
                                        const AnimationClip& clip, int depth) {
    auto bound = std::make_unique<Bound>(Bound{.clip = &clip, .set = set, .root = root});
    bound->slots.reserve(clip.tracks.size());
    for (const auto& track : clip.tracks) {
        const Ref<Object> object = track.path.empty() ? root : root->Find(track.path);
        int slot = -1;
        if (!object)
            ReportOnce(fmt::format("{}, {}: {} has no \"{}\"", set->assetName, clip.name, root->name, track.path));
        else if (track.property != "clip") {
            slot = FindSlot(object, track.property);
            if (slot < 0)
                ReportOnce(
                    fmt::format("{}, {}: {} has no \"{}\"", set->assetName, clip.name, object->name, track.property));
        } else {
            for (const auto& key : track.keys) {
                const std::string& name = key.value.AsText();
                // Such a key plays nothing, but its time still ends the part before it.
                if (name.empty() || name == "none") continue;
                // "a/b/walk" is the clip "walk" of the set "a/b". Without a slash, npos + 1 wraps
                // to 0 and the whole name is looked for in this set.
                const size_t slash = name.rfind('/');
                const Ref<AnimationSet> from =
                    slash == name.npos ? set : Assets::Get<AnimationSet>(name.substr(0, slash));
                const AnimationClip* part = from ? from->Find(std::string_view(name).substr(slash + 1)) : nullptr;
                // The depth ends the recursion when clips play one another in a circle.
                if (!part || depth > 4) {
                    ReportOnce(fmt::format("{}, {}: there is no clip \"{}\"", set->assetName, clip.name, name));
                    continue;
                }
                // A part lasts until the next key, the last one without end.
                const float to = &key == &track.keys.back() ? std::numeric_limits<float>::infinity() : (&key + 1)->time;
                bound->parts.push_back({key.time, to, Bind(object, from, *part, depth + 1)});
            }
        }
        // Tracks without a slot get their -1 too, because Set uses one index for slots and tracks.
        bound->slots.push_back(slot);
    }
    return bound;
}

// Not for Kind::Value, which the default would take for a number. Write must choose between
// anchored and local position as this does, or the rest would be in other units than what is
// written.
float Pose::Read(const Slot& slot) {
    const Object& object = *slot.object;
    switch (slot.kind) {
        case Kind::X: return object.HasFrame() ? object.AnchoredPosition().x : object.LocalPosition().x;
        case Kind::Y: return object.HasFrame() ? object.AnchoredPosition().y : object.LocalPosition().y;
        case Kind::Z: return object.LocalPosition().z;
        case Kind::AngleX:
        case Kind::AngleY:
        case Kind::AngleZ: return object.LocalAngles()[int(slot.kind) - int(Kind::AngleX)];
        case Kind::ScaleX:
        case Kind::ScaleY:
        case Kind::ScaleZ: return object.LocalScale()[int(slot.kind) - int(Kind::ScaleX)];
        case Kind::Red: return slot.visual->color.r;
        case Kind::Green: return slot.visual->color.g;
        case Kind::Blue: return slot.visual->color.b;
        case Kind::Alpha: return slot.visual->color.a;
        case Kind::Active: return object.IsActiveSelf();
        default: return float(slot.field->write(slot.of).AsNumber());
    }
}

void Pose::Write(const Slot& slot, float number) {
    Object& object = *slot.object;
    // The setters take whole vectors, so the other coordinates are fetched afresh and put back as
    // they are.
    const auto put = [&](Vec3 now, Kind first) {
        now[int(slot.kind) - int(first)] = number;
        return now;
    };
    switch (slot.kind) {
        case Kind::X:
        case Kind::Y:
            if (object.HasFrame())
                object.SetAnchoredPosition(Vec2(put(Vec3(object.AnchoredPosition(), 0), Kind::X)));
            else
                object.SetLocalPosition(put(object.LocalPosition(), Kind::X));
            break;
        case Kind::Z: object.SetLocalPosition(put(object.LocalPosition(), Kind::X)); break;
        case Kind::AngleX:
        case Kind::AngleY:
        case Kind::AngleZ: object.SetLocalAngles(put(object.LocalAngles(), Kind::AngleX)); break;
        case Kind::ScaleX:
        case Kind::ScaleY:
        case Kind::ScaleZ: object.SetLocalScale(put(object.LocalScale(), Kind::ScaleX)); break;
        case Kind::Red: slot.visual->color.r = number; break;
        case Kind::Green: slot.visual->color.g = number; break;
        case Kind::Blue: slot.visual->color.b = number; break;
        case Kind::Alpha: slot.visual->color.a = number; break;
        case Kind::Active: object.SetActive(number >= 0.5f); break;
        default: {
            Reading reading{.owner = &object};
            // The field's `read` takes data in and its `write` gives data out, the reverse of Read
            // and Write here.
            slot.field->read(slot.of, Data(number), reading);
        }
    }
}

void Pose::Begin() {
    for (Slot& slot : slots_) {
        if (!slot.moved) continue;
        // What others changed while the clips stood still is its new rest.
        if (!held_ && slot.kind != Kind::Value && slot.object && Read(slot) != slot.applied)
            slot.rest = slot.applied = Read(slot);
        slot.now = slot.rest;
        slot.nowValue = &slot.restValue;
    }
    held_ = true;
    // Slots with a later turn than this were touched in this frame; Apply relies on it.
    begun_ = turn_;
}

// Clips of a layer are laid in order, each over the mix so far. If the first puts a slot from 0 to
// 10 and the second does not move it, the second at weight 0.25 draws it back to 7.5.
void Pose::Lay(const Bound& bound, float time, float weight) {
    ++turn_;
    Set(bound, time, weight);
    for (Slot& slot : slots_) {  // what only the clips before this one move, in this layer, fades with them
        if (slot.layer != layer_ || slot.turn == turn_) continue;
        slot.now += (slot.under - slot.now) * weight;
        if (weight >= 0.5f) slot.nowValue = slot.underValue;
    }
}

// Must run before a slot's `now` changes: the first touch stores the rest, and the first touch in
// a layer stores what lies below it.
void Pose::Take(Slot& slot) {
    if (!slot.moved) {
        slot.moved = true;
        if (slot.kind == Kind::Value)
            slot.restValue = slot.field->write(slot.of);
        else
            slot.now = slot.rest = slot.applied = Read(slot);
        slot.nowValue = slot.appliedValue = &slot.restValue;
    }
    if (slot.layer != layer_) {
        slot.layer = layer_;
        slot.under = slot.now;
        slot.underValue = slot.nowValue;
    }
    slot.turn = turn_;
}

void Pose::Set(const Bound& bound, float time, float weight) {
    const AnimationClip& clip = *bound.clip;
    for (size_t i = 0; i < bound.slots.size(); ++i) {
        if (bound.slots[i] < 0) continue;
        Slot& slot = slots_[bound.slots[i]];
        if (!IsThere(slot)) continue;
        Take(slot);
        if (slot.kind == Kind::Value) {
            // Points into the clip instead of copying; the set in Bound keeps the clip.
            if (weight >= 0.5f) slot.nowValue = &clip.tracks[i].KeyAt(time).value;
            continue;
        }
        float number = slot.kind == Kind::Active ? clip.tracks[i].KeyAt(time).number : clip.tracks[i].NumberAt(time);
        // Positions and angles are offsets from the rest, scales are factors of it: a key of 4 on
        // a rest of 10 gives 14, a scale of 1.5 on 2 gives 3. Colours, `active` and number fields
        // are taken as they are.
        if (slot.kind <= Kind::AngleZ)
            number += slot.rest;
        else if (slot.kind <= Kind::ScaleZ)
            number *= slot.rest;
        slot.now += (number - slot.now) * weight;
    }
    for (const auto& part : bound.parts)
        if (time >= part.from && time < part.to) Set(*part.bound, part.bound->clip->Inside(time - part.from), weight);
}

void Pose::Apply() {
    // Hence the index and the size read anew in each round; references into the deque survive its
    // growth.
    for (size_t i = 0; i < slots_.size(); ++i) {  // showing an object runs code that may start further clips here
        Slot& slot = slots_[i];
        if (!slot.moved || !IsThere(slot)) continue;
        // A slot that no clip touched since Begin is written back to its rest this once, and then
        // counts as unmoved.
        slot.moved = slot.turn > begun_;
        if (slot.kind != Kind::Value) {
            if (slot.now == slot.applied) continue;
            slot.applied = slot.now;
            Write(slot, slot.now);
        } else if (slot.nowValue != slot.appliedValue) {
            slot.appliedValue = slot.nowValue;
            Reading reading{.owner = slot.object.Get(), .where = slot.object->Path()};
            slot.field->read(slot.of, *slot.nowValue, reading);
        }
    }
}

}  // namespace engine
