#include "screens/city/BehaviourSubSubPnlServices.h"

#include "base/SetIfDifferent.h"
#include "client/city/pages/UpgradePage.h"
#include "loc/BuildingTexts.h"
#include "loc/Numbers.h"
#include "ui/IconNames.h"

void BehaviourSubSubPnlServices::UpdateValues(const std::vector<HouseService>& services)
{
    if (!setIfDifferent(m_shown, services)) return;
    m_table.clear();
    for (const HouseService& service : services) {
        const bool isNeeded = service.needed > 0;
        const Item row = m_table.add();
        row.set("sprite", ui::GetComIcon(service.service));
        row.set("name", getCommodityNameLocalized(service.service));
        row.set("isNeeded", isNeeded);
        row.set("isEnough", !service.isMissing());
        row.set("fill", isNeeded ? double(service.level) / service.needed : 0);
        row.set("value", isNeeded ? Text(FormatNumberToStringWithCommas(service.level) + "/" +
                                         FormatNumberToStringWithCommas(service.needed))
                                  : Text("--/--"));
        row.set("help", service.isMissing() ? explainService(service.service, service.level) : Text());
    }
}
