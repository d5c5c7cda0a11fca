import QtQuick
import Rome

// A centred text on as many lines as it needs.
Paragraph { horizontalAlignment: Text.AlignHCenter }
