#include "screens/empire/PnlSelectValidPositionToSendLegion.h"

#include "loc/texts/General.h"
#include "loc/texts/Tooltips.h"

void PnlSelectValidPositionToSendLegion::Init(Action cancel)
{
    using namespace Loc::General;
    root.set("deed", Text(key_SelectAValidLocationToSendYourLegionTo()));
    root.set("note", Text(key_GrayAreasAreInvalid()));
    m_cancel.setText(Loc::Tooltips::key_LegionUICancelMoveRequestTitle());
    m_cancel.setHint({}, Loc::Tooltips::key_LegionUICancelMoveRequestBody());
    m_cancel.onClick(std::move(cancel));
}
