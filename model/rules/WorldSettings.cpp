#include "model/rules/WorldSettings.h"

#include "model/rules/Epochs.h"

void WorldSettings::setEpochs(GameSettingsDataCore& settings)
{
    settings.numRoundsPerEpoch.emplace();
    settings.gloryPerRound.emplace();
    for (int epoch = 1; epoch <= settings.numEpochs; ++epoch) {
        settings.numRoundsPerEpoch->push_back(epochRules(epoch).gloryRounds);
        settings.gloryPerRound->push_back(epochRules(epoch).gloryPerRound);
    }
}
