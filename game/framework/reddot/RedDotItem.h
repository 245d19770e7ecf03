#pragma once
#include "engine/ui/Label.h"

/// The dot on a button where something waits: `.RedDotItem path=Root/Mail` follows that place of the tree by itself.
class RedDotItem : public engine::Component {
    FIELDS(RedDotItem, engine::Component, m_DotObj, m_DotCountText, path)
    engine::Ref<engine::Object> m_DotObj;
    engine::Ref<engine::Label> m_DotCountText;  // may be missing
    std::string path;

    /// Without a count the dot shows no number.
    void SetDotState(bool isShow, int dotCount = -1);

    void OnEnable() override;
};
