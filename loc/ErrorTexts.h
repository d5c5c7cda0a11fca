#pragma once

#include <cstdint>
#include <string>

enum class PlacementErrors : int32_t;

/// A server's error by its technical name, "Error 5:\nINVALID_SESSION", or without the number; ten codes have a
/// sentence instead. What players read is explainRefusal.
std::string GetErrorString(int32_t errorCode, bool addErrorCode);
/// Whether GetErrorString answers a sentence.
bool hasErrorText(int32_t errorCode);

/// Why a building can't stand where the player holds it; nothing when it can.
std::string GetPlacementErrorLocalized(PlacementErrors error);

/// Puts a link with the id "ContactUs" in place of "{Contact Us}" or "{Contact Us URL}".
std::string FormatContactUsURLString(std::string text);
