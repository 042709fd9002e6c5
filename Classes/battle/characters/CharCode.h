#pragma once

#include <cstdint>

/// Four letters as one number, the first in the highest byte.
constexpr std::int32_t fourLetters(const char (&letters)[5]) { return letters[0] << 24 | letters[1] << 16 | letters[2] << 8 | letters[3]; }

/// A character's action, or the state of its figure.
enum class CharCode : std::int32_t {
    Null = fourLetters("null"),
    Init = fourLetters("init"),
    Idle = fourLetters("idle"),
    Home = fourLetters("home"),
    Run = fourLetters("run0"),
    Stop = fourLetters("stop"),
    Spawn = fourLetters("spwn"),
    Attack = fourLetters("atk0"),
    Skill = fourLetters("skil"),
    Hit = fourLetters("hit0"),
    Heal = fourLetters("heal"),
    HpDrain = fourLetters("hpdr"),
    Death = fourLetters("deth"),
    Regen = fourLetters("rgen"),
    SpawnHoly = fourLetters("shly"),
    SpawnHolyEnd = fourLetters("snhy"),
    PlayHoly = fourLetters("phly"),
    PlayHolyEnd = fourLetters("pnhy"),
    Shield = fourLetters("shld"),
    ShieldEnd = fourLetters("nshd"),
    Tombstone = fourLetters("tomb"),
    Smoke = fourLetters("smok"),

    // Triggers of the motion's state machine, besides Init.
    Quit = fourLetters("quit"),
    Back = fourLetters("back"),
};
