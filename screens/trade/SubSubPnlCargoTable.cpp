#include "screens/trade/SubSubPnlCargoTable.h"

#include "loc/texts/General.h"
#include "model/rules/TradeRules.h"

void SubSubPnlCargoTable::Init(int /*x*/, int /*y*/)
{
    m_heading.setText(Loc::General::key_CargoTable());
    m_goods.show(listGoods(getCargoSizes));
}
