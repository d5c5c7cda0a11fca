#include "model/rules/WorldSettings.h"

#include "model/rules/RuleTables.h"

namespace {

RULE_ROW(Epoch, (int, epoch), (int, gloryRounds), (int, gloryPerRound), (int, days))
const RuleTable<Epoch> epochs("epochs");

}

void WorldSettings::setEpochs(GameSettingsDataCore& settings)
{
    settings.numRoundsPerEpoch.emplace();
    settings.gloryPerRound.emplace();
    for (int epoch = 1; epoch <= settings.numEpochs; ++epoch) {
        settings.numRoundsPerEpoch->push_back(epochs[epoch - 1].gloryRounds);
        settings.gloryPerRound->push_back(epochs[epoch - 1].gloryPerRound);
    }
}

int WorldSettings::epochAtAge(int days)
{
    const int last = GameSettingsDataCore().numEpochs;
    int epoch = 1;
    for (; epoch < last && days >= epochs[epoch - 1].days; ++epoch) days -= epochs[epoch - 1].days;
    return epoch;
}
