#include "client/ClientContext.h"

#include "base/Clock.h"
#include "base/Credentials.h"
#include "base/Settings.h"
#include "client/AwakeClock.h"
#include "client/Notices.h"
#include "client/world/ServerClock.h"
#include "loc/LocalizationManager.h"
#include "loc/Refusals.h"
#include "loc/texts/LoadingMessages.h"
#include "model/records/AccountReplies.h"
#include "net/AccountLine.h"
#include "net/Networking.h"

struct ClientContext::Parts {
    Parts(Http& http, const Clock& machineClock)
        : clock(machineClock),
          serverClock(clock),
          calls(http, clock),
          accounts(http, clock, calls.accountToken)
    {
    }

    MemorySettings settings;        // used if ClientSetup has none
    MemoryCredentials credentials;  // the same
    AwakeClock clock;
    ServerClock serverClock;
    Notices notices;
    Networking calls;
    AccountLine accounts;
};

ClientContext::ClientContext(Http& http, const Clock& clock, const ClientSetup& setup)
    : m_parts(std::make_unique<Parts>(http, clock)),
      http(http),
      clock(m_parts->clock),
      settings(setup.settings ? *setup.settings : m_parts->settings),
      credentials(setup.credentials ? *setup.credentials : m_parts->credentials),
      resources(setup.resources),
      serverClock(m_parts->serverClock),
      notices(m_parts->notices),
      calls(m_parts->calls),
      accounts(m_parts->accounts)
{
    accounts.generalProfilePublicAddress = setup.generalProfilePublicAddress;
    accounts.zelcorProfilePublicAddress = setup.zelcorProfilePublicAddress;
    calls.functionSuffixes = setup.functionSuffixes;
    accounts.deviceIdent = setup.deviceIdent;
    accounts.clientVersion = setup.clientVersion;
    accounts.platform = setup.platform;
    accounts.language = LocalizationManager::CurrentLanguageCode;
    accounts.onPreparing = [this] { setLoadingMessage(Loc::LoadingMessages::key_CityWakesUp()); };
    accounts.translate = [](std::string_view key) { return LocalizationManager::GetTranslation(key); };
}

ClientContext::~ClientContext() = default;

void ClientContext::showIfFailed(const ProfileResponse& answer) const
{
    if (answer.success) return;
    // A refusal may lack a code, and with kAccepted its text would be shown as a mere note.
    const auto code = answer.error_code ? ErrorCodes(answer.error_code) : ErrorCodes::ERROR_CODE_GENERIC_UNKNOWN_ERROR;
    showError(code, explainWithoutCode(answer));
}

void ClientContext::setLoadingMessage(std::string text)
{
    m_loadingMessage = std::move(text);
    notices.changed(Topic::Loading);
}
