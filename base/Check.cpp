/*
 * Turns a failed condition into one logged error per place, however often it recurs.
 */
#include "base/Check.h"

#include "base/Log.h"

#include <string>

bool reportBrokenCheck(const char* condition, const char* file, int line)
{
    logOnce(LogLevel::Error, std::string(file) + ":" + std::to_string(line) + ": broken assumption: " + condition);
    return false;
}
