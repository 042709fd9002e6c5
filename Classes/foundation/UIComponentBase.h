#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Events.h"
#include "foundation/ComponentDelegates.h"

#include <string_view>
#include <vector>

class AtlasComponent;

/// The base of a screen's interface features. A derived class extends onAdd(): it first calls this one, then createUI(), and finally
/// complete(), which tells the screen's composer that this part is ready.
class UIComponentBase : public engine::Component, public ReportsToCreator {
public:
    void onAdd() override;
    void onRemove() override;

    void setCompleteDelegate(UICreateDelegate* delegate) { delegate_ = delegate; }  ///< an engine object; may be destroyed first
    void setCreator(const engine::Payload& creator) override { setCompleteDelegate(creator.as<UICreateDelegate>()); }

protected:
    virtual void createUI() = 0;
    void complete();  ///< does nothing without a delegate

    void addListener(std::string_view event, engine::Callback<void(const engine::Payload&)> listener);
    void addListener(std::string_view event, engine::Callback<void()> listener);
    void clearListener();

    AtlasComponent* getAtlas() const { return atlas_; }  ///< the owner's, for this feature's sprite sheets

private:
    AtlasComponent* atlas_ = nullptr;
    engine::Weak<UICreateDelegate> delegate_;
    std::vector<engine::Subscription> listeners_;
};
