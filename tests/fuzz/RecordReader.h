#pragma once

#include <string_view>

// Reads the bytes as records, in every way that the game reads text from outside. Whatever they are, this
// must end without a crash, and what could be read must come back when it is written and read again.
void FuzzRecordReader(std::string_view bytes);
