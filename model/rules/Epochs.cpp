/*
 * Finds an epoch's rules: epochs start at 1, the index at 0.
 */
#include "model/rules/Epochs.h"

namespace {

const RuleTable<EpochRules> kEpochs("epochs");

}

const EpochRules& epochRules(int epoch) { return kEpochs[epoch - 1]; }
