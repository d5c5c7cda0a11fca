#pragma once

#include <cstdint>
#include <string>

enum class PlacementErrors : int32_t;

/// The technical name of a server error: "Error 5:\nINVALID_SESSION", or without the number. Ten codes have a sentence
/// instead. Texts for players come from explainRefusal.
std::string GetErrorString(int32_t errorCode, bool addErrorCode);
/// Returns whether the error has a sentence.
bool hasErrorText(int32_t errorCode);

/// The reason why a building can't be placed at the chosen position; empty if it can.
std::string GetPlacementErrorLocalized(PlacementErrors error);

/// Replaces "{Contact Us}" or "{Contact Us URL}" by a link with the ID "ContactUs".
std::string FormatContactUsURLString(std::string text);

/// Makes the last "here" of a message a link.
std::string linkHere(std::string message, const std::string& link);
