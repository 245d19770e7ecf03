#pragma once
#include <optional>
#include <string>

#include "engine/core/Object.h"

/// A restored car of the catalogue, for games in which cars drive and fall apart.
struct CarBody {
    /// Builds it below `parts`. One whose model is missing looks like the first.
    static void Build(engine::Object& parts, const std::string& car, std::optional<engine::Color> paint = {});
    /// Throws a piece away, over the road.
    static void ThrowAway(const engine::Ref<engine::Object>& piece);
    /// Every piece goes its own way.
    static void Explode(engine::Object& parts);

    static constexpr engine::Color enemyPaint{0.62f, 0.08f, 0.12f, 1};
};
