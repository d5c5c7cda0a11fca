#pragma once

#include "base/Settings.h"

// Settings that several screens read.

namespace ui {

inline constexpr const char* CameraZoomSpeedSettingKey = "CameraZoomSpeedMultiplier";
constexpr double kUsualZoomSpeed = 75;  // shown as 100 %
/// Returns the speed at which cameras zoom; 1 is the usual one.
inline double zoomSpeed(const Settings& settings)
{
    return settings.fraction(CameraZoomSpeedSettingKey, kUsualZoomSpeed) / kUsualZoomSpeed;
}

inline constexpr const char* kTooltips = "Tooltips";
inline bool hasTooltips(const Settings& settings) { return settings.flag(kTooltips, true); }

inline constexpr const char* kBattleShadows = "Quality";
inline bool hasBattleShadows(const Settings& settings) { return settings.flag(kBattleShadows, true); }

}
