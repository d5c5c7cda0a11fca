/*
 * Switches between actions in a fixed order: leave the old one, store the new one, enter it, then
 * notify once, even if entering fails.
 */
#include "client/city/InterfaceAction.h"

#include "client/Notices.h"

using enum ClientDefinitions;

bool InterfaceAction::isPlacing() const
{
    return m_action == ClientAction_PlaceBuilding || m_action == ClientAction_MoveBuilding ||
           m_action == ClientAction_HouseUpgradeMoveBuilding;
}

void InterfaceAction::setInterfaceGameAction(ClientDefinitions action, int data)
{
    InterfaceGameActionTransientID = -1;
    leave(m_action);
    // The old action stays in m_action while a panel covers the map, so mapIsFree() makes leave()
    // run for it a second time.
    m_hasEnded = action == ClientAction_None && isMapCovered();
    if (m_hasEnded) return;

    m_action = action;
    m_data = data;
    if (action != ClientAction_None && !enter(action, data)) {
        m_action = ClientAction_None;
        m_data = 0;
    }
    m_notices.changed(Topic::InterfaceAction);
}

void InterfaceAction::mapIsFree()
{
    if (m_hasEnded) setInterfaceGameAction(ClientAction_None);
}
