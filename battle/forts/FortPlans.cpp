#include "battle/forts/FortPlans.h"

#include <utility>
#include <vector>

namespace battle {

// A spiral around the point. Its left half mirrors its right, so that troops gather around the middle.
std::span<const Cell> tryPlaceCoords()
{
    static const std::vector<Cell> coords = [] {
        constexpr int kSteps = 16'384;
        std::vector<Cell> found{{0, 0}};
        Cell at;
        Cell direction{0, 1};
        for (int step = 0, leg = 1, left = 1; step < kSteps; ++step) {
            at = {at.x + direction.x, at.y + direction.y};
            if (at.x >= 0 && at.y >= -32 && at.y <= 32) {
                found.push_back({-at.x, -at.y});
                if (at.x != 0) found.push_back({at.x, -at.y});
            }
            if (--left > 0) continue;
            if (direction.y == 0) ++leg;
            left = leg;
            direction = {direction.y, -direction.x};
        }
        return found;
    }();
    return coords;
}

}
