#pragma once

#include "model/records/Shields.h"
#include "model/rules/Player.h"
#include "model/rules/SkinEnums.h"

// Forums whose owners are long gone. There are four kinds; which one a place shows differs from newcomer to newcomer.

AncientForumTypes GetWhichAncientForumTypeToShow(PlayerID player, int64_t feedInHomeShardID);
int GetRankOfAncientForum(AncientForumTypes aFType);
ShieldDefinition GetAncientForumShieldDefinition(AncientForumTypes aFType);
