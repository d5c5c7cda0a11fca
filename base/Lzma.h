#pragma once

#include "base/Bytes.h"

/// An LZMA stream with its own header: properties, length, data.
Bytes packLzma(std::span<const uint8_t> bytes);

/// Returns nothing if the data is damaged or contains more than `longest` bytes.
std::optional<Bytes> unpackLzma(std::span<const uint8_t> packed, size_t longest);
