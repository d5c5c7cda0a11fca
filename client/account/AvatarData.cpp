/*
 * Turns a portrait bust into a fixed-length run of bytes and back, and derives a rotation angle
 * and a lighting pack's name from its enums. Encoding and decoding walk the fields through the
 * same eachField(), so they can't disagree about the order.
 */
#include "client/account/AvatarData.h"

#include <stdexcept>
#include <type_traits>

namespace {

constexpr std::string_view kPackNames[] = {"Basic",          "Blood red skies", "Cerberus",        "Corona Muralis",
                                           "Elysium Dreams", "Imperium",        "Neptunes Depths", "Roman Villa",
                                           "Senaculum",      "Subura"};

/// Visits the fields in the order of their bytes.
template <class Avatar, class Visit> void eachField(Avatar& avatar, Visit visit)
{
    // The order of these calls is the byte format: moving one changes the meaning of bytes that
    // were encoded before, and adding one also needs a longer AvatarBytes.
    visit(avatar.bustType);
    visit(avatar.bustMaterial);
    visit(avatar.bustIndex);
    visit(avatar.lightingPack);
    visit(avatar.lightingSelectionIndex);
    visit(avatar.curSceneRotation);
    visit(avatar.background);
    // The object at position p takes bytes 7 + 2p and 8 + 2p, so position 3 fills the last two, 13
    // and 14.
    for (size_t position = 0; position < avatar.collectableDataTypes.size(); ++position) {
        visit(avatar.collectableDataTypes[position]);
        visit(avatar.collectablesMaterial[position]);
    }
}

}

int AvatarData::GetCamRotation() const
{
    constexpr int kTurn = 45;
    if (curSceneRotation == SceneRotations::Left) return kTurn;
    return curSceneRotation == SceneRotations::Right ? -kTurn : 0;
}

std::string_view GetLightingPackName(LightingPack pack)
{
    // A negative value becomes a huge index, so the one comparison below covers both ends.
    const auto index = size_t(pack);
    if (index >= std::size(kPackNames)) throw std::out_of_range("pack");
    return kPackNames[index];
}

AvatarBytes encodeAvatar(const AvatarData& avatar)
{
    AvatarBytes bytes;
    // A value outside 0 to 255 doesn't survive the round trip: an index of 300 is stored as 44.
    eachField(avatar, [next = bytes.begin()](auto value) mutable { *next++ = uint8_t(value); });
    return bytes;
}

std::optional<AvatarData> decodeAvatar(std::span<const uint8_t> bytes)
{
    // The iterator below has no end check, so this comparison is what keeps it inside `bytes`.
    if (bytes.size() != AvatarBytes().size()) return {};
    AvatarData avatar;
    eachField(avatar, [next = bytes.begin()](auto& value) mutable {
        value = static_cast<std::remove_reference_t<decltype(value)>>(*next++);
    });
    return avatar;
}
