#pragma once

#include "base/Bytes.h"

Bytes gzip(std::span<const uint8_t> bytes);

/// Returns nothing if the data is damaged or contains more than `longest` bytes, so that a small file can't fill the
/// memory.
std::optional<Bytes> gunzip(std::span<const uint8_t> packed, size_t longest);
