#include "model/actions/SendMail.h"

#include "model/rules/GameSettings.h"
#include "model/rules/Quests.h"
#include "model/rules/TextFilter.h"

using enum ErrorCodes;

bool SendMail::maySend(MailType type, const Player& player, const Alliances& alliances)
{
    if (type == MailType::Normal) return true;
    const AllianceMember* member = alliances.memberOf(player.userID);
    if (!member) return false;
    const Alliance& alliance = *alliances.allianceOf(player.userID);
    if (type == MailType::Alliance) return IsPrincepsOrDeputy(*member) && alliance.NumMembers > 1;
    return isForHouse(type) && IsPrincep(*member) && isDux(alliance);
}

ErrorCodes SendMail::check(const Player& player, const Alliances& alliances, const Params& request)
{
    if (isBlank(request.title) || countUtf16Units(request.title) > GameSettings::MAX_MAIL_TITLE_LENGTH)
        return ERROR_CODE_SEND_MAIL__INVALID_TITLE;
    if (isBlank(request.body) || countUtf16Units(request.body) > GameSettings::MAX_MAIL_BODY_LENGTH)
        return ERROR_CODE_SEND_MAIL__INVALID_BODY;
    if (!maySend(request.messageType, player, alliances)) return ERROR_CODE_SEND_MAIL__INVALID_TYPE;
    if (request.messageType != MailType::Normal) {
        const bool isOwnAlliance = request.ID == alliances.allianceOf(player.userID)->AllianceID;
        return isOwnAlliance ? kAccepted : ERROR_CODE_SEND_MAIL__INVALID_TYPE;
    }
    constexpr size_t kMaxRecipients = GameSettings::MAX_GROUP_MAIL_RECIPIENTS;
    const size_t numRecipients = elementsOf(request.recipients).size();
    return numRecipients > 0 && numRecipients <= kMaxRecipients ? kAccepted : ERROR_CODE_SEND_MAIL__INVALID_RECIPIENT;
}

void SendMail::updateStatistics(Player& player, const Params&, const ReturnData&)
{
    count(player, Statistics::STAT_IngameMailSent);
}
