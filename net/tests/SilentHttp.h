#pragma once

#include "net/Http.h"

/// A server that never answers.
struct SilentHttp : Http {
    void send(HttpRequest, Then) override {}
};
