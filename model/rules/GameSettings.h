#pragma once

#include <cstdint>
#include <string_view>

enum class Cards : int32_t;

/// The constants that client and server share. Settings that each world chooses are in GameSettingsDataCore.
namespace GameSettings {

// Simulation periods
constexpr int64_t fullSimCyclePeriod = 10'000;  // ms: one cycle
constexpr int kCyclesPerHour = 3'600'000 / fullSimCyclePeriod;
/// Returns the game time of a city's update in milliseconds.
constexpr int64_t tickOfUpdate(int64_t updateID) { return updateID * fullSimCyclePeriod; }
constexpr int64_t snapPeriod = 20;    // cycles from one snapshot of a city to the next
constexpr int64_t basePeriod = 8640;  // the same for its base images: a day

// Economy
constexpr int FORT_PLANS_MIN_COST = 100;  // fort points
constexpr int BASE_BUILD_TEAMS = 2;       // without a card for more
constexpr int MAX_HOUSES_PER_NORMAL_CITY = 10;
constexpr int IMPORT_EXPORT_MAX_MAP_DISTANCE = 2616;                        // map units
constexpr int64_t IMPORT_EXPORT_DURATION_IN_MS_MAX_DISTANCE = 172'800'000;  // ms for that distance
constexpr int StartingCoins = 500;
constexpr int StartingStone = 150;
constexpr int StartingWood = 20;
constexpr int64_t prestigeMultiplier = 10'000;      // stored points per displayed point
constexpr int senatePointMultiplier = 10'000;       // stored points per displayed point
constexpr int forumTaxFixedPointMultiplier = 1000;  // stored tax per coin
constexpr int BUILDING_VAULT_COST = 5;              // command points
constexpr int ROAD_DELETE_COST = 1;                 // command points for each tile
constexpr int ROAD_MOVE_COST = 1;                   // command points
constexpr int ROAD_MAX_BATCH = 60;                  // tiles in one order
constexpr int MAX_PRODUCTION_BUILDING_LEVEL = 50;
constexpr int UPGRADE_CANCEL_RETURN_PERCENT = 100;
constexpr int MOVE_BUILDING_MAX_COST = 5;         // command points
constexpr int RELOCATION_FUND_CAP = 3'000'000;    // coins
constexpr double WHARF_DELIVERY_TIME = 60'000.0;  // ms that goods from a town are on their way
constexpr int DOUBLE_DOCK_UPGRADE_RANK = 40;      // from this rank on a dock has two berths

// Player points
constexpr double CommandPointsDefaultCap = 100.0;  // at rank 1
constexpr double CommandPointsCapIncreasePerRank = 2.0;
constexpr double CommandPointsIncreasePerRank = 25.0;  // granted with each new rank
constexpr double CommandPointsDefaultRate = 1.0 / 60;  // per second
constexpr double CommandPointsStartingPoints = 100.0;
constexpr double CommandPointsBonusCap = 125.0;  // with more than that, the daily bonus is refused
constexpr double TacticalPointsDefaultCap = 20.0;
constexpr double TacticalPointsIncreasePerRank = 4.0;   // granted with each new rank
constexpr double TacticalPointsDefaultRate = 1.0 / 90;  // per second
constexpr double TacticalPointsStartingPoints = 20.0;
constexpr double TacticalPointsOverfillCap = 10.0;  // points above the cap that prizes can add
constexpr int ResearchPointsStartingPoints = 5;
constexpr int RESEARCH_POINTS_PER_RANK = 3;
constexpr int RESEARCH_POINTS_PER_HIGH_RANK = 2;
constexpr int RESEARCH_POINTS_HIGH_RANK_THRESHOLD = 100;  // high ranks begin above it
constexpr int RESEARCH_POINTS_PER_HIGHER_RANK = 1;
constexpr int RESEARCH_POINTS_HIGHER_RANK_THRESHOLD = 200;
constexpr int COIN_PER_RANK_BASE = 100;
constexpr int COIN_PER_RANK_MULITPLIER = 10;
constexpr int MAXIMUM_RANK = 25'000;

// Barbarians nearby, and what clearing land costs and yields
constexpr int BARB_ACTIVE_RANGE = 5;                 // tiles; a new building within it wakes the barbarians
constexpr int BARB_ACTIVE_RANGE_RESOURCE_SHARD = 7;  // the same in towns
constexpr int SCRUB_COLLECTION_CP_COST = 3;
constexpr int SCRUB_COLLECTION_WOOD_LEVEL = 10;  // units gained by clearing a tile
constexpr int SCRUB_COLLECTION_STONE_LEVEL = 1;
constexpr int RUIN_COLLECTION_CP_COST = 5;
constexpr int RUIN_COLLECTION_WOOD_LEVEL = 10;
constexpr int RUIN_COLLECTION_STONE_LEVEL = 5;
constexpr int OWN_PRIMARY_RESOURCE_CP_COST = 1;  // for fetching goods from the player's workshops
constexpr int OTHER_PRIMARY_RESOURCE_CP_BASE_COST = 10;

// Tiles of towns
constexpr int RESOURCE_SHARD_STONE_CIRCLE_LOCATION_X = 147;
constexpr int RESOURCE_SHARD_STONE_CIRCLE_LOCATION_Y = 18;
constexpr int RESOURCE_SHARD_ENTRY_POINT_X = 15;
constexpr int RESOURCE_SHARD_ENTRY_POINT_Y = 156;
constexpr int RESOURCE_SHARD_OUTPOST_ENTRY_POINT_X = 145;
constexpr int RESOURCE_SHARD_OUTPOST_ENTRY_POINT_Y = 141;
constexpr int RESOURCE_SHARD_BARB_ENTRY_POINT_X = 145;
constexpr int RESOURCE_SHARD_BARB_ENTRY_POINT_Y = 26;

// Legions
constexpr int LEGION_MOVE_BASE_TIME = 30;  // seconds added to the duration of a march

// Text limits
constexpr int MAX_GROUP_MAIL_RECIPIENTS = 32;
constexpr int MAX_MAIL_TITLE_LENGTH = 75;            // characters
constexpr int MAX_MAIL_BODY_LENGTH = 1000;           // characters
constexpr int MAX_CHAT_LENGTH = 250;                 // characters
constexpr int MAX_ALLIANCE_NAME_LENGTH = 30;         // characters
constexpr int MAX_USERNAME_LENGTH = 25;              // characters
constexpr int MIN_USERNAME_SEARCH_LENGTH = 3;        // characters
constexpr int MAX_EMAIL_LENGTH = 254;                // characters
constexpr int MAX_PASSWORD_LENGTH = 32;              // characters
constexpr int MIN_USERNAMEEMAILPASSWORD_LENGTH = 4;  // characters
constexpr int MIN_OFFERCODE_LENGTH = 4;              // characters

// Politics
constexpr int HOUSE_AUTO_ACCEPT_APPLICATIONS_PERIOD_DAYS = 5;
constexpr int64_t CITY_VOTE_MIN_RANK = 20;
constexpr int CITY_VOTE_CAP = 1500;                   // votes that a citizen can receive
constexpr int CITY_VOTE_DECAY = 10;                   // percent of a citizen's votes that expire each day
constexpr int NUM_MAX_DEPUTIES = 3;                   // of a city's leader
constexpr int NUM_COUNCILERS = 1 + NUM_MAX_DEPUTIES;  // a city's leader and the deputies
constexpr int EVICTIONBLOCK_DURATION_HOURS = 168;     // until the player may return
constexpr int EVICTION_INACTIVITY_DAYS = 1;           // from the decision to the eviction of an inactive citizen
constexpr int EVICTION_KICK_DAYS = 7;                 // from the decision to the eviction of an unwanted one
constexpr int CITY_INACTIVITY_DAYS_LOW_RANK = 10;     // without a visit, until a citizen counts as inactive
constexpr int CITY_INACTIVITY_DAYS = 14;              // the same for higher ranks
constexpr int CITY_INACTIVITY_LOW_RANK_CUTOFF = 100;  // the first of the higher ranks
constexpr int EVICTION_NEEDS_NUM_OFFICERS = 3;
constexpr int CHANGE_HOUSE_TIMER_HOURS = 168;  // between two changes

// Imperial points and barbarian towns
constexpr int IP_DECAY_PERIOD_INHOURS = 12;
constexpr int BARB_TOWN_CAPTURE_PROTECTION_TIME_IN_SEC = 3600;
constexpr int64_t CITY_WATCH_REUSE_TIME = 86'400'000;  // ms

// Reports
constexpr int REPORTS_DAYS_TO_KEEP = 30;

// Tutorial
constexpr Cards Tutorial_BuildCompleteCard{1330};  // Building_Complete_Time_Minor_Level_1

// Glory and leaderboards
constexpr int GLORY_DONATION_COOLDOWN_MINUTES = 60;
constexpr int GLORY_MIN_DONATION_PERCENTAGE = 10;
constexpr int GLORY_MAX_DONATION_PERCENTAGE = 100;
constexpr int LEADERBOARD_FULL_DURATION_IN_MINUTES = 60;  // between two updates

// Relocation and feed-in
constexpr int RELOCATION_MOVE_WAIT_IN_DAYS = 7;                  // texts say "seven days"
constexpr int RELOCATION_MOVE_PROVINCE_LEVEL_1_MAX_LEVEL = 100;  // highest rank that a player can reach in the homeland
constexpr int RELOCATION_MOVE_PROVINCE_LEVEL_1_MAX_LEVEL_SPECIAL = 10'000;  // the same in the old worlds
constexpr int MAX_RANK_FOR_FEEDIN = 15;

// City attacks
constexpr int PVP_DEFEAT_RESET_TIME_HOURS = 24;  // how long a defeat raises the price of the next attack

// Invasions
constexpr int INVASION_SPAWNER_InvasionInitialMoveDuration = 21'600;  // seconds
constexpr int INVASION_SPAWNER_InvasionPauseDuration = 3600;          // seconds
constexpr int STRONGHOLD_2_InvasionMoveDuration = 3600;               // seconds
constexpr int INVASIONS_HOLDING_TIME = 86'400;  // seconds that an invasion stays at a village after its attack
constexpr int STRONGHOLD_NUMBER_OF_STONE_CIRCLES = 25;
constexpr int64_t STRONGHOLD_RESPAWN_TIMER = 604'800'000;  // ms

// Sacred spaces
constexpr int SACRED_SPACES_KICK_TIMER_HOURS_MAINLAND = 12;  // how long a legion may stay
constexpr int SACRED_SPACES_KICK_TIMER_HOURS_INNER = 18;
constexpr int SACRED_SPACES_REENTRY_PERIOD_HOURS = 4;
constexpr int SACRED_SPACES_RESPAWN_TIMER_HOMELAND_HOURS = 10;
constexpr int SACRED_SPACES_RESPAWN_TIMER_MINIMUM_HOURS = 6;

// Unused part of the agreed interface:

// Build
inline constexpr std::string_view VERSION = "LIVE";
constexpr bool CITY_LEADER_NEW_RULES = true;
constexpr bool PRESTIGE_COLLECT_ALL = true;

// Simulation periods
constexpr int64_t baseArmyPeriod = 17'279;
constexpr int64_t fullSimCyclePeriodUser = 11'000;  // ms
constexpr int64_t SimPeriodPerShard = 50;

// Speeds and delays
constexpr int SPEED_BASE = 10'000;
constexpr int SPEED_LEGION = 1000;
constexpr int SPEED_TRADE_CART = 1000;
constexpr int SPEED_DOCK_SHIP = 1000;
constexpr int GAME_DELAY_BARB_WAIT_FOR_TASK = 1000;  // ms
constexpr int GAME_DELAY_TROOP_ON_MAP = 1000;        // ms
constexpr int GAME_DELAY_DYING = 5000;               // ms
constexpr int RETRYONFAILDELAY = 10'000;             // ms
constexpr int GAME_DELAY_BARB_MOVE_DELAY_TICKS = 90;
constexpr int GAME_DELAY_BARB_ATTACK_DELAY = 10'000;       // ms
constexpr int BARB_FORT_INITIAL_ATTACK_DELAY = 3'600'000;  // ms
constexpr int BARB_FORT_ATTACK_DELAY = 21'600'000;         // ms
constexpr int BARB_LEGION_FORT_ATTACK_DELAY = 3'600'000;   // ms

// Economy
constexpr double houseComsumptionModifier = 1.0;
constexpr int buildingProductionModifier = 1;

// Player points
constexpr double ImperialPointsDefaultCap = 0.0;
constexpr double ImperialPointsStartingPoints = 0.0;

// Map, collection and presence
constexpr int NEW_PLAYER_CLEAR_ZONE = 5;
constexpr int DEFAULT_BARB_PRESENCE = 1;
constexpr int DEFAULT_LION_PRESENCE = 2;
constexpr int DEFAULT_DOCKS_PRESENCE = 3;
constexpr int numberOfScrubRegrowTriesPerTick = 333;
constexpr int numberOfScrubSpreadTriesPerTick = 100;

// Resource shards
constexpr int RESOURCE_SHARD_BARB_WAIT_TIME = 14'400'000;      // ms
constexpr int RESOURCE_SHARD_BARB_WAIT_TIME_MIN = 10'800'000;  // ms
constexpr int RESOURCE_SHARD_BARB_WAIT_TIME_RAND = 7'200'000;  // ms

// Legions and settlements
constexpr int LEGION_ROUTE_TIME_ENEMY_MULTIPLIER = 1;
constexpr double LEGION_ROUTE_TIME_MOVE_SPEED_MULTIPLIER = 4.0;
constexpr double LEGION_ROUTE_TIME_MOVE_SPEED_MULTIPLIER_EPOCH4 = 2.0;
constexpr int SETTLEMENTS_RESTOCK_IN_HOURS_BASE = 4;
constexpr int SETTLEMENTS_RESTOCK_IN_HOURS_RANDOM = 6;

// Text limits
constexpr int MAX_OFFERCODE_LENGTH = 19;  // characters

// Politics
constexpr int64_t VOTES_DECREMENT_PERIOD = 86'400'000;  // ms
constexpr int EXILE_DURATION_HOURS = 168;

// Imperial points and barbarian towns
constexpr int MIN_BARB_TOWN_IP_COST = 1;
constexpr int MIN_IP_DECAY = 10;

// Tutorial
constexpr Cards Tutorial_ResearchCompleteCard{1270};  // Research_Completion_Time_Boost_Minor_Level_1
constexpr int numTutorialHouseUpgrades = 3;
constexpr int Tutorial_Well2_Prize_Water_level = 40;
constexpr int Tutorial_Fishfarm2_Prize_Wood_level = 40;

// Glory and leaderboards
constexpr int GLORY_CYCLE_IN_SECONDS = 86'400;
constexpr int GLORY_DONATION_THRESHOLD = 1;
constexpr int LEADERBOARD_TOTAL_NUM_LEADERBOARDS = 2;

// Relocation and feed-in
constexpr int RELOCATION_MOVE_WAIT_IN_MINUTES = 10'080;

// Shard file kinds
constexpr int REFRESH_FILE = 1;
constexpr int FULL_FILE = 2;
constexpr int DELTA_FILE = 3;

// City attacks
constexpr int CITY_CLAIMS_DURATION_IN_SECONDS = 15;
constexpr int CITYATTACK_RAZE_NUM_BUIDINGS = 20;

// Invasions
constexpr int INVASION_SPAWNER_Spawner_Randomness = 0;
constexpr int INVASION_SPAWNER_Army_Randomness = 50;
constexpr int INVASION_SPAWNER_Indicator_On_Period = 336;    // seconds
constexpr int INVASION_SPAWNER_Indicator_Off_Period = 336;   // seconds
constexpr int INVASION_SPAWNER_Spawner_On_Period = 300;      // seconds
constexpr int INVASION_SPAWNER_Spawner_Off_Period = 300;     // seconds
constexpr int INVASION_SPAWNER_Army_Spawner_Period = 60;     // seconds
constexpr int INVASION_SPAWNER_InvasionMoveDuration = 3600;  // seconds
constexpr int INVASION_SPAWNER_InvasionArmySplit = 25;
constexpr int INVASION_SPAWNER_InvasionArmyDepletionRate = 1;
constexpr int STRONGHOLD_3_InvasionMoveDuration = 3600;   // seconds
constexpr int STRONGHOLD_4_InvasionMoveDuration = 3600;   // seconds
constexpr int STRONGHOLD_2_InvasionPauseDuration = 3600;  // seconds
constexpr int STRONGHOLD_3_InvasionPauseDuration = 3600;  // seconds
constexpr int STRONGHOLD_4_InvasionPauseDuration = 3600;  // seconds
constexpr int STRONGHOLD_2_InvasionArmySplit = 15;
constexpr int STRONGHOLD_3_InvasionArmySplit = 25;
constexpr int STRONGHOLD_4_InvasionArmySplit = 25;
constexpr int STRONGHOLD_2_InvasionArmyDepletionRate = 1;
constexpr int STRONGHOLD_3_InvasionArmyDepletionRate = 1;
constexpr int STRONGHOLD_4_InvasionArmyDepletionRate = 1;
constexpr int INVASIONS_GENERAL_REATTACK_TIMER_BLOCK = 3600;  // seconds
constexpr int INVASIONS_SIT_ON_SACRED_SPACES_TIME_HOURS = 12;

// Sacred spaces
constexpr int SACRED_SPACES_RESPAWN_TIMER_INNER_HOURS = 10;

}
