#pragma once

#include "foundation/FloatsInteger.h"

/// Receives the total damage dealt to the world boss.
class ScoreListener {
public:
    virtual void addScore(const FloatsInteger& total) = 0;

protected:
    ~ScoreListener() = default;
};
