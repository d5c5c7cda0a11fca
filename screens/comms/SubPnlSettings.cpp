/*
 * Fills the settings view: a row with a switch for each kind of alert, and a choice of when the
 * small chat opens. A tapped switch writes its flag to the user's data, and a change of
 * Topic::Settings makes the view read the flags back. The chat choice goes to the canvas's
 * settings instead, and a small chat that exists is told at once.
 */
#include "screens/comms/SubPnlSettings.h"

#include "client/Client.h"
#include "client/player/ClientUserData.h"
#include "loc/texts/General.h"
#include "loc/texts/Settings.h"
#include "loc/texts/Tooltips.h"
#include "screens/comms/pnlSmallChat.h"
#include "ui/UICanvasManager.h"

using namespace Loc::General;

void SubPnlSettings::Init()
{
    using enum NotificationStates::Flags;
    Label(root, "txtHeading").setText(key_NotificationAlerts());
    const auto add = [this](const char* name, const std::string& text, NotificationStates::Flags flag) {
        // The reference holds only until the next emplace_back(), which may move the entries. The
        // callback therefore captures the flag and not the alert.
        const AlertSetting& alert = m_alerts.emplace_back(Button(root, name), Toggle(Item(root, name), "tgl"), flag);
        alert.row.setText(text);
        alert.tgl.onToggle([this, flag](bool isOn) { client.user.setNotificationFlag(flag, isOn); });
    };
    add("reports", key_Reports(), reports);
    add("cityChat", key_CityChat(), cityChat);
    add("mail", key_InGameMail(), mail);
    onChange({Topic::Settings}, [this] { UpdateAlertSettingObjects(); });
    UpdateAlertSettingObjects();

    using namespace Loc::Settings;
    Label(root, "txtTitle").setText(key_ChatPopupSetting());
    // In the order of ChatPopupSettingEnum, whose numbers are stored
    m_popup.setOptions({Text(key_OpensWithNewMessages()), Text(key_AlwaysOpen()), Text(key_AlwaysClosed())});
    // popupSetting() turns a stored number without a matching enum value into
    // OpensWithNewMessages, so an option is selected even then.
    m_popup.select(toInt(pnlSmallChat::popupSetting(canvas.settings)));
    m_popup.onChoose([this](int index) {
        // Written before the call below, because UpdateChatPopupSetting() reads the setting from
        // there.
        canvas.settings.writeNumber(pnlSmallChat::kPopupSetting, index);
        if (auto* chat = canvas.find<pnlSmallChat>()) chat->UpdateChatPopupSetting();
    });
}

void SubPnlSettings::UpdateAlertSettingObjects() const
{
    using namespace Loc::Tooltips;
    for (const AlertSetting& alert : m_alerts) {
        const bool isOn = client.user.getNotificationFlag(alert.flag);
        // Only a tap emits the toggled signal, so this refresh doesn't write the flag back.
        alert.tgl.setOn(isOn);
        // The hint says what a tap will do: switch off what is on.
        const auto [title, body] = isOn ? std::pair(key_CommsNotificationsToggleNotificationsOFFTitle(),
                                                    key_CommsNotificationsToggleNotificationsOFFBody())
                                        : std::pair(key_CommsNotificationsToggleNotificationsONTitle(),
                                                    key_CommsNotificationsToggleNotificationsONBody());
        alert.row.setHint(title, body);
    }
}
