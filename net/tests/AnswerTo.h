#pragma once

#include "engine/tests/WaitFor.h"
#include "net/QtHttp.h"

/// Sends a request and waits for the answer.
inline HttpAnswer answerTo(QtHttp& http, HttpRequest request)
{
    std::optional<HttpAnswer> answer;
    http.send(std::move(request), [&](HttpAnswer received) { answer = std::move(received); });
    waitFor([&] { return answer.has_value(); });
    return answer.value_or(HttpAnswer{-1, {}, "no answer"});
}
