#include "screens/trade/SubSubPnlCargoTable.h"

#include "loc/texts/Tooltips.h"
#include "model/rules/TradeRules.h"

void SubSubPnlCargoTable::Init(int, int)
{
    m_heading.setText(Loc::Tooltips::key_CCDocksCargoTableTitle());
    m_goods.show(listGoods(getCargoSizes));
}
