#pragma once
#include "engine/core/Application.h"
#include "engine/core/World.h"

/// Base of a component of which its scene has one. A second one removes itself, with its object.
template <class T> class SceneSingle : public engine::Component {
public:
    /// None while there is no such scene.
    static engine::Ref<T> Instance() { return *instance_; }

    void Awake() override {
        if (*instance_) return engine::Destroy(engine::Ref<engine::Object>(&GetObject()));
        instance_ = static_cast<T*>(this);
    }

private:
    inline static engine::PerRun<engine::Ref<T>> instance_;
};
