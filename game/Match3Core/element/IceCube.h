#pragma once

#include "game/Match3Core/runtime/Element.h"

namespace Match3Core {

/// The ice around a piece. It takes every hit until it breaks, and the piece cannot be swapped meanwhile.
class IceCube : public ElementFlag, public ITrigger {
public:
    int level = 0;

    /// IceCube_0 has one layer, IceCube_1 two.
    void Init(int type);
    void Trigger(MatchState& hit) override;
    bool Freezes() const override { return true; }
    void InitRenderObj() override;

private:
    int type_ = 0;
    engine::Ref<engine::Object> view_;
};

}  // namespace Match3Core
