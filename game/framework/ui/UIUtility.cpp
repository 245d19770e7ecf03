#include "game/framework/ui/UIUtility.h"

#include "engine/core/Layers.h"

using namespace engine;

Ref<Canvas> UIUtility::CreateGroupCanvas(UIGroupType groupType, bool is3D, Object* parent, float width, float height) {
    const Ref<Object> object = NewObject(std::string(NameOf(groupType)), parent);
    object->layer = ObjectLayer(is3D ? "Default" : "UI");
    const Ref<Canvas> canvas = object->Add<Canvas>();
    canvas->space = is3D ? CanvasSpace::World : CanvasSpace::Overlay;
    canvas->overrideSorting = true;
    canvas->sortingOrder = int(groupType);
    TransformExtension::SetParentEx(*object, parent);
    object->SetSize({width, height});
    canvas->Fit();
    return canvas;
}

void TransformExtension::SetParentEx(Object& transform, Object* parent) {
    transform.SetParent(parent);
    transform.SetLocalPosition(Vec3(0));
    transform.SetLocalAngles(Vec3(0));
    transform.SetLocalScale(1);
}
