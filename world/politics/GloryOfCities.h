#pragma once

#include "base/DateTime.h"
#include "model/rules/SenateEnums.h"

#include <cstdint>
#include <vector>

class World;
struct DonateGloryToHouse_ReturnData;

// The glory that cities earn, and their deliveries to the houses of the gods.

/// Gives each city the day's glory for itself and its places, up to what its column can hold. Called at midnight,
/// before endSenateDay() ends the houses' day.
void giveGloryOfDay(World& world);

/// Returns the house to which a simulated leader sends the city's glory. Chance decides, so that the houses' points
/// differ from week to week. In each epoch it favours another house: otherwise the one with residents in most cities
/// would win them all.
SenateGods chooseHouseForGlory(World& world, const std::vector<SenateGods>& housesPresent);

/// Notes when the glory that a city has sent to a house will arrive.
void scheduleGloryDelivery(World& world, int64_t cityShardID, const DonateGloryToHouse_ReturnData& delivery);
/// Returns when the next delivery arrives, or the next city may send glory again.
DateTime nextGloryEvent(const World& world);
/// Gives the houses the glory that has arrived, and lets cities send again after their pause.
void advanceDeliveries(World& world);
