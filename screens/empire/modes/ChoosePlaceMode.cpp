/*
 * Lets a single tap on the empire map choose a shard and reports it when the mode ends. tap()
 * stores the shard and ends the mode; end() passes the stored value on, which is still -1 after a
 * cancellation or a tap on open land.
 */
#include "screens/empire/modes/ChoosePlaceMode.h"

#include "loc/texts/EmpireMap.h"
#include "loc/texts/General.h"
#include "loc/texts/Tooltips.h"
#include "screens/empire/EmpireMap.h"
#include "screens/empire/PnlSelectValidPositionToSendLegion.h"
#include "screens/empire/map/EmpireLooks.h"
#include "ui/Dialogs.h"
#include "ui/UICanvasManager.h"

ChoosePlaceMode::ChoosePlaceMode(ui::UICanvasManager& canvas, EmpireMap& map, IsInReach isInReach, OnChosen onChosen)
    : ReachMode(canvas, map, std::move(isInReach)),
      m_onChosen(std::move(onChosen))
{
}

bool ChoosePlaceMode::begin()
{
    using namespace Loc::General;
    using namespace Loc::Tooltips;
    ask({.task = key_SelectAValidLocationToSendYourLegionTo(),
         .note = key_GrayAreasAreInvalid(),
         .sprite = "IcnLegs",
         .cancelText = key_LegionUICancelMoveRequestTitle(),
         .hint = key_LegionUICancelMoveRequestBody()});
    return true;
}

bool ChoosePlaceMode::tap(QPointF pixel)
{
    if (const PlaceLook* place = m_map.placeAt(pixel)) m_chosen = place->shardID;
    else ui::ShowNote(m_canvas, Loc::EmpireMap::key_OpenLand());
    // The choice has to be stored before this call, as end() reports it.
    m_canvas.modes.end(this);
    return true;
}

void ChoosePlaceMode::end()
{
    // Removes the prompt first, so that it is already fading when the callback runs.
    ReachMode::end();
    m_onChosen(m_chosen);
}
