/*
 * Writes a shield as bytes and reads it back. Both functions must keep the same order of fields,
 * since the bytes carry neither names nor a version: first the surround, two colours and the
 * number of charges, then the charges one after another.
 */
#include "model/records/ShieldBytes.h"

#include "base/ByteStream.h"

namespace {

constexpr size_t kChargeSize = 9;  // bytes
constexpr size_t kMaxCharges = 10;

}

Bytes exportToBytes(const ShieldDefinition& shield)
{
    ByteWriter bytes;
    bytes.uint8(shield.surround)
        .int16(shield.surroundColour)
        .int16(shield.backgroundColour)
        .uint8(uint8_t(shield.charges.size()));
    for (const ShieldCharge& charge : shield.charges) {
        bytes.int16(charge.chargeID)
            .int16(charge.colour)
            .uint8(uint8_t(charge.xScaleFlip))
            .uint8(uint8_t(charge.yScaleFlip));
        bytes.uint8(charge.rotation).uint8(uint8_t(charge.xOffset)).uint8(uint8_t(charge.yOffset));
    }
    return std::move(bytes.bytes);
}

bool importFromBytes(std::span<const uint8_t> bytes, ShieldDefinition& shield)
{
    ByteReader reader(bytes);
    shield.surround = reader.uint8();
    shield.surroundColour = reader.int16();
    shield.backgroundColour = reader.int16();
    const size_t count = reader.count(/*width=*/sizeof(uint8_t), /*smallestItem=*/kChargeSize);
    // The loop below checks nothing more, so the count must be settled here, before resize changes
    // the charges.
    if (reader.failed() || count > kMaxCharges) return false;

    shield.charges.resize(count);
    for (ShieldCharge& charge : shield.charges) {
        charge.chargeID = reader.int16();
        charge.colour = reader.int16();
        // Restores the sign that the unsigned byte hides: 255 becomes -1.
        charge.xScaleFlip = int8_t(reader.uint8());
        charge.yScaleFlip = int8_t(reader.uint8());
        charge.rotation = reader.uint8();
        charge.xOffset = int8_t(reader.uint8());
        charge.yOffset = int8_t(reader.uint8());
    }
    return true;
}
