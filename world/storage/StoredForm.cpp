#include "world/storage/StoredForm.h"

namespace {

RECORD(StoredForm, Record, (int32_t, form))

}

std::string storedText(const RecordInfo& info, const void* record)
{
    std::string text;
    writeRecord(info, record, text);
    const std::string remainingText = text == "{}" ? "}" : "," + text.substr(1);  // without the opening brace
    return R"({"form":)" + std::to_string(kStoredForm) + remainingText;
}

bool readStored(std::string_view text, const RecordInfo& info, void* record)
{
    // The form's version is the first member, so only that is parsed here. Texts of the first worlds lack it.
    StoredForm stored;
    const std::string_view firstMember = text.substr(0, text.find_first_of(",}"));
    if (text.starts_with(R"({"form":)") && !fromJson(std::string(firstMember) + "}", stored)) return false;
    return stored.form <= kStoredForm && readRecord(text, info, record);
}
