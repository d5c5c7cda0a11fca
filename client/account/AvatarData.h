#pragma once

#include "client/account/AvatarEnums.h"

#include <array>
#include <span>

/// A player's portrait bust: which one, its finish, light and background, and the objects beside it.
struct AvatarData {
    static constexpr int MaxCollectablesPositionCount = 4;

    BustCategory bustType = BustCategory::Male;
    MaterialTypes bustMaterial = MaterialTypes::LimeStone;
    int32_t bustIndex = 0;  // within its category
    LightingPack lightingPack = LightingPack::Basic;
    int32_t lightingSelectionIndex = 0;  // within its pack
    SceneRotations curSceneRotation = SceneRotations::Centre;
    Backgrounds background = Backgrounds::Cerberus;
    std::array<CollectableType, MaxCollectablesPositionCount> collectableDataTypes{
        CollectableType::Empty, CollectableType::Empty, CollectableType::Empty, CollectableType::Empty};
    std::array<MaterialTypes, MaxCollectablesPositionCount> collectablesMaterial{};

    /// The bust's rotation about its vertical axis, in degrees.
    int GetCamRotation() const;

    bool operator==(const AvatarData&) const = default;
};

/// Throws std::out_of_range for a pack that doesn't exist.
std::string_view GetLightingPackName(LightingPack pack);

/// The low byte of each field: seven for the bust, then two for each object beside it.
using AvatarBytes = std::array<uint8_t, 7 + 2 * AvatarData::MaxCollectablesPositionCount>;
AvatarBytes encodeAvatar(const AvatarData& avatar);
/// Returns none if the number of bytes is wrong. The values aren't checked against the available choices.
std::optional<AvatarData> decodeAvatar(std::span<const uint8_t> bytes);
