#pragma once

#include <string>

/// Thai is written without blanks: this puts an unseen one (U+200B) between its words, where lines may end.
std::string markThaiWords(const std::string& text);
