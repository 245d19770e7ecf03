#pragma once

#include "engine/core/Fields.h"

/// The two lines that touch two circles from outside, for a path from one to the other.
class RocketDemo : public engine::Component {
public:
    struct Circle {
        FIELDS(Circle, engine::Record, position, radius)
        engine::Vec3 position{0};
        float radius = 0;
    };
    struct Tangents {
        float gamaRad, betaRad, alphaRad, tan1AngleRad, tan2AngleRad;
        Circle c1, c2;                                // the smaller one first
        engine::Vec3 c1Tan1, c2Tan1, c1Tan2, c2Tan2;  // on the circles as they were given
    };

    FIELDS(RocketDemo, engine::Component, c1, c2)
    Circle c1, c2;

    // --- the game itself calls none of these ---
    /// A missile finds its way by SeekingMissileAction.
    static Tangents FindOuterTangents(const Circle& c1, const Circle& c2);
};

/// A grid whose corners stand a little off.
class MeshRendererDemo : public engine::Component {
    FIELDS(MeshRendererDemo, engine::Component, distance, rows, columns, DoUpdateMesh)

    float distance = 0.2f;
    int rows = 4, columns = 5;

    static int GetIndex(int column, int row, int columns) { return column + row * (columns + 1); }
    void Init();
    void DoUpdateMesh();
    void Begin() override { Init(); }
};
