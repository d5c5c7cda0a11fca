/*
 * Lists the shapes and colours on offer as runs of consecutive enumeration values, without Border7
 * and Eagle. A value inserted inside a run is therefore offered at once.
 */
#include "model/rules/ShieldUnlocks.h"

std::vector<ShieldElements> GetAvailableShieldSurrounds()
{
    using enum ShieldElements;
    std::vector<ShieldElements> surrounds = allBetween(Border1, Border10);
    std::erase(surrounds, Border7);
    return surrounds;
}

std::vector<ShieldElements> GetAvailableShieldCharges()
{
    using enum ShieldElements;
    std::vector<ShieldElements> charges = allBetween(Arrow, Wing);
    std::erase(charges, Eagle);
    return charges;
}

std::vector<ShieldColours> GetAvailableShieldColours()
{
    return allBetween(ShieldColours::white, ShieldColours::darkBlue);
}
