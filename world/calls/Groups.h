#pragma once

class CallTable;
class World;

// Registers the remote calls, in a file of this folder for each topic. A deed that only changes a city's map needs a
// single line there.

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
