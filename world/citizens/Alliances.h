#pragma once

class World;

/// The alliances in which the other citizens live, from the first day on. A world that has had one gets no more.
void foundAlliances(World& world);
