#include "tools/gallery/PnlHud.h"

#include "ui/Colours.h"
#include "ui/RingEnums.h"

void PnlHud::Init()
{
    constexpr int kAnyValue = 100;  // isn't shown: each counter has a text
    for (const auto& [type, text] : {std::pair(InfoType::Vavurod, "1,240"),
                                     {InfoType::BuildTeams, "3/5"},
                                     {InfoType::Denarii, "86.4K"},
                                     {InfoType::CommandPoints, "412"},
                                     {InfoType::TacticalPoints, "9,015"},
                                     {InfoType::Prestige, "77"}}) {
        const ui::TopBarItem item(m_topBar.add(), type, [text = text] { return TopBarCount{kAnyValue, text}; });
        if (type == InfoType::CommandPoints) item.SetBarFill(0.4);
        if (type == InfoType::Denarii) item.AnimateIncreaseValue(/*delta=*/1500);
        if (type == InfoType::Vavurod) item.ShowNotifBubble();
    }

    using enum ui::BuildingPanelFunctions;
    m_ring.add({.function = toInt(info), .sprite = "IcnInfo", .title = "Information"});
    m_ring.add({.function = toInt(upgrade),
                .sprite = "IcnUpgrade",
                .title = "Raise",
                .nonInteractableMsg = "Too little stone"});
    m_ring.add({.function = toInt(fort), .sprite = "IcnFort", .title = "Fort"});
    m_ring.add({.function = toInt(moveLegionTo), .sprite = "IcnMove", .title = "Move"});
    m_ring.add({.function = toInt(delete_), .sprite = "imgAxe", .title = "Demolish", .face = ui::kClay});
    m_ring.setBubble(toInt(fort));
    m_ring.SetFillAmount(toInt(fort), 0.6);
    m_ring.UpdateRadialBtnTxt(toInt(moveLegionTo), "25");
    m_ring.setTitle("Fishmonger", "Level 4");
    m_ring.show(ui::CustomRadialLayout{});
    m_ring.setPlace({60, 900});
}
