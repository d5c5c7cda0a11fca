#pragma once

#include "base/Bytes.h"

/// Returns a copy with an error: all bits of one byte are wrong.
inline Bytes flipped(Bytes bytes, size_t position)
{
    bytes[position] ^= 0xFF;
    return bytes;
}
