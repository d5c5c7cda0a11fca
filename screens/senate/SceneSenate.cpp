/*
 * Opens the senate's hall, then its panel; when the scene unloads, it closes the hall.
 */
#include "screens/senate/SceneSenate.h"

#include "screens/senate/SenateHall.h"
#include "ui/UICanvasManager.h"
#include "ui/ways/Senate.h"

void SceneSenate::Initialise()
{
    SenateHall::of(m_canvas)->open();
    m_canvas.to<ui::ways::Senate>().OpenSenatePanel();
}

void SceneSenate::OnUnload() { SenateHall::of(m_canvas)->close(); }
