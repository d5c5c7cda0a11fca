#include "model/rules/Epochs.h"

static const RuleTable<EpochRules> kEpochs("epochs");

const EpochRules& epochRules(int epoch) { return kEpochs[epoch - 1]; }
