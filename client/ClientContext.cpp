#include "client/ClientContext.h"

#include "loc/LocalizationManager.h"

ClientContext::ClientContext(Http& http, const Clock& clock, const ClientSetup& setup)
    : http(http), clock(clock), settings(setup.settings ? *setup.settings : m_forgottenSettings),
      credentials(setup.credentials ? *setup.credentials : m_forgottenCredentials), resources(setup.resources), serverClock(clock),
      calls(http, clock),
      accounts(http, calls.accountToken)
{
    accounts.generalProfilePublicAddress = setup.generalProfilePublicAddress;
    accounts.zelcorProfilePublicAddress = setup.zelcorProfilePublicAddress;
    accounts.deviceIdent = setup.deviceIdent;
    accounts.clientVersion = setup.clientVersion;
    accounts.platform = setup.platform;
    accounts.language = setup.language;
    accounts.translate = [](std::string_view key) { return LocalizationManager::GetTranslation(key); };
}

void ClientContext::setLoadingMessage(std::string text)
{
    m_loadingMessage = std::move(text);
    notices.changed(Topic::Loading);
}
