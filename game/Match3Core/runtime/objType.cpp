#include "game/Match3Core/runtime/objType.h"

#include "engine/core/Tween.h"

namespace Match3Core {

REGISTER(objType)

using engine::Ref;

void objType::Remember(int pool) {
    type = pool;
    engine::Object& root = GetObject();
    RememberPlaces(&root);
    for (const auto& visual : root.GetAllInChildren<engine::Visual>(true)) colors_.emplace_back(visual, visual->color);
    for (const auto& particles : root.GetAllInChildren<engine::ParticleSystem>(true))
        plist.emplace_back(particles, particles->playbackSpeed);
    for (const auto& player : root.GetAllInChildren<engine::ClipPlayer>(true)) ani.emplace_back(player, player->speed);
}

void objType::RememberPlaces(const Ref<engine::Object>& object) {
    places_.push_back(
        {object, object->LocalPosition(), object->LocalAngles(), object->LocalScale(), object->IsActiveSelf()});
    for (const auto& child : object->Children()) RememberPlaces(child);
}

void objType::Show() {
    ++uses;
    for (const Place& place : places_) {
        if (!place.object) continue;
        place.object->SetLocalPosition(place.position);
        place.object->SetLocalAngles(place.angles);
        place.object->SetLocalScale(place.scale);
        place.object->SetActive(place.active);
    }
    for (const auto& [visual, color] : colors_) visual->color = color;
    for (const auto& [particles, speed] : plist) particles->Clear();
    SetSpeed(1);
}

void objType::Hide() {
    for (const auto& [visual, color] : colors_)
        engine::Tween::Fade(visual, 0).Over(visual.As<engine::ParticleSystem>() ? 0.3f : 0.5f);
}

void objType::Pause() { Run(0); }
void objType::Play() { Run(speed_); }

void objType::SetSpeed(float speed) {
    speed_ = speed;
    Play();
}

void objType::Run(float speed) {
    for (const auto& [particles, own] : plist) particles->playbackSpeed = own * speed;
    for (const auto& [player, own] : ani) player->speed = own * speed;
}

}  // namespace Match3Core
