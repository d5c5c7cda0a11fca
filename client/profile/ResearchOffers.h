#pragma once

#include "base/Record.h"

#include <string>
#include <vector>

class ClientUserData;
class Deeds;
class PlayerResearch;

// clang-format off

/// A row of the research panel: what the scholars could turn to next.
RECORD(ResearchOffer, Record,
    (int32_t, id),         // of Researches
    (std::string, name),
    (std::string, sprite),
    (std::string, level),
    (std::string, time),
    (std::string, reason)) // why not now; empty = a tap starts it

// clang-format on

std::vector<ResearchOffer> researchOffers(const ClientUserData& user, const PlayerResearch& research, Deeds& deeds);
