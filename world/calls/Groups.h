#pragma once

class CallTable;
class World;

// Each function registers the remote calls of one topic and has a file of its own in this folder. A deed that only
// changes a city's map needs a single line in such a function.

void addSessionCalls(CallTable& calls, World& world);
void addHomeCalls(CallTable& calls, World& world);
void addBuildingCalls(CallTable& calls, World& world);
void addTradeCalls(CallTable& calls, World& world);
void addResearchCalls(CallTable& calls, World& world);
void addLegionCalls(CallTable& calls, World& world);
void addFortCalls(CallTable& calls, World& world);
void addBattleCalls(CallTable& calls, World& world);
void addReportCalls(CallTable& calls, World& world);
void addTerritoryCalls(CallTable& calls, World& world);
void addAllianceCalls(CallTable& calls, World& world);
void addCouncilCalls(CallTable& calls, World& world);
void addSenateCalls(CallTable& calls, World& world);
void addMessageCalls(CallTable& calls, World& world);
void addCardCalls(CallTable& calls, World& world);
void addQuestCalls(CallTable& calls, World& world);
