#include "client/ClientPart.h"

#include "model/records/CommonReturnData.h"
#include "model/rules/ErrorCodes.h"

bool ClientPart::isAnswerLost(const CommonReturnData& reply)
{
    const auto code = ErrorCodes(reply.ErrorCode);
    // All other errors are answers from the server.
    const bool hasCallFailed =
        isBetween(code, ErrorCodes::ERROR_CODE_CLIENT_CONNECTION_FAILED, ErrorCodes::ERROR_CODE_MISMATCHED_UNIQUES);
    return !reply.Success && hasCallFailed;
}
