#include "client/ClientPart.h"

#include "model/records/CommonReturnData.h"
#include "model/rules/ErrorCodes.h"

bool ClientPart::isAnswerLost(const CommonReturnData& reply)
{
    const auto code = static_cast<ErrorCodes>(reply.ErrorCode);
    // All codes from the first to the second tell that the call failed, not that the rules refused it.
    return !reply.Success && code >= ErrorCodes::ERROR_CODE_CLIENT_CONNECTION_FAILED &&
           code <= ErrorCodes::ERROR_CODE_RPC_CALL_FAIL;
}
