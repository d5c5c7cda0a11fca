#include "model/rules/WorldSettings.h"

#include "model/rules/RuleTables.h"

namespace {

RULE_ROW(Epoch, (int, epoch), (int, gloryRounds), (int, gloryPerRound), (int, days))
const RuleTable<Epoch> epochs("epochs");

}

void WorldSettings::setEpochs(GameSettingsDataCore& settings, int ageInDays)
{
    settings.numRoundsPerEpoch.emplace();
    settings.gloryPerRound.emplace();
    settings.currentEpoch = 1;
    for (int epoch = 1; epoch <= settings.numEpochs; ++epoch) {
        const Epoch& rules = epochs[epoch - 1];
        settings.numRoundsPerEpoch->push_back(rules.gloryRounds);
        settings.gloryPerRound->push_back(rules.gloryPerRound);
        if (epoch < settings.numEpochs && ageInDays >= rules.days) settings.currentEpoch = epoch + 1;
        ageInDays -= rules.days;
    }
}
