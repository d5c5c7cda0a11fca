/*
 * Fills the cargo table from getCargoSizes, whatever tile the building's panel passes.
 */
#include "screens/trade/SubSubPnlCargoTable.h"

#include "loc/texts/General.h"
#include "model/rules/TradeRules.h"

void SubSubPnlCargoTable::Init(IPoint /*tile*/)
{
    Label(root, "txtHeading").setText(Loc::General::key_CargoTable());
    m_goods.show(listGoods(getCargoSizes));
}
