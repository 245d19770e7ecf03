#include "game/framework/postprocess/PostProcessingManager.h"

void PostProcessingManager::ShowBlurredBack() {
    if (++*count_ == 1) (*Switched)(true);
}

void PostProcessingManager::HideBlurredBack() {
    if (*count_ == 0) return;
    if (--*count_ == 0) (*Switched)(false);
}
