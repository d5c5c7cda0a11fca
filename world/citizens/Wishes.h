#pragma once

#include <span>

class Turn;

/// What a citizen may want when it is his turn: looks how things stand, and asks the world for it.
using Wish = void (*)(Turn& turn);

std::span<const Wish> wishes();
