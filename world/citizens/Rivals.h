#pragma once

class World;

/// Lets simulated citizens settle near cities in which players live, until each of these has two inhabited cities
/// around it. They compete with the players for places on the empire map. Called every day.
void settleRivals(World& world);
