/*
 * Derives the look, rank and name of an ownerless forum from plain numbers, without stored state,
 * so the same player and island city give the same forum each time.
 */
#include "client/city/AncientForums.h"

#include "loc/texts/General.h"
#include "model/shard/ShardResources.h"

// The result is 0 to 3, which the shield uses as an index. Place 5 with island city 12 gives 12 /
// 4 = 3, which is odd, so 1 + 2 = 3.
AncientForumTypes GetWhichAncientForumTypeToShow(PlayerID player, int64_t feedInHomeShardID)
{
    const bool isFirstPlace = player == PlayerID(1);                 // a PlayerID is the number of a place in the city
    const bool isSecondIslandKind = feedInHomeShardID / 4 % 2 != 0;  // a bit of the island city's ID
    return AncientForumTypes((isFirstPlace ? 0 : 1) + (isSecondIslandKind ? 2 : 0));
}

int GetRankOfAncientForum(AncientForumTypes type)
{
    switch (type) {
    case AncientForumTypes::type1: return 3;
    case AncientForumTypes::type2: return 2;
    case AncientForumTypes::type3: return 4;
    case AncientForumTypes::type4: return 5;
    }
    return 1;
}

std::string nameOfOwner(const ShardResources& slot)
{
    return slot.isUsed() ? slot.SR80_Username() : Loc::General::key_AncientForum();
}

ShieldDefinition GetAncientForumShieldDefinition(AncientForumTypes type)
{
    using enum ShieldColours;
    // Indexed by the forum's type, so the order must follow the enumeration.
    constexpr ShieldColours kFieldColours[] = {black, green, aquamarineBlue, purple};
    ShieldDefinition shield{.surround = uint8_t(ShieldElements::AncientForumBorder),
                            .surroundColour = int16_t(deepYellow),
                            .backgroundColour = int16_t(kFieldColours[size_t(type)])};
    shield.charges.push_back({{}, int16_t(ShieldElements::AncientForumIcon), shield.surroundColour});
    return shield;
}
