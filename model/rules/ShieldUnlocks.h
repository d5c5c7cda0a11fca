#pragma once

#include "model/rules/SkinEnums.h"

#include <vector>

// The shapes and colours that every player can use for a shield. There are no skins yet that unlock others.

std::vector<ShieldElements> GetAvailableShieldSurrounds();
std::vector<ShieldElements> GetAvailableShieldCharges();
/// For background, border and charges alike.
std::vector<ShieldColours> GetAvailableShieldColours();
