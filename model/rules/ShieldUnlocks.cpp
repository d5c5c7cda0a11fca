#include "model/rules/ShieldUnlocks.h"

#include "base/Find.h"

#include <initializer_list>

namespace {

template <class T> std::vector<T> allBut(T first, T last, std::initializer_list<T> withheld)
{
    std::vector<T> available;
    for (int number = toInt(first); number <= toInt(last); ++number)
        if (!contains(withheld, T(number))) available.push_back(T(number));
    return available;
}

}

std::vector<ShieldElements> GetAvailableShieldSurrounds()
{
    using enum ShieldElements;
    return allBut(Border1, Border10, {Border7});
}

std::vector<ShieldElements> GetAvailableShieldCharges()
{
    using enum ShieldElements;
    return allBut(Arrow, Wing, {Eagle});
}

std::vector<ShieldColours> GetAvailableShieldColours()
{
    return allBut(ShieldColours::white, ShieldColours::darkBlue, {});
}
