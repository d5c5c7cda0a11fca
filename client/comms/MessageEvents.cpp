/*
 * Composes the marked-up message for one event: its reason as a heading, then the city, the date
 * and those data fields that are filled, each added by line() in bold on a new line.
 */
#include "client/comms/MessageEvents.h"

#include "client/empire/EmpireVillages.h"
#include "loc/ConquestTexts.h"
#include "loc/Labels.h"
#include "loc/Markup.h"
#include "loc/Times.h"
#include "loc/texts/General.h"
#include "loc/texts/Reports.h"
#include "model/rules/ShardIdentifier.h"

namespace {

// `value` is inserted as markup, which lets a caller pass text that is already highlighted.
std::string line(const std::string& label, const std::string& value)
{
    return "\n" + withColon(label, "<b>" + value + "</b>");
}

}

std::string messageEventText(const MessageEvent& event, const EmpireVillages& empire)
{
    const bool isCityLost = event.eventType == MessageEventTypes::CityLost;
    std::string message = "<i><size=130%>" + GetLocalizedMessageEventReason(event.eventType) + "</size></i>";
    message += line(Loc::General::key_CityName(), empire.nameOf(event.shardID));
    message += line(Loc::General::key_Date(), FormatTimeAndDate(event.messageDate));
    // The meaning of `data1` depends on the event: for a lost city it is the code of the reason,
    // otherwise a bare number. Zero or less counts as not given.
    if (event.data1 > 0 && isCityLost)
        message += line(Loc::General::key_Reason(),
                        HighlightText(GetLocalizedCityLostReason(CityLostReasons(event.data1)), "A00"));
    if (isCityLost && !ShardIdentifier::isFeedInShard(event.shardID))
        message += "\n" + Loc::Reports::key_WaitsForYourNextSuburb();
    // Only the reason for a lost city has a text. Other data is shown as it is.
    if (event.data1 > 0 && !isCityLost) message += line("DATA 1", std::to_string(event.data1));
    if (event.data2 > 0) message += line("DATA 2", std::to_string(event.data2));
    if (event.data3 > 0) message += line("DATA 3", std::to_string(event.data3));
    // Escaped because the whole message is markup, where characters of this text could otherwise
    // act as tags.
    if (!event.messageText.empty()) message += line("MESSAGETEXT", escaped(event.messageText));
    return message;
}
