#!/bin/sh
# look.sh OUT.png COLUMNS SHEET [PATTERN]: a contact sheet of one folder
here=$(dirname "$0")
tool=/tmp/icon-sheet
[ "$tool" -nt "$here/sheet.cpp" ] || g++ -O1 -std=c++20 -fPIC -I"$here/../.." "$here/sheet.cpp" -o "$tool" $(pkg-config --cflags --libs Qt6Svg Qt6Gui) || exit
find "$here/../../assets/icons/$3" -name "${4:-*}.svg" | sort -V | xargs -d '\n' $tool "$1" "$2" 2>/dev/null
