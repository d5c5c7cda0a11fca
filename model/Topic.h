#pragma once

/// Parts of the game's state. Panels listen for changes by topic, and only one deed of a topic is sent at a time.
enum class Topic {
    City,       // the city's image: an update, or a deed written into it
    CityShown,  // another city, or none
    Balances,   // coins and points
    Research,
    Legions,
    Explorers,
    Cities,  // the player's own
    Empire,  // owners of places
    Cards,
    Reports,
    Mail,
    Chat,
    Alliance,
    Politics,
    Senate,
    Quests,
    Tutorial,
    Settings,
    Account,  // login, aurei and card points
    Worlds,   // the list to choose from
    Loading,  // progress of entering the game
    Count
};
