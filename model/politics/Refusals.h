#pragma once

#include "model/politics/Alliances.h"

/// Whoever has applied hears that he, or his alliance, isn't taken in.
void refuse(Alliances& alliances, const Alliance& alliance, int64_t userID);
void refuse(Alliances& alliances, Alliance& applicant);
