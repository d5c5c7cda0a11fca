#pragma once

#include "model/records/Shields.h"

/// A shield in the form in which calls carry it: 6 bytes and 9 for each charge. Equal designs have equal bytes.
Bytes exportToBytes(const ShieldDefinition& shield);

/// Returns false if the bytes are incomplete or have too many charges. `shield` then keeps its charges, but may already
/// have the new surround and colours.
bool importFromBytes(std::span<const uint8_t> bytes, ShieldDefinition& shield);

constexpr int getRotation(const ShieldCharge& charge) { return charge.rotation * 2; }  // degrees
constexpr void setRotation(ShieldCharge& charge, int degrees) { charge.rotation = uint8_t(degrees / 2); }
