#include "screens/empire/PnlSelectValidPositionToSendLegion.h"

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
}
