#pragma once

#include <string>

/// Thai is written without spaces. This puts a zero-width space (U+200B) between words, where lines may break.
std::string markThaiWords(const std::string& text);
