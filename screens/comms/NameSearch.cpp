/*
 * Sends the field's text to the server as a filter and hands the names in the reply to the caller.
 */
#include "screens/comms/NameSearch.h"

#include "client/Act.h"
#include "model/records/MessageCalls.h"

void searchNames(Client& client, const ui::Search& field, const Lifetime& owner,
                 std::function<void(std::vector<std::string>)> show)
{
    const QString text = field.text();
    client.ask(
        CallKind::question(), MailUserSearchParams{.filter = text.toStdString()}, owner,
        [field, text, show = std::move(show)](const MailUserSearch_ReturnData& reply) {
            // A reply to an older text leaves the field waiting.
            if (text != field.text()) return;
            field.stopWaiting();
            if (reply.Success) show(vectorOf(reply.usernames));
        },
        /*maxAge=*/1min);
}
