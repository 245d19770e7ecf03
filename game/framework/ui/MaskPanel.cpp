#include "game/framework/ui/MaskPanel.h"

#include "engine/core/Application.h"

using namespace engine;

namespace {

PerRun<int> blocks;

}  // namespace

bool MaskPanel::IsShown() { return *blocks > 0; }

void MaskPanel::Show() { ++*blocks; }

void MaskPanel::Hide() { *blocks = std::max(0, *blocks - 1); }

std::shared_ptr<void> MaskPanel::Block() {
    Show();
    const uint64_t run = Application::Current().serial;
    return {nullptr, [run](void*) {
                if (Application::IsRunning() && Application::Current().serial == run) Hide();
            }};
}
