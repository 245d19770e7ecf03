#include "game/shared/QzUtil.h"

#include "engine/render/TextMesh.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

using namespace engine;

void QzUtil::ChangeText(const Ref<Label>& label, std::string_view text) {
    if (label && label->text != text) label->text = text;
}
void QzUtil::ChangeText(const Ref<TextMesh>& label, std::string_view text) {
    if (label && label->text != text) label->text = text;
}
void QzUtil::SetFill(const Ref<Image>& image, float amount) {
    if (image) image->fillAmount = amount;
}
void QzUtil::SetSprite(const Ref<Image>& image, const Ref<Sprite>& sprite) {
    if (image) image->sprite = sprite;
}
void QzUtil::SetColor(const Ref<Image>& image, Color color) {
    if (image) image->color = color;
}
void QzUtil::SetAlpha(const Ref<Image>& image, float alpha) {
    if (image) image->color.a = alpha;
}
void QzUtil::SetAlpha(const Ref<CanvasGroup>& group, float alpha) {
    if (group) group->SetAlpha(alpha);
}

void QzUtil::SetLayerRecursively(const Object& object, int layer) {
    if (!object) return;
    object->layer = layer;
    for (const Object& child : object->Children()) SetLayerRecursively(child, layer);
}

void QzUtil::CopyWorldTransform(const engine::Object& from, engine::Object& to) {
    to.SetPosition(from.Position());
    to.SetLocalScale(from.LocalScale());
    to.SetRotation(from.Rotation());
}

std::string QzUtil::FirstCharToUpper(std::string text) {
    if (!text.empty() && text[0] >= 'a' && text[0] <= 'z') text[0] = char(text[0] - 'a' + 'A');
    return text;
}

static float AngleBetween(Vec3 a, Vec3 b) {
    const float lengths = std::sqrt(glm::dot(a, a) * glm::dot(b, b));
    return lengths < 1e-15f ? 0 : std::acos(std::clamp(glm::dot(a, b) / lengths, -1.0f, 1.0f)) * 57.29578f;
}

float QzUtil::VisualRotationAngleUpAxis(Vec3 v) {
    const float angle = AngleBetween(v, {0, 1, 0});
    return v.y < 0 || v.x < 0 ? -angle : angle;
}

float QzUtil::SignedAngle(Vec2 from, Vec2 to) {
    const float angle = AngleBetween(Vec3(from, 0), Vec3(to, 0));
    return from.x * to.y - from.y * to.x >= 0 ? angle : -angle;
}

float QzUtil::SignedArea(const std::vector<Vec2>& outline) {
    float doubled = 0;
    for (size_t i = 0; i < outline.size(); ++i) {
        const Vec2 at = outline[i], next = outline[(i + 1) % outline.size()];
        doubled += (next.x - at.x) * (at.y + next.y);
    }
    return doubled / 2;
}
