/*
 * Shows a strip that asks for a place on the map, and hides it while other panels are in the way.
 * Init() fills in the texts and the cancel button; after that, each panelsChanged signal lets
 * hideBelowPanels() decide anew.
 */
#include "screens/empire/PnlSelectValidPositionToSendLegion.h"

#include "base/SetIfDifferent.h"
#include "screens/empire/PnlEmpireCity.h"
#include "screens/empire/PnlEmpireCitySelector.h"
#include "ui/UICanvasManager.h"

#include <utility>

void PnlSelectValidPositionToSendLegion::Init(const PlaceChoiceTexts& texts, Action cancel)
{
    root.set("task", texts.task);
    root.set("note", texts.note);
    root.set("sprite", texts.sprite);
    const auto* cities = texts.isBesideCities ? canvas.find<PnlEmpireCitySelector>() : nullptr;
    // Stays null if the texts don't belong beside the cities or no selector is found.
    root.set("cities", QVariant::fromValue(cities ? cities->row() : nullptr));
    m_cancel.show(!texts.cancelText.isEmpty());
    m_cancel.setText(texts.cancelText);
    if (!texts.hint.isEmpty()) m_cancel.setHint({}, texts.hint);
    m_cancel.onClick(std::move(cancel));
    connect(&canvas, &ui::UICanvasManager::panelsChanged, this, [this] { hideBelowPanels(); });
}

/// Hides the strip while a panel covers the map. On a low screen, a place's panel has its buttons where the strip lies.
void PnlSelectValidPositionToSendLegion::hideBelowPanels()
{
    if (isPanelClosing()) return;
    const bool liesOnPlace = root.value("isLow").toBool() && canvas.findOpen<PnlEmpireCity>();
    const bool isCovered = liesOnPlace || canvas.AreThereStillPanelsOpenThatShouldBlockClientActionNone();
    // Stops if nothing has changed, so that HidePanel() and UnHidePanel() alternate instead of
    // repeating.
    if (!setIfDifferent(m_isCovered, isCovered)) return;
    if (isCovered) HidePanel();
    else UnHidePanel();
}
