/*
 * Holds what the modes for picking a place share: ask() opens the prompt and redraws the map, and
 * end() takes both back.
 */
#include "screens/empire/modes/ReachMode.h"

#include "screens/empire/EmpireMap.h"
#include "screens/empire/PnlSelectValidPositionToSendLegion.h"
#include "ui/UICanvasManager.h"

#include <utility>

ReachMode::ReachMode(ui::UICanvasManager& canvas, EmpireMap& map, IsInReach isInReach)
    : isInReach(std::move(isInReach)),
      m_canvas(canvas),
      m_map(map)
{
}

void ReachMode::ask(const PlaceChoiceTexts& texts)
{
    // The callback holds this mode, so the panel mustn't be used after the mode has ended.
    m_canvas.openAnew<PnlSelectValidPositionToSendLegion>(texts, [this] { stepBack(); });
    m_map.refresh();
}

void ReachMode::stepBack() { m_canvas.modes.end(this); }

void ReachMode::end()
{
    m_canvas.fadeAway<PnlSelectValidPositionToSendLegion>();
    m_map.refresh();
}
