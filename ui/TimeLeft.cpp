#include "ui/TimeLeft.h"

#include "ui/RecordValues.h"

namespace ui {

void TimeLeft::setUntil(DateTime moment) const { set("until", milliseconds(moment)); }

void TimeLeft::setForm(const TimeStyle& style) const { set("form", valuesOf(style)); }

}
