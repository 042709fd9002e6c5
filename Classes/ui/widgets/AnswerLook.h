#pragma once

#include "ui/widgets/TextureValue.h"

/// One colour goes on, a quiet one leaves or calls off. Both come plain, small, big, bigger, biggest and long, as ButtonLook says.
namespace AnswerLook {

constexpr int GoOn = ButtonLook::Green;
constexpr int Leave = 401;

}  // namespace AnswerLook
