#include "screens/city/BehaviourSubSubPnlServices.h"

#include "client/city/pages/UpgradePage.h"
#include "loc/BuildingTexts.h"
#include "loc/Numbers.h"
#include "ui/IconNames.h"

void BehaviourSubSubPnlServices::UpdateValues(const std::vector<HouseService>& services)
{
    if (m_shown == services) return;
    m_shown = services;
    m_table.clear();
    for (const HouseService& service : services) {
        const bool isAsked = service.needed > 0, isEnough = service.level >= service.needed;
        const Item row = m_table.add();
        row.set("sprite", ui::GetComIcon(service.service));
        row.set("name", getCommodityNameLocalized(service.service));
        row.set("asked", isAsked);
        row.set("enough", isEnough);
        row.set("fill", isAsked ? double(service.level) / service.needed : 0);
        row.set("value", isAsked ? Text(FormatNumberToStringWithCommas(service.level) + "/" +
                                        FormatNumberToStringWithCommas(service.needed))
                                 : Text("--/--"));
        row.set("help", isAsked && !isEnough ? Text(explainService(service.service, service.level)) : Text());
    }
}
