#pragma once

class Shard;

/// Where people have lived for long they have chosen a leader, and he his deputies.
void formCouncil(Shard& city);
