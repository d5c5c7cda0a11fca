#pragma once

#include "client/ClientEnums.h"

#include <cstdint>
#include <functional>

class Notices;

/// What a tap on the city's map means just now: nothing special, a building follows the pointer, a legion looks for its
/// way. The map does the visible part; panels that cover the map hold the action until the last of them is closed.
class InterfaceAction {
public:
    explicit InterfaceAction(Notices& notices) : m_notices(notices) {}

    ClientDefinitions InterfaceGameAction() const { return m_action; }
    /// The building type being placed, the building or the legion's entity being moved; -1 for a road.
    int InterfaceGameActionData() const { return m_data; }
    /// The stored building that a placement uses up; -1 none. Every change of action forgets it: set it afterwards.
    int64_t InterfaceGameActionTransientID = -1;

    bool is(ClientDefinitions action) const { return m_action == action; }
    bool isPlacing() const;

    /// Leaves the old action in any case. Beneath a panel that covers the map None has to wait for mapIsFree().
    void setInterfaceGameAction(ClientDefinitions action, int data = 0);
    /// The last panel that covered the map has closed.
    void mapIsFree();

    /// The map's part: takes away what belongs to an action, and puts up what belongs to the next. A legion that can't
    /// march now answers false, and the action ends at once.
    std::function<void(ClientDefinitions old)> leave = [](ClientDefinitions) {};
    std::function<bool(ClientDefinitions action, int data)> enter = [](ClientDefinitions, int) { return true; };
    /// Whether a panel still covers the map.
    std::function<bool()> isMapCovered = [] { return false; };

private:
    Notices& m_notices;
    ClientDefinitions m_action = ClientDefinitions::ClientAction_None;
    int m_data = 0;
    bool m_hasEnded = false;  // beneath a panel: None is still to come
};
