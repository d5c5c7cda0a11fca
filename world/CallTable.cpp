#include "world/CallTable.h"

#include "base/Find.h"
#include "model/records/Envelope.h"
#include "model/rules/GameSettings.h"

#include <QByteArray>

namespace {

constexpr size_t kLongestText = 4 * GameSettings::MAX_MAIL_BODY_LENGTH;  // bytes: up to four a character
constexpr size_t kLongestList = 1000;  // entries: a long battle has some hundred orders

/// Returns the call's name, without the suffix of "name#suffix". Clients add one for servers that require it.
std::string functionNameOf(const PostParams& envelope)
{
    return envelope.functionName.substr(0, envelope.functionName.find('#'));
}

bool isShortEnough(const TypeInfo& type, const void* value)
{
    using enum TypeInfo::Form;
    if (type.form == Text) return static_cast<const std::string*>(value)->size() <= kLongestText;
    if (type.form == Bytes) return static_cast<const ::Bytes*>(value)->size() <= kLongestText;
    if (type.form == Record) return CallTable::hasAcceptedLength(*type.record, value);
    if (type.form != List && type.form != Optional) return true;
    const size_t size = type.size(value);
    if (size > kLongestList) return false;
    for (size_t i = 0; i < size; ++i)
        if (!isShortEnough(*type.element, type.at(value, i))) return false;
    return true;
}

}

bool CallTable::hasAcceptedLength(const RecordInfo& info, const void* request)
{
    for (const MemberInfo* member = info.members; member->type; ++member)
        if (!isShortEnough(*member->type, static_cast<const char*>(request) + member->offset)) return false;
    return !info.base || hasAcceptedLength(*info.base, request);
}

std::string CallTable::nameOf(std::string_view body) const
{
    PostParams envelope;
    if (!fromJson(body, envelope)) return "an unreadable call";
    const std::string name = functionNameOf(envelope);
    return findIn(m_answers, name) ? name : "an unknown call";
}

bool CallTable::isSentByIdleClients(std::string_view name)
{
    // "reportcategordread" is spelt so in the calls, too.
    constexpr std::string_view kOthers[] = {"questaction", "setnotificationstate",    "reportcategordread",
                                            "legionnames", "tributehall_refreshinfo", "senateaction"};
    return isQuestion(name) || name.starts_with("refresh") || contains(kOthers, name);
}

CallTable::Result CallTable::answer(std::string_view body) const
{
    PostParams envelope;
    if (!fromJson(body, envelope)) return {"xerror:0:unreadable request"};  // a refusal without a record: code and text

    if (const auto* answer = findIn(m_answers, functionNameOf(envelope)))
        return (*answer)(QByteArray::fromPercentEncoding(QByteArray::fromStdString(envelope.json)).toStdString(),
                         envelope.unique);
    return {refuse(body, ErrorCodes::ERROR_CODE_FEATURE_UNAVAILABLE)};
}

std::string CallTable::refuse(std::string_view body, ErrorCodes code)
{
    PostParams envelope;
    CommonReturnData reply;
    setError(reply, code);
    if (fromJson(body, envelope)) reply.unique = envelope.unique;
    return toJson(reply);
}
