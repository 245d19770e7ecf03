#include "game/framework/ui/MaskPanel.h"

#include "engine/core/Application.h"
#include "engine/ui/BackKey.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"

using namespace engine;

namespace {

struct Shield {
    int blocks = 0;
    bool isShown = false;  // counts as one of them
    Ref<Object> area;      // over everything

    void Change(int by) {
        blocks = std::max(0, blocks + by);
        if (!area && blocks > 0) {
            area = NewObject("MaskPanel");
            area->KeepAcrossScenes();
            area->Add<Canvas>()->sortingOrder = 9000;
            const Ref<Object> touched = NewObject("Area", area);
            touched->SetFrame({.anchorMin = {0, 0}, .anchorMax = {1, 1}, .sizeDelta = {0, 0}});
            touched->Add<TouchArea>();
            touched->Add<BackKeyStop>();
        }
        if (area) area->SetActive(blocks > 0);
    }
};
PerRun<Shield> shield;

}  // namespace

bool MaskPanel::IsShown() { return shield->blocks > 0; }
void MaskPanel::Show() { shield->Change(std::exchange(shield->isShown, true) ? 0 : 1); }
void MaskPanel::Hide() { shield->Change(std::exchange(shield->isShown, false) ? -1 : 0); }

std::shared_ptr<void> MaskPanel::Block() {
    shield->Change(1);
    const uint64_t run = Application::Current().serial;
    return {nullptr, [run](void*) {
                if (Application::IsRunning() && Application::Current().serial == run &&
                    !Application::Current().IsQuitting())
                    shield->Change(-1);
            }};
}
