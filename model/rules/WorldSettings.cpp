#include "model/rules/WorldSettings.h"

#include "model/rules/RuleTables.h"

namespace {

RULE_ROW(Epoch, (int, epoch), (int, gloryRounds), (int, gloryPerRound))
const RuleTable<Epoch> kEpochs("epochs");

}

void WorldSettings::setEpochs(GameSettingsDataCore& settings)
{
    settings.numRoundsPerEpoch.emplace();
    settings.gloryPerRound.emplace();
    for (int epoch = 1; epoch <= settings.numEpochs; ++epoch) {
        settings.numRoundsPerEpoch->push_back(kEpochs[epoch - 1].gloryRounds);
        settings.gloryPerRound->push_back(kEpochs[epoch - 1].gloryPerRound);
    }
}
