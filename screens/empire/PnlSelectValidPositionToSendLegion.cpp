#include "screens/empire/PnlSelectValidPositionToSendLegion.h"

#include "screens/empire/PnlEmpireCitySelector.h"
#include "ui/UICanvasManager.h"

#include <utility>

void PnlSelectValidPositionToSendLegion::Init(const MapErrand& errand, Action cancel)
{
    root.set("task", errand.task);
    root.set("note", errand.note);
    root.set("sprite", errand.sprite);
    const auto* cities = errand.isBesideCities ? canvas.find<PnlEmpireCitySelector>() : nullptr;
    root.set("cities", QVariant::fromValue(cities ? cities->row() : nullptr));
    m_cancel.show(!errand.cancelText.isEmpty());
    m_cancel.setText(errand.cancelText);
    if (!errand.hint.isEmpty()) m_cancel.setHint({}, errand.hint);
    m_cancel.onClick(std::move(cancel));
    connect(&canvas, &ui::UICanvasManager::panelsChanged, this, [this] { hideBelowPanels(); });
}

/// Hides the strip while a panel covers the map.
void PnlSelectValidPositionToSendLegion::hideBelowPanels()
{
    if (isPanelClosing()) return;
    const bool isCovered = canvas.AreThereStillPanelsOpenThatShouldBlockClientActionNone();
    if (isCovered == m_isCovered) return;
    m_isCovered = isCovered;
    if (isCovered) HidePanel();
    else UnHidePanel();
}
