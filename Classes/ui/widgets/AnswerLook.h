#pragma once

#include "ui/widgets/TextureValue.h"

/// The looks of buttons that answer a question: a bright one to go on, a quiet one to leave or cancel. Both come plain, small, big, bigger,
/// biggest and long, as in ButtonLook.
namespace AnswerLook {

constexpr int GoOn = ButtonLook::Green;
constexpr int Leave = 401;

}  // namespace AnswerLook
