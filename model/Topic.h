#pragma once

/// Parts of the game's state. Panels listen for changes by topic, and only one deed of a topic is sent at a time.
enum class Topic {
    City,       // the data of the shown city has changed by an update or a deed
    CityShown,  // the player has entered or left a city
    Balances,   // coins and points
    Research,
    Legions,
    Explorers,
    Cities,  // the cities that the player lives in
    Empire,  // owners of places
    Cards,
    Reports,
    Mail,
    Chat,
    Alliance,
    Politics,  // votes and glory of the shown city
    Senate,
    Quests,
    Tutorial,
    Settings,
    Account,  // login, aurei and card points
    Worlds,   // the list to choose from
    Loading,  // progress of entering the game
    Count
};
