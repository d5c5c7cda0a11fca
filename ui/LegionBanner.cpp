#include "ui/LegionBanner.h"

#include "ui/IconNames.h"

namespace ui {

void LegionBanner::ShouldShowLegionIcon(int legionNum) const
{
    m_banner.set("flag", legionNum > 0 ? Text(GetLegionIcon(legionNum)) : Text());
}

void LegionBanner::UpdateGodBanner(SenateGods god) const
{
    m_banner.set("god", toInt(toInt(god) >= 0 ? god : SenateGods::none));
}

void LegionBanner::ShouldShowCountAndRightIcon(const Text& sprite, const Text& count) const
{
    m_banner.set("picture", sprite);
    m_banner.set("count", count);
}

void LegionBanner::SetButtonListener(const Action& action) const
{
    m_banner.enable(bool(action));
    if (action) m_banner.onClick(action);
}

}
