/*
 * Turns the player's choice of server into the addresses in the setup. An existing file is parsed
 * as a list; other text counts as one address for both roles. Both are checked before the setup is
 * changed, so an error leaves it as it was.
 */
#include "app/Servers.h"

#include "base/Files.h"
#include "base/Record.h"
#include "client/ClientSetup.h"
#include "net/QtHttp.h"

#include <QFileInfo>
#include <QUrl>

namespace {

RECORD(CallSuffix, Record, (std::string, name), (std::string, suffix))

RECORD(ServerList, Record, (std::string, authentication), (std::string, accounts), (std::vector<CallSuffix>, calls))

}

std::string findServers(const QString& source, ClientSetup& setup)
{
    ServerList servers;
    if (!QFileInfo(source).isFile()) {
        // Some players give the link of an invitation, which is a page of the server, or add a slash.
        const bool hasHost = !QUrl(source).host().isEmpty();
        servers.authentication = (hasHost ? source.section('/', 0, 2) : source).toStdString();
        servers.accounts = servers.authentication;
    } else {
        const bool isRead = fromJson(contentOf(source.toStdString()), servers);
        if (!isRead || servers.authentication.empty() || servers.accounts.empty())
            return source.toStdString() + " doesn't name the servers.";
    }
    for (const std::string& address : {servers.authentication, servers.accounts}) {
        const QUrl url(QString::fromStdString(address));
        if (url.host().isEmpty() || !QtHttp::isProtected(url))
            return "\"" + address +
                   "\" isn't a server's address: it has to begin with https://, such as https://your.host.";
    }
    setup.generalProfilePublicAddress = servers.authentication;
    setup.zelcorProfilePublicAddress = servers.accounts;
    // If a name is listed twice, the last suffix wins.
    for (const CallSuffix& call : servers.calls) setup.functionSuffixes[call.name] = call.suffix;
    return {};
}
