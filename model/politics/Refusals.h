#pragma once

#include "model/politics/Alliances.h"

/// Reject an application to an alliance, or of an alliance to a house, and report it to the applicant.
void refuse(Alliances& alliances, const Alliance& alliance, int64_t userID);
void refuse(Alliances& alliances, Alliance& applicant);
