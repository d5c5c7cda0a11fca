#pragma once

#include "model/records/Users.h"
#include "model/rules/Statistics.h"

/// The flag that stores a player's first visit to a screen; nullptr for other counters.
inline auto screenFlag(Statistics statistic) -> bool TStats::*
{
    switch (statistic) {
    case Statistics::STAT_ScreenViewed_Fort: return &TStats::SV_Fort;
    case Statistics::STAT_ScreenViewed_Senate: return &TStats::SV_Senate;
    case Statistics::STAT_ScreenViewed_IaF: return &TStats::SV_IaF;  // invite a friend
    case Statistics::STAT_ScreenViewed_FreeCards: return &TStats::SV_FreeCards;
    case Statistics::STAT_ScreenViewed_Relocation: return &TStats::SV_Relocation;
    case Statistics::STAT_ScreenViewed_Legion_Fort: return &TStats::SV_Legion_Fort;
    case Statistics::STAT_ScreenViewed_Alliance: return &TStats::SV_Alliance;
    case Statistics::STAT_ScreenViewed_Seal: return &TStats::SV_Seal;
    default: return nullptr;
    }
}
