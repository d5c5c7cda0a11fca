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
    for (int row = 0; row < settings.numEpochs; ++row) {
        settings.numRoundsPerEpoch->push_back(kEpochs[row].gloryRounds);
        settings.gloryPerRound->push_back(kEpochs[row].gloryPerRound);
    }
}
