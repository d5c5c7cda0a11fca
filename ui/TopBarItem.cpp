#include "ui/TopBarItem.h"

#include "ui/Descriptions.h"

namespace ui {
namespace {

struct Look {
    const char* sprite = "";
    const char* texts = "";  // part of the keys of its hint
};

Look lookOf(InfoType type)
{
    switch (type) {
    case InfoType::Vavurod: return {"vevovo_small_pile_62", "Vavurod"};
    case InfoType::BuildTeams: return {"UI_Top_Tools", "BuildTeams"};
    case InfoType::Denarii: return {"IcnDenariiSmall", "Denarii"};
    case InfoType::CommandPoints: return {"IcnCommandPointsSmall", "CommandPoints"};
    case InfoType::TacticalPoints: return {"IcnTacticalPointsColouredSmall", "TacticalPoints"};
    case InfoType::ImperialPoints: return {"IcnImperialPointsSmall", "ImperialPoints"};
    case InfoType::SenatePoints: return {"IcnSenatePointsSmall", "SenatePoints"};
    case InfoType::RelocationPoints: return {"IcnRelocationPointsSmall", "UrbanPoints"};
    case InfoType::Prestige: return {"IcnPrestiegeSmall", "Prestige"};
    case InfoType::none: break;
    }
    return {};
}

}

TopBarItem::TopBarItem(const Item& counter, InfoType infType, std::function<TopBarCount()> current)
    : m_counter(counter),
      m_current(std::move(current))
{
    const Look look = lookOf(infType);
    m_counter.setSprite(look.sprite);
    m_counter.setHint(wholeTooltip(std::string("MainUI") + look.texts + "Button"));
    write(m_current());
}

void TopBarItem::write(const TopBarCount& count) const
{
    m_counter.set("amount", double(count.theNum));
    m_counter.set("markup", count.theString);
}

void TopBarItem::SetTxtDisplValue(const TopBarCount& count, bool animateIncreasedValue, bool force) const
{
    const int64_t shown = m_counter.value("amount").toLongLong();
    if (isAnimating() || (!force && count.theNum == shown)) return;
    // Some values, such as labourers, are empty while no city is shown.
    const bool hadValue = !m_counter.value("markup").toString().isEmpty();
    if (animateIncreasedValue && hadValue && count.theNum > shown) return AnimateIncreaseValue(count.theNum - shown);
    write(count);
}

void TopBarItem::AnimateIncreaseValue(int64_t delta) const
{
    // Amounts that arrive during the animation are included.
    m_counter.on("gained()", [item = *this] { item.write(item.m_current()); });
    m_counter.call("gain", double(delta));
}

void TopBarItem::SetToInteractable(bool isOn, bool hasWorldEnded) const
{
    m_counter.enable(isOn && !hasWorldEnded);
    m_counter.set("isPale", !isOn && !hasWorldEnded);
}

}
