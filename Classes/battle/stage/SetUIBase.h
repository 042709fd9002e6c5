#pragma once

#include "engine/scene/Component.h"
#include "foundation/ComponentDelegates.h"

#include <string_view>

/// Base for composing a play screen: creates its components by their class names, and lets the scene continue when all are ready.
class SetUIBase : public engine::Component, public UICreateDelegate, public ReportsToCreator {
public:
    void setDelegate(SceneStepDelegate* delegate) { delegate_ = delegate; }
    void setCreator(const engine::Payload& creator) override { setDelegate(creator.as<SceneStepDelegate>()); }
    void complete() override;

    void onAdd() override;
    void onRemove() override { delegate_ = nullptr; }

protected:
    virtual void setContentUI() = 0;

    // The scene waits until each of these has reported.
    engine::Component* addToField(std::string_view className);
    engine::Component* addToMenu(std::string_view className);

private:
    engine::Component* add(engine::Node* layer, std::string_view className);

    SceneStepDelegate* delegate_ = nullptr;
    int pending_ = 0;
};
