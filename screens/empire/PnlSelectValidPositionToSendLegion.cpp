#include "screens/empire/PnlSelectValidPositionToSendLegion.h"

#include "ui/UICanvasManager.h"

#include <utility>

void PnlSelectValidPositionToSendLegion::Init(const MapErrand& errand, Action cancel)
{
    root.set("deed", errand.deed);
    root.set("note", errand.note);
    root.set("sprite", errand.sprite);
    root.set("low", errand.isLow);
    m_cancel.show(!errand.wayOut.isEmpty());
    m_cancel.setText(errand.wayOut);
    if (!errand.hint.isEmpty()) m_cancel.setHint({}, errand.hint);
    m_cancel.onClick(std::move(cancel));
    connect(&canvas, &ui::UICanvasManager::panelsChanged, this, [this] { makeWay(); });
}

/// It stands above most panels, but the map is all that it is about.
void PnlSelectValidPositionToSendLegion::makeWay()
{
    if (isPanelClosing()) return;
    const bool isCovered = canvas.AreThereStillPanelsOpenThatShouldBlockClientActionNone();
    if (std::exchange(m_isCovered, isCovered) != isCovered) isCovered ? HidePanel() : UnHidePanel();
}
