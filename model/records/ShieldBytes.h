#pragma once

#include "model/records/Shields.h"

/// A shield as calls carry it: 6 bytes and 9 for each charge. Two designs are equal when their bytes are.
Bytes exportToBytes(const ShieldDefinition& shield);

/// False for a damaged form. The surround and the two colours are taken over all the same when they are there, the
/// charges only together.
bool importFromBytes(std::span<const uint8_t> bytes, ShieldDefinition& shield);

constexpr int getRotation(const ShieldCharge& charge) { return charge.rotation * 2; }  // degrees
constexpr void setRotation(ShieldCharge& charge, int degrees) { charge.rotation = static_cast<uint8_t>(degrees / 2); }
