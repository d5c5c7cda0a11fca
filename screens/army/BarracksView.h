#pragma once

#include "model/records/Legions.h"
#include "model/records/Research.h"
#include "model/rules/Legions.h"
#include "ui/ArmyPanelEnums.h"

#include <array>
#include <span>
#include <string>
#include <vector>

// What the barracks show, as plain records. `levels` are the player's research levels by troop type.

/// In the order of the offers.
inline constexpr std::array allBuyableTroopTypes = {
    TroopTypes::Rabble,    TroopTypes::RangedArcher, TroopTypes::LightInfantry,
    TroopTypes::Sapper,    TroopTypes::RangedVelite, TroopTypes::LightCavalry,
    TroopTypes::Legionary, TroopTypes::HeavyCavalry, TroopTypes::PraetorianGuard};

/// A card of the legion: its captain, a cohort or a free place.
struct CohortCard {
    ui::CardState state = ui::CardState::Locked;
    int formationID = -1;  // index of the cohort; -1 = captain or no cohort
    eTroopType troop{};
    int level = 0;
    int numTroops = 0;
    int maxTroops = 0;
};
constexpr int kNumCohortCards = 1 + kMaxCohorts;  // the first one is the captain
std::vector<CohortCard> cohortCards(const Legion* legion, std::span<const int32_t> levels);

/// What refilling all cohorts of a legion takes.
struct Resupply {
    int cohorts = 0;  // number of cohorts that lack troops
    int cost = 0;     // coins
};
Resupply resupplyOf(const Legion& legion, const Player& player);

/// An offer to give a cohort other troops.
struct TroopOffer {
    enum Action { None, Buy, Research } action = None;  // None: the cohort is full of them, or the rank is too low
    int cost = 0;                                       // coins; below 0 = refund
    int rankNeeded = 0;                                 // rank needed for the research; 0 = none
};
TroopOffer troopOffer(const Cohort_FormationSetup& cohort, TroopTypes troop, ResearchList researches, int rank);
