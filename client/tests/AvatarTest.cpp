/*
 * Pins down the bytes in which an avatar is stored, the one length that can be read back, and the
 * names of lighting packs.
 */
#include "client/account/AvatarData.h"

#include <gmock/gmock.h>

namespace {

TEST(Avatar, isWrittenAsFifteenBytes)
{
    // Seven bytes for the bust, then type and material of four objects beside it; type 3 = empty
    EXPECT_THAT(encodeAvatar({}), testing::ElementsAre(0, 0, 0, 0, 0, 0, 0, 3, 0, 3, 0, 3, 0, 3, 0));

    AvatarData avatar;
    avatar.bustType = BustCategory::Legendary;
    avatar.bustMaterial = MaterialTypes::Crystal;
    avatar.bustIndex = 5;
    avatar.lightingPack = LightingPack::Subura;
    avatar.lightingSelectionIndex = 2;
    avatar.curSceneRotation = SceneRotations::Right;
    avatar.background = Backgrounds::Senaculum;
    // Object 1 takes bytes 7 + 2 * 1 = 9 and 10, expected below as 2 and 8, while the other three
    // stay empty as 3 and 0.
    avatar.collectableDataTypes[1] = CollectableType::Figurine;
    avatar.collectablesMaterial[1] = MaterialTypes::Gold;
    const AvatarBytes bytes = encodeAvatar(avatar);
    EXPECT_THAT(bytes, testing::ElementsAre(3, 9, 5, 9, 2, 2, 6, 3, 0, 2, 8, 3, 0, 3, 0));
    EXPECT_EQ(decodeAvatar(bytes), avatar);
    EXPECT_EQ(decodeAvatar(bytes)->GetCamRotation(), -45);

    // Reading still succeeds, so an index above 255 silently comes back as another one, here 44.
    avatar.bustIndex = 300;
    EXPECT_EQ(decodeAvatar(encodeAvatar(avatar))->bustIndex, 300 - 256) << "only the lowest byte is stored";
}

TEST(Avatar, isNotReadFromAnotherNumberOfBytes)
{
    // Sixteen bytes allow one too few, the exact number and one too many; the contents stay the
    // same, so only the length decides.
    const std::array<uint8_t, 16> bytes{};
    EXPECT_FALSE(decodeAvatar(std::span(bytes).first(14)));
    EXPECT_TRUE(decodeAvatar(std::span(bytes).first(15)));
    EXPECT_FALSE(decodeAvatar(bytes));
}

TEST(Avatar, namesItsLights)
{
    EXPECT_EQ(GetLightingPackName(LightingPack::BloodRedSkies), "Blood red skies");
    // A number without a name throws instead of giving an empty text.
    EXPECT_THROW(GetLightingPackName(LightingPack(10)), std::out_of_range);
}

}
