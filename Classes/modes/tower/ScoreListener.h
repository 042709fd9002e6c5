#pragma once

#include "foundation/FloatsInteger.h"

/// Hears the damage dealt to the world boss so far.
class ScoreListener {
public:
    virtual void addScore(const FloatsInteger& total) = 0;

protected:
    ~ScoreListener() = default;
};
