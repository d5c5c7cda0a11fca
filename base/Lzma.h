#pragma once

#include "base/Bytes.h"

/// One LZMA stream with its own head: properties, length, data.
Bytes packLzma(std::span<const uint8_t> bytes);

/// None when the stream is broken or holds more than `longest` bytes.
std::optional<Bytes> unpackLzma(std::span<const uint8_t> stream, size_t longest);
