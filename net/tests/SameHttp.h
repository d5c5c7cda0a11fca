#pragma once

#include "base/Find.h"
#include "net/Http.h"

/// Gives the same answer to every request, immediately.
struct SameHttp : Http {
    HttpRequest last;
    HttpAnswer answer;
    int numRequests = 0;
    void send(HttpRequest request, Then then) override
    {
        ++numRequests;
        last = std::move(request);
        then(answer);
    }
    /// Returns "-" if the last request didn't have this header.
    std::string header(std::string_view name) const
    {
        const auto* header = findIn(last.headers, name, &std::pair<std::string, std::string>::first);
        return header ? header->second : "-";
    }
};
