#pragma once

#include "engine/core/Payload.h"

/// Hears from an interface component when its interface is built.
class UICreateDelegate {
public:
    virtual ~UICreateDelegate() = default;
    virtual void complete() = 0;
};

/// Moves a scene on to its next step.
class SceneStepDelegate {
public:
    virtual ~SceneStepDelegate() = default;
    virtual void nextStep() = 0;
};

/// A component that reports to whoever had it made. The factory introduces the two before the component is attached.
class ReportsToCreator {
public:
    virtual ~ReportsToCreator() = default;
    virtual void setCreator(const engine::Payload& creator) = 0;
};
