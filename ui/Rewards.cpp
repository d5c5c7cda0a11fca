#include "ui/Rewards.h"

namespace ui {

void Rewards::setPrizes(const std::vector<Prize>& prizes) const
{
    QVariantList shown;
    for (const Prize& prize : prizes)
        shown << QVariantMap{{"sprite", prize.sprite}, {"name", prize.name}, {"count", prize.count}};
    set("prizes", shown);
}

}
