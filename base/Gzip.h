#pragma once

#include "base/Bytes.h"

Bytes gzip(std::span<const uint8_t> bytes);

/// None when the stream is broken or holds more than `longest` bytes: nobody may fill the memory with a small file.
std::optional<Bytes> gunzip(std::span<const uint8_t> stream, size_t longest);
