/*
 * Lets a player's point balances grow with time and takes spent points from them. Growth goes into
 * the base balances, up to their caps, whereas spending empties the bonus and overflow balances
 * first and touches the base last.
 */
#include "model/rules/Player.h"

#include "model/rules/GameSettings.h"
#include "model/rules/Income.h"

#include <algorithm>
#include <initializer_list>

namespace {

/// `rate`: points a millisecond
void grow(double& base, double rate, double cap, DateTime::Duration time)
{
    base = addIncome(base, rate * double(time / 1ms), cap);
}

/// Takes the points from the first balance, and what it lacks from the next ones.
void spend(double points, std::initializer_list<double*> balances)
{
    // Spending 10 points from balances of 4 and 20 leaves 0 and 14. A negative balance counts as 0
    // and stays as it is. Points that exceed all balances together are dropped without notice, so
    // the caller has to compare the cost beforehand.
    for (double* balance : balances) {
        const double spent = std::min(points, std::max(0.0, *balance));
        *balance -= spent;
        points -= spent;
    }
}

}

void Player::growPoints(DateTime::Duration time)
{
    grow(commandPointBase, commandPointRate, commandPointCap, time);
    grow(tacticalPointBase, tacticalPointRate, tacticalPointCap, time);
    grow(imperialPointsBase, imperialPointsRate, imperialPointsCap, time);
    grow(senateImperialPointsBase, senateImperialPointsRate, senateImperialPointsCap, time);
}

void Player::spendCommandPoints(double points)
{
    spend(points, {&commandPointBonus, &commandPointOverflow, &commandPointBase});
}

void Player::spendTacticalPoints(double points) { spend(points, {&tacticalPointOverflow, &tacticalPointBase}); }

void Player::spendImperialPoints(double points) { spend(points, {&imperialPointsOverflow, &imperialPointsBase}); }

void Player::givePrestige(double points) { prestigeLevel += points * GameSettings::prestigeMultiplier; }
