#include "model/rules/Quests.h"

void count(Player&, Statistics, int, int) {}  // no quest asks for it yet
