#pragma once

#include "model/records/Legions.h"
#include "model/records/Research.h"
#include "ui/ArmyPanelEnums.h"

#include <array>
#include <span>
#include <string>
#include <vector>

// What the barracks show, worked out without a window. Levels are the player's researches by troop type.

/// In the order in which they are offered.
inline constexpr std::array allBuyableTroopTypes = {
    TroopTypes::Rabble,    TroopTypes::RangedArcher, TroopTypes::LightInfantry,
    TroopTypes::Sapper,    TroopTypes::RangedVelite, TroopTypes::LightCavalry,
    TroopTypes::Legionary, TroopTypes::HeavyCavalry, TroopTypes::PraetorianGuard};

/// A card of the legion: its captain, a cohort, or a place for one.
struct CohortCard {
    ui::CardState state = ui::CardState::Locked;
    int formationID = -1;  // its place in the legion; -1 = the captain, or nobody yet
    eTroopType troop{};
    int level = 0;
    int occupancy = 0, full = 0;  // troops
};
constexpr int kCohortCards = 16;
std::vector<CohortCard> cohortCards(const Legion* legion, std::span<const int32_t> levels);

struct Resupply {
    int cohorts = 0;  // that lack troops
    int cost = 0;
};
Resupply resupplyOf(const Legion& legion, std::span<const int32_t> levels);

/// A kind of troops for a cohort.
struct TroopOffer {
    enum Action { None, Buy, Research } action = None;
    int cost = 0;        // below 0 he gets something back
    int rankNeeded = 0;  // above 0: the player has to rise before he can research them
};
TroopOffer troopOffer(const Cohort_FormationSetup& cohort, TroopTypes troop, ResearchList researches, int rank);
