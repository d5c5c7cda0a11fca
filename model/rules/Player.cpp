#include "model/rules/Player.h"

#include "model/rules/Income.h"

#include <algorithm>
#include <initializer_list>

namespace {

void grow(double& base, double rate, double cap, int64_t milliseconds)
{
    base = addIncome(base, rate * double(milliseconds), cap);
}

/// Takes the points from the first balance, and what it lacks from the next ones.
void spend(double points, std::initializer_list<double*> balances)
{
    for (double* balance : balances) {
        const double spent = std::min(points, std::max(0.0, *balance));
        *balance -= spent;
        points -= spent;
    }
}

}

void Player::growPoints(int64_t milliseconds)
{
    grow(commandPointBase, commandPointRate, commandPointCap, milliseconds);
    grow(tacticalPointBase, tacticalPointRate, tacticalPointCap, milliseconds);
    grow(imperialPointsBase, imperialPointsRate, imperialPointsCap, milliseconds);
    grow(senateImperialPointsBase, senateImperialPointsRate, senateImperialPointsCap, milliseconds);
}

void Player::spendCommandPoints(double points)
{
    spend(points, {&commandPointBonus, &commandPointOverflow, &commandPointBase});
}

void Player::spendTacticalPoints(double points) { spend(points, {&tacticalPointOverflow, &tacticalPointBase}); }

void Player::spendImperialPoints(double points) { spend(points, {&imperialPointsOverflow, &imperialPointsBase}); }
