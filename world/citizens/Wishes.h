#pragma once

#include <span>

class Turn;

/// An activity of a simulated citizen: checks the situation and makes calls.
using Wish = void (*)(Turn& turn);

std::span<const Wish> wishes();
