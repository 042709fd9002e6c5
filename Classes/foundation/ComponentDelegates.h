#pragma once

#include "engine/core/Payload.h"

/// Is told when an interface component has built its interface.
class UICreateDelegate {
public:
    virtual ~UICreateDelegate() = default;
    virtual void complete() = 0;
};

/// Makes a scene go on to its next step.
class SceneStepDelegate {
public:
    virtual ~SceneStepDelegate() = default;
    virtual void nextStep() = 0;
};

/// A component that reports to its creator. The factory sets the creator before the component is attached.
class ReportsToCreator {
public:
    virtual ~ReportsToCreator() = default;
    virtual void setCreator(const engine::Payload& creator) = 0;
};
