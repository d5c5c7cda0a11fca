#pragma once

#include "base/Bytes.h"

/// Unpacks a block of QuickLZ 1.5, level 1, the format of base images. Returns nothing if it is damaged or contains
/// more than `longest` bytes.
std::optional<Bytes> unpackQuickLz(std::span<const uint8_t> block, size_t longest);

/// Returns a block that contains the bytes uncompressed. Readers of QuickLZ accept it as well.
Bytes storeQuickLz(std::span<const uint8_t> bytes);
