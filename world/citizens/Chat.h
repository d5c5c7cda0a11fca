#pragma once

#include <string>

class Shard;
class World;
struct Citizen;

/// Gives early turns to the neighbours who may answer a player's line in a city's chat.
void expectAnswersInChat(World& world, const Shard& city, const Citizen& person, const std::string& line);
