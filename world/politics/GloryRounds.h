#pragma once

class World;

/// Ends a round, on a Monday. The house with most glory wins the round. A house that has won enough rounds wins the
/// epoch. The world ends with its last epoch.
void finishGloryRound(World& world);
