#pragma once
#include "engine/core/Application.h"
#include "engine/services/Device.h"
#include "engine/services/Services.h"

class StoreReview {
public:
    /// Shows the store's own request for a rating. Nobody is told what becomes of it.
    static void OpenReview() { engine::Application::Current().services->device->AskForReview(); }
};
