/*
 * Takes the version's text from the macro VERSION, which the build must define.
 */
#include "base/Version.h"

const char* const kVersion = VERSION;
