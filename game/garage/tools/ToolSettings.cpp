/*
 * Binds two parts of the classic board's Match3Settings by member pointer and hands them out by
 * reference, so the garage reads the board's values and keeps none of its own.
 */
#include "game/garage/tools/ToolSettings.h"

#include "game/match3_classic/model/Match3Settings.h"

using QzMatch3::Match3Settings;
using QzMatch3::SettingsPart;

namespace {
SettingsPart<DragButtonSettings> dragButton{&Match3Settings::dragButtonSettings};
SettingsPart<TutorialHandController::Settings> hand{&Match3Settings::tutorialHandSettings};
}  // namespace

const DragButtonSettings& ToolSettings::DragButton() { return *dragButton; }
const TutorialHandController::Settings& ToolSettings::Hand() { return *hand; }
