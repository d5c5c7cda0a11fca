/*
 * Fills the lists in a world's settings that are derived from elsewhere: the glory rules of each
 * epoch from the rule table, and the tribute hall's shelves from their records. The two kinds of
 * list count differently, the first from entry 0, the second from entry 1.
 */
#include "model/rules/WorldSettings.h"

#include "model/rules/Epochs.h"

void WorldSettings::setEpochs(GameSettingsDataCore& settings)
{
    // Starting from new lists keeps a second call from appending to the first. Epoch 1 lands in
    // entry 0, where ofCurrentEpoch() looks for it.
    settings.numRoundsPerEpoch.emplace();
    settings.gloryPerRound.emplace();
    for (int epoch = 1; epoch <= settings.numEpochs; ++epoch) {
        settings.numRoundsPerEpoch->push_back(epochRules(epoch).gloryRounds);
        settings.gloryPerRound->push_back(epochRules(epoch).gloryPerRound);
    }
}

void WorldSettings::setShelves(GameSettingsDataCore& settings, std::span<const TributeHallSlot> shelves)
{
    const auto set = [](auto& values, size_t slot, auto value) {
        if (slot < values.size()) values[slot] = value;  // another server may send shorter lists
    };
    for (size_t i = 0; i < shelves.size(); ++i) {
        const TributeHallSlot& shelf = shelves[i];
        // Entry 0 stays as it is, so a list of 3 entries takes 2 shelves.
        const size_t slot = i + 1;  // the settings count from 1
        set(settings.TributeHall_Slot_Commodity, slot, shelf.commodity);
        set(settings.TributeHall_Slot_StartingAmount, slot, shelf.startingAmount);
        set(settings.TributeHall_Slot_CurrentAmount, slot, shelf.currentAmount);
        set(settings.TributeHall_Slot_AmountDecrementer, slot, shelf.decrementer);
        set(settings.TributeHall_Slot_CollectionCounter, slot, shelf.collectionCounter);
        set(settings.TributeHall_Slot_CollectionCounterTarget, slot, shelf.collectionCounterTarget);
    }
}
