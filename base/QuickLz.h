#pragma once

#include "base/Bytes.h"

/// Unpacks one block of QuickLZ 1.5, level 1, as base images come. None when it is damaged or holds more than `longest`
/// bytes.
std::optional<Bytes> unpackQuickLz(std::span<const uint8_t> block, size_t longest);

/// A block that holds its bytes as they are; whoever reads the packed form reads this one, too.
Bytes storeQuickLz(std::span<const uint8_t> bytes);
