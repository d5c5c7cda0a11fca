#pragma once

#include <cstdint>
#include <string>

enum class PlacementErrors : int32_t;

/// What a server's refusal says to the player. Few codes have words of their own; the others show their number, which a
/// player can tell the support, unless `addErrorCode` is off.
std::string GetErrorString(int32_t errorCode, bool addErrorCode);

/// Why a building can't stand where the player holds it; nothing when it can.
std::string GetPlacementErrorLocalized(PlacementErrors error);

/// Puts a link with the id "ContactUs" in place of "{Contact Us}" or "{Contact Us URL}".
std::string FormatContactUsURLString(std::string text);
