import QtQuick

// A centred text on as many lines as it needs.
Paragraph { horizontalAlignment: Text.AlignHCenter }
