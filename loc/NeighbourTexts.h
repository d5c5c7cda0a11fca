#pragma once

#include <string>

/// Translates a letter or a line of chat if a simulated citizen has written it. What players write stays unchanged.
std::string translateNeighbour(const std::string& message);
