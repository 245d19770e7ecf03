/*
 * Turns a tick count into text through DateUtility and puts it on the label. Nothing here counts
 * down, so the caller has to call Refresh again for every change.
 */
#pragma once
#include "engine/ui/Label.h"
#include "game/shared/format/DateUtility.h"
#include "game/shared/QzUtil.h"

/// Shows how much time is left.
class TimeLeftUI : public engine::Component {
    FIELDS(TimeLeftUI, engine::Component, leftTimeText)
    engine::Ref<engine::Label> leftTimeText;

    void Refresh(int64_t ticks) { QzUtil::ChangeText(leftTimeText, DateUtility::GetLeftTimeString(ticks)); }
};
