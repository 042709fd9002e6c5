#pragma once

#include "app/GameController.h"
#include "foundation/UIComponentBase.h"

namespace engine {
class Layout;
}

/// "Tap to start": holds play until the player taps anywhere.
class UIModeStartComponent : public UIComponentBase {
public:
    void reloadUI();  ///< asks again, without the previous callback
    void exitCallback(engine::Callback<void()> started) { started_ = std::move(started); }
    void addTouchEventListener(engine::Callback<void()> tapped) { tapped_ = std::move(tapped); }  ///< called first on the tap
    void removeStartComponent();

    void onAdd() override;
    void onRemove() override;

protected:
    void createUI() override;

private:
    engine::Layout* layout_ = nullptr;
    engine::Node* prompt_ = nullptr;
    engine::Callback<void()> started_;
    engine::Callback<void()> tapped_;
    PlayHold hold_;
};
