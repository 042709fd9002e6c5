#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Events.h"
#include "foundation/ComponentDelegates.h"

#include <string_view>
#include <vector>

class AtlasComponent;

/// Base of the interface features of a screen. A derived class extends onAdd(): first the one here,
/// then createUI(), and last complete(), which tells the screen's composer that this part stands.
class UIComponentBase : public engine::Component, public ReportsToCreator {
public:
    void onAdd() override;
    void onRemove() override;

    void setCompleteDelegate(UICreateDelegate* delegate) { delegate_ = delegate; }  ///< an engine object; may go before the component
    void setCreator(const engine::Payload& creator) override { setCompleteDelegate(creator.as<UICreateDelegate>()); }

protected:
    virtual void createUI() = 0;
    void complete();  ///< does nothing when nobody asked to hear of it

    void addListener(std::string_view event, engine::Callback<void(const engine::Payload&)> listener);
    void addListener(std::string_view event, engine::Callback<void()> listener);
    void clearListener();

    AtlasComponent* getAtlas() const { return atlas_; }  ///< the owner's, for the sprite sheets of this feature

private:
    AtlasComponent* atlas_ = nullptr;
    engine::Weak<UICreateDelegate> delegate_;
    std::vector<engine::Subscription> listeners_;
};
