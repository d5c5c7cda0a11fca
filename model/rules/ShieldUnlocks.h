#pragma once

#include "model/rules/SkinEnums.h"

#include <vector>

// The shapes and colours that every player may use for his shield. Skins that add others don't exist yet.

std::vector<ShieldElements> GetAvailableShieldSurrounds();
std::vector<ShieldElements> GetAvailableShieldCharges();
/// For background, border and charges alike.
std::vector<ShieldColours> GetAvailableShieldColours();
